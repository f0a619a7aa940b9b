/*
 * Five times a second looks for a character whose playing clip has "talk" in its name and turns
 * the others towards its eyes, or lets go of their gaze when nobody talks.
 */
#include "story/listeners.h"
#include "engine/data/text.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"

COMPONENT(Listeners)

static bool Does(const Character& who, const char* what) {
    return LowerCase(who.Playing()).find(what) != std::string::npos;
}

void Listeners::Started() {
    Repeat(0, 0.2f, [this] { Listen(); });
}

void Listeners::Listen() {
    const Character* speaker = nullptr;
    std::vector<Character*> all;
    auto meet = [&](Object& root) {
        for (Character* each : root.AllBelow<Character>()) {
            all.push_back(each);
            if (!speaker && Does(*each, "talk")) speaker = each;
        }
    };
    for (Object* root : Scenes::Roots())
        if (root != &object() && !Canvas::Of(*root)) meet(*root);
    // The own object comes last, so a speaker elsewhere in the scene goes first.
    if (!speaker) meet(object());

    for (Character* each : all) {
        bool listens = speaker && !Does(*each, "talk") && !Does(*each, "sleep") && !Does(*each, "snooze");
        each->LookAt(listens ? std::optional(speaker->PartPlace("eyes")) : std::nullopt);
    }
}
