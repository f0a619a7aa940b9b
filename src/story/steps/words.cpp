/*
 * Splits a command into words and hands them out from left to right as text, numbers, places or
 * things of the scene. One cursor, `next`, runs through the list: what takes a word moves it on,
 * what looks ahead leaves it, so optional parts can be tried first. A required word that is
 * missing or does not fit ends in the exception of `Refuse`.
 */
#include "story/steps/words.h"
#include "engine/assets/assets.h"
#include "engine/interface/canvas.h"
#include "engine/scene/scenes.h"
#include "story/cutscene.h"
#include <stdexcept>

namespace story::steps {

void Refuse(const std::string& why) { throw std::invalid_argument(why); }

Words::Words(std::string_view command, TxCutscene& scene) : scene(scene), tools(*scene.csTools) {
    // Commas are for the eye; quotes hold a text together.
    bool quoted = false, begins = true;
    // A closing quote lets the next character begin a new word, so `a"b c"d` gives "a", "b c" and
    // "d". An empty pair of quotes still gives a word, an empty one.
    for (char each : command) {
        if (each == '"') {
            quoted = !quoted;
            if (quoted) words.emplace_back();
            begins = !quoted;
        } else if (!quoted && (each == ' ' || each == ',')) {
            begins = true;
        } else {
            if (std::exchange(begins, false)) words.emplace_back();
            words.back() += each;
        }
    }
}

bool Words::Take(std::string_view word) {
    if (AreOver() || words[next] != word) return false;
    next++;
    return true;
}
std::string Words::Text() {
    if (AreOver()) Refuse("something is missing at the end");
    return words[next++];
}
std::string Words::Rest() {
    // The words are quoted again so that those with spaces survive the next splitting. No word can
    // contain a quote itself, since the splitter swallows them.
    std::string rest;
    while (!AreOver()) rest += fmt::format("\"{}\" ", Text());
    return rest;
}
float Words::Number() {
    std::string word = Text();
    if (auto number = ReadFloat(word)) return *number;
    Refuse("'" + word + "' should be a number");
}
float Words::Time() {
    float time = Number();
    Take("s");
    return time;
}
Vec3 Words::Place(float depth) {
    // The third number is looked at before it is taken: "1 2 hat" uses the given depth and leaves
    // "hat" for the caller.
    float x = Number(), y = Number();
    return {x, y, IsNumber() ? Number() : depth};
}

/// "hat" is every object of that name, "Pelle/hat" only those below a "Pelle".
bool IsCalled(const Object& object, std::string_view path) {
    // Works from the end: the last part must be the object's own name, the rest must fit its
    // direct parent, and so on upwards.
    size_t slash = path.rfind('/');
    if (slash == path.npos) return object.name == path;
    return object.name == path.substr(slash + 1) && object.Parent() &&
           IsCalled(*object.Parent(), path.substr(0, slash));
}

// `FindThing` moves no cursor, hence the step by hand. It still refuses a name that several
// objects share.
Character* Words::Who() {
    for (auto& each : scene.boneanimations)
        if (Take(each->object().name)) return each.Get();
    Object* thing = FindThing();
    if (!thing || !thing->Get<Character>()) return nullptr;
    next++;
    return thing->Get<Character>();
}
Object* Words::FindThing() const {
    if (AreOver()) return nullptr;
    const std::string& name = words[next];
    if (name == "item") return &tools.Item();
    for (auto& each : scene.gameobjects)
        if (each->name == name) return each.Get();

    // Objects below the tools count only when the stage has none of that name, so one of each is
    // no conflict, but two on the stage are.
    std::vector<Object*> onStage, inOverlay;
    for (Object* root : Scenes::Roots())
        VisitTree(*root, Hidden::Included, [&](Object& each) {
            if (!IsCalled(each, name)) return false;
            if (root == &tools.object()) inOverlay.push_back(&each);
            else if (!Canvas::Of(each)) onStage.push_back(&each);  // on canvases lie the app's menus
            return false;
        });
    auto& found = onStage.empty() ? inOverlay : onStage;
    if (found.size() > 1) Refuse("there is more than one '" + name + "'");
    return found.empty() ? nullptr : found.front();
}
Object& Words::Thing() {
    // Searched before `Text` moves on, because the search reads the current word.
    Object* thing = FindThing();
    std::string name = Text();
    if (!thing) Refuse("there is no thing '" + name + "'");
    return *thing;
}
std::vector<Object*> Words::Things() {
    std::vector<Object*> things{&Thing()};
    while (FindThing()) things.push_back(&Thing());
    return things;
}
std::shared_ptr<const SoundClip> Words::Sound() {
    std::string name = Text();
    // A clip of the scene hides a shared one of the same name.
    for (auto& each : scene.audioClips)
        if (each && each->name == name) return each;
    if (auto shared = Assets::Find<SoundClip>("tx/sfx/" + name)) return shared;
    Refuse("there is no sound '" + name + "'");
}

}  // namespace story::steps
