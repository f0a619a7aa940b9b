/*
 * Asks the scene at each Play what it awaits, and taps the speaker or an on-screen key for it. For
 * an answer it first pauses and then calls Answer, which the two players here override: one
 * chooses between F and J, the other types digits and then Space.
 */
#include "assessment/shared/test_player.h"
#include "assessment/shared/alternate_input.h"
#include "assessment/shared/two_choice_test.h"

COMPONENT(TestPlayer)

Task TestPlayer::Play() {
    using Awaited = GuidedScene::Awaited;
    switch (Need<GuidedScene>().Awaits()) {
    case Awaited::Nothing: break;
    case Awaited::Speaker: co_await Tap(Scenes::Find("speaker")); break;
    case Awaited::Start: co_await TapKey(Key::Space); break;
    case Awaited::Backspace: co_await TapKey(Key::Backspace); break;
    case Awaited::Answer:
        co_await Seconds(thinks);
        // The time limit can run out during the pause, so the scene is asked again before anything
        // is tapped.
        if (Need<GuidedScene>().Awaits() == Awaited::Answer) co_await Answer(AnswersRight());
        break;
    }
}

Task TestPlayer::TapKey(Key key) {
    auto keys = Scenes::All<AIClick>();
    if (auto found = std::ranges::find(keys, key, &AIClick::Code); found != keys.end())
        co_await Tap(&(*found)->object());
}

class TwoChoicePlayer : public TestPlayer {
    Task Answer(bool right) override {
        bool isLeft = Need<TwoChoiceTest>().CorrectKey() == Key::F;
        // Equal flags give F: for a right answer where F is correct, and for a wrong one where J
        // is.
        co_await TapKey(isLeft == right ? Key::F : Key::J);
    }

    SCENE_VALUES(TwoChoicePlayer, TestPlayer)
};
COMPONENT(TwoChoicePlayer)

class TypedAnswerPlayer : public TestPlayer {
    Task Answer(bool right) override {
        int solution = std::stoi(Need<TestProcedure>().CurrentItem().correct.Text());
        // A wrong answer is one too high: for 9 the keys are 1, 0 and Space.
        std::string digits = std::to_string(right ? solution : solution + 1);
        for (char digit : digits) co_await TapKey(Key(digit));
        co_await TapKey(Key::Space);
    }

    SCENE_VALUES(TypedAnswerPlayer, TestPlayer)
};
COMPONENT(TypedAnswerPlayer)
