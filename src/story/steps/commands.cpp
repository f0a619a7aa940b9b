#include "story/steps/commands.h"
#include "app/settings/build_settings.h"
#include "app/sound/voice.h"
#include "app/texts/texts.h"
#include "engine/animation/particles.h"
#include "engine/log.h"
#include "engine/tweens/tween.h"
#include "story/cutscene.h"
#include "story/steps/words.h"
#include "story/story_scene.h"
#include <algorithm>
#include <map>

namespace story::steps {
namespace {

// ---- the longer ones

/// Tobix char_c_wink, then char_c_talk_01 goes over from the pose before
/// Tobix softly char_c_talk_01            takes twice the time for that
/// Tobix next char_c_idle_01              after the clip that plays
/// Tobix halts; Tobix goes on
void Act(Character& who, Words& words) {
    if (words.Take("halts")) return words.tools.BoneAnimation_Pause(who);
    if (words.Take("goes") && words.Take("on")) return words.tools.BoneAnimation_Resume(who);

    auto clip = [&] {
        std::string name = words.Text();
        if (!who.Shown()->ClipNamed(name)) Refuse("there is no clip '" + name + "'");
        return name;
    };
    if (words.Take("softly")) who.Fade(clip());
    else if (words.Take("next")) who.Queue(clip());
    else who.Fade(clip(), 0.15f);
    if (words.Take("then")) who.Queue(clip());

    // Whoever is gone leaves neither a shadow nor something to tickle.
    bool isThere = !who.Playing().ends_with("empty");
    if (Object* shadow = who.object().Child("shadow")) shadow->Show(isThere);
    if (auto* area = who.object().Get<PressArea>()) area->SwitchOn(isThere);
}

/// voice tx/cutscenes/02_IN
/// voice tx/cutscenes/01_IN from 82 s, in DE UA from 78 s
/// voice tx/cutscenes/12_OUT lega           the German reading edition has a recording of its own
void Speak(Words& words) {
    std::string clip = words.Text();
    if (words.Take("lega") && LocManTextManager::currentLanguageShortPrefix() == "de" &&
        TxGameModuleManager::gameModule() == VelmorSettings::GameModule::Sipuna)
        clip += "_lega";
    float from = words.Take("from") ? words.Time() : 0;
    if (words.Take("in")) {
        bool isMeant = false;
        while (!words.Take("from")) isMeant |= words.Text() == LocalizationManager::Language();
        if (float there = words.Time(); isMeant) from = there;
    }
    LocalizationManager::PlayFrom(clip, from);
}

/// fade in black 2 s, after 2 s
/// fade through white 1 s, resting 1 s
void FadePicture(Words& words) {
    std::string way = words.Text(), colour = words.Text();
    auto cover = colour == "white" ? CS_Tools::Transition::White : CS_Tools::Transition::Black;
    float time = words.Time();
    float wait = words.Take("after") || words.Take("resting") ? words.Time() : 0;
    if (way == "in") words.tools.GUI_TransitionFadeIn(cover, time, wait);
    else if (way == "out") words.tools.GUI_TransitionFadeOut(cover, time, wait);
    else if (way == "through") words.tools.GUI_TransitionFadeOutAndIn(cover, time, wait);
    else Refuse("fade in, out or through?");
}

/// How something changes: "in 2 s, after 1 s, linear, 4 times" or "for ever"; each time is one way, there or back.
TweenOptions Way(Words& words) {
    static const std::map<std::string, Ease> eases = {
        {"linear", Ease::Linear},       {"circIn", Ease::CircIn}, {"circOut", Ease::CircOut},
        {"circInOut", Ease::CircInOut}, {"expoIn", Ease::ExpoIn}, {"quintOut", Ease::QuintOut},
        {"smooth", Ease::Smooth},
    };
    TweenOptions way;
    while (!words.AreOver()) {
        if (words.Take("in")) way.time = words.Time();
        else if (words.Take("after")) way.delay = words.Time();
        else if (words.Take("for")) way.loops = words.Take("ever") ? -1 : 1;
        else if (words.IsNumber()) way.loops = int(words.Number()), words.Take("times");
        else if (std::string ease = words.Text(); eases.contains(ease)) way.ease = eases.at(ease);
        else Refuse("'" + ease + "' is no way to move");
    }
    return way;
}

/// move cloud hill by 2000 0 in 65 s, linear
/// move plant from -400 0 in 3 s            comes in from there
/// move star to 600 450 in 2 s
/// move star to tower in 2 s                where that stands now; "to x y of tower" leaves the depth alone
void Move(Words& words) {
    auto things = words.Things();
    std::vector<Change> changes;
    auto each = [&](auto change) {
        for (Object* thing : things) changes.push_back(change(*thing));
    };
    if (words.Take("by")) {
        // By nothing is a move, too: it takes over from those that run.
        each([by = words.Place()](Object& thing) {
            return by == Vec3() ? MoveTo(thing, thing.Position()) : MoveBy(thing, by);
        });
    } else if (words.Take("from")) {
        each([from = words.Place()](Object& thing) { return MoveBy(thing, from).Reversed(); });
    } else if (!words.Take("to")) {
        Refuse("move by, from or to where?");
    } else if (words.IsNumber()) {
        each([to = words.Place(things.front()->Position().z)](Object& thing) { return MoveTo(thing, to); });
    } else {
        bool x = words.Take("x"), y = words.Take("y"), parts = words.Take("of");
        Vec3 to = words.Thing().Position();
        if (x) each([&](Object& thing) { return MoveXTo(thing, to.x); });
        if (y) each([&](Object& thing) { return MoveYTo(thing, to.y); });
        if (!parts) each([&](Object& thing) { return MoveTo(thing, to); });
    }
    Tween(std::move(changes), Way(words));
}

/// bring bag elements                       parts of the overlay slide in
void Bring(Words& words) {
    while (!words.AreOver()) {
        std::string name = words.Text();
        Object* part = words.tools.object().Child(name);
        if (!part || !part->Get<SlidesIn>()) Refuse("there is no '" + name + "' at the edges");
        part->Need<SlidesIn>().SlideIn();
    }
}

/// elements airItem air                     of the bar's eight, those that were found
void ShowElements(Words& words) {
    static const std::vector<std::string> names = {"airItem",   "air",   "earthItem", "earth",
                                                   "waterItem", "water", "fireItem",  "fire"};
    std::array<bool, 8> found{};
    while (!words.AreOver()) {
        std::string name = words.Text();
        auto place = std::ranges::find(names, name);
        if (place == names.end()) Refuse("there is no element '" + name + "'");
        found[place - names.begin()] = true;
    }
    words.tools.GUI_SetElements(found);
}

/// loop whirl 0.3 over 1 s; loop stops over 1 s
void Loop(Words& words) {
    bool stops = words.Take("stops");
    auto sound = stops ? nullptr : words.Sound();
    float volume = stops ? 0 : words.Number();
    float time = words.Take("over") ? words.Time() : 0;
    if (stops) words.tools.SFX_LoopStop(time);
    else words.tools.SFX_LoopPlay(sound, volume, time);
}

// ---- all commands by their first word; the name of somebody who plays along is one, too

const std::map<std::string, void (*)(Words& words), std::less<>> commands = {
    {"nothing", [](Words&) {}},

    // the pace
    {"voice", Speak},
    {"pause", [](Words& words) { words.tools.Story_Pause(words.Time()); }},  // of the voice
    {"wait", [](Words& words) { words.tools.Story_Pause(0); }},              // until "resume"
    {"resume", [](Words& words) { words.tools.Story_Resume(); }},
    {"tap",
     [](Words& words) {  // the next one leads on: on the item, or "tap lantern"
         words.tools.UserMayClick(true, words.AreOver() ? nullptr : &words.Thing());
     }},
    {"offer",
     [](Words& words) {  // wait; tap; item NAME
         words.tools.Story_Pause(0);
         words.tools.UserMayClick(true);
         words.tools.GUI_ShowItem(words.Text());
     }},
    {"next", [](Words& words) { words.Take("in"), words.tools.Story_EndScenePause(words.Time()); }},  // next in 2 s
    {"end",
     [](Words& words) {
         words.tools.ComeToRest();
         StoryScene::instance().End(StoryScene::Played);
     }},

    // the overlay
    {"bring", Bring},
    {"scrolls", [](Words& words) { words.tools.GUI_SetScrollText(int(words.Number())); }},
    {"elements", ShowElements},
    {"item", [](Words& words) { words.tools.GUI_ShowItem(words.Text()); }},     // rises from below
    {"pack", [](Words& words) { words.tools.GUI_TweenToBag(words.Thing()); }},  // into the bag
    {"point",
     [](Words& words) {  // the hand shows where to tap; point back
         if (words.Take("back")) words.tools.MoveCursorToStartPos(0.5f);
         else words.tools.MoveCursorToObject(1.25f, true);
     }},

    // things
    {"fade", FadePicture},
    {"show",
     [](Words& words) {
         for (Object* each : words.Things()) each->Show();
     }},
    {"hide",
     [](Words& words) {
         for (Object* each : words.Things()) each->Hide();
     }},
    {"appear",
     [](Words& words) {
         Object& thing = words.Thing();
         words.tools.Sprites_FadeInAndEnable(thing, words.Time());
     }},
    {"vanish",
     [](Words& words) {
         Object& thing = words.Thing();
         words.tools.Sprites_FadeOutAndDisable(thing, words.Time());
     }},
    {"move", Move},
    {"size",
     [](Words& words) {  // size egg 0.9 0.95 in 2 s, for ever
         Object& thing = words.Thing();
         float width = words.Number(), height = words.IsNumber() ? words.Number() : width;
         Tween(ScaleTo(thing, Vec3(width, height, 1)), Way(words));
     }},
    {"turn",
     [](Words& words) {  // turn hat 720 in 3 s: by so many degrees
         Object& thing = words.Thing();
         float angle = words.Number();
         Tween(TurnBy(thing, angle), Way(words));
     }},
    {"pale",
     [](Words& words) {  // pale window 0.4 in 3 s, for ever
         Object& thing = words.Thing();
         float alpha = words.Number();
         Tween(FadeTo(thing.Need<Drawable>(), alpha), Way(words));
     }},
    {"put",
     [](Words& words) {
         Object& thing = words.Thing();
         thing.Position(words.Place(thing.Position().z));
     }},
    {"picture",
     [](Words& words) {
         Object& thing = words.Thing();
         thing.Need<Sprite>().Show(CS_Tools::ItemPicture(words.Text()));
     }},
    {"untouchable", [](Words& words) { words.Thing().Need<PressArea>().SwitchOn(false); }},
    {"calm",
     [](Words& words) {
         for (auto* each : words.Thing().AllBelow<Particles>()) each->emits = false;
     }},
    {"stir",
     [](Words& words) {
         for (auto* each : words.Thing().AllBelow<Particles>()) each->emits = true;
     }},

    // sounds
    {"sound",
     [](Words& words) {
         auto sound = words.Sound();
         Sound::PlayOnce(sound, words.Number());
     }},
    {"ambient",
     [](Words& words) {
         if (words.Take("stops")) return words.tools.Ambient_Stop();
         auto sound = words.Sound();
         words.tools.Ambient_Play(sound, words.Number());
     }},
    {"loop", Loop},

    {"later",
     [](Words& words) {  // later 0.5 s hide cave: when the picture is dark, say
         float time = words.Time();
         words.tools.After(time, [&scene = words.scene, command = words.Rest()] { Execute(command, scene); });
     }},
    {"log", [](Words& words) { Log(std::string_view(words.Text())); }},
    {"call",
     [](Words& words) {  // an operation beside the script
         std::string operation = words.Text();
         if (!words.scene.object().Send(operation)) Refuse("there is no operation '" + operation + "'");
     }},
};

}  // namespace

void Execute(std::string_view command, TxCutscene& scene) {
    Words words(command, scene);
    if (Character* who = words.Who()) {
        Act(*who, words);
    } else {
        std::string first = words.Text();
        auto known = commands.find(first);
        if (known == commands.end()) Refuse("there is no command '" + first + "'");
        known->second(words);
    }
    if (!words.AreOver()) Refuse("'" + words.Text() + "' is too much");
}

}  // namespace story::steps
