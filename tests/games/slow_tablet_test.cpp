/*
 * Draws with a simulated finger while frames come as rarely as on a slow device: a card along a
 * number line, and a line through stars. Draw turns a list of places into pointer events and runs
 * a frame only when enough finger time has gathered. Both cases play four tasks for each frame
 * length and read from the new row whether the answer was accurate.
 */
#include "engine/input/events.h"
#include "engine/input/input.h"
#include "games/math_training/number_line/number_line.h"
#include "games/reading/star_signs/star_signs.h"
#include "math_training/training_test.h"
#include "reading/reading_test.h"

/// Down at the first place, along the others and up at the last one. The finger keeps its own time: a long frame gets
/// all that it did meanwhile.
static void Draw(SceneTest& device, double frame, const std::vector<Vec2>& way) {
    constexpr int moves = 20;  // from one place to the next
    double drawn = 0;
    Input::PointerDown(0, way[0]);
    for (size_t i = 1; i < way.size(); i++)
        for (int move = 1; move <= moves; move++) {
            // A move takes 1/60 s. With frames of 0.033 s, two moves gather 0.0333, so one frame
            // runs and 0.0003 is carried over; at 0.25 s about 15 moves share a frame.
            for (drawn += 1.0 / 60; drawn >= frame; drawn -= frame) device.Frame();
            Input::PointerMoved(0, way[i - 1] + (way[i] - way[i - 1]) * (float(move) / moves));
        }
    // No frame runs between the last move and this, so the game may meet both at once.
    Input::PointerUp(0, way.back());
    device.Frame(2);
}

constexpr double frames[] = {0.033, 0.1, 0.25};

TEST_CASE("on a slow tablet a card lies where the finger let go") {
    TrainingTest child;
    child.OpenAndSkip("Game_1_ZS1");
    const auto& game = child.Find<Game_1_ZS1>("Script");
    for (double frame : frames) {
        CAPTURE(frame);
        for (int task = 0; task < 4; task++) {
            child.Until([&] { return game.WaitingCard(); });
            boxClass& card = *game.WaitingCard();
            Vec2 from = card.Middle(), to{game.Line().GetPositionFromStrahl(card.p_value()), from.y};
            Draw(child, frame, {Input::PixelsOf(card.object(), from), Input::PixelsOf(card.object(), to)});
            CHECK(std::abs(card.Middle().x - to.x) < 2);  // cards stop at whole units at the line's ends
            // Counted before the key is pressed, so that the wait below ends with the row of this
            // very answer.
            size_t rows = child.Rows().size();
            child.Do("key Space");
            child.Until([&] { return child.Rows().size() > rows; });
            CHECK(child.Latest("accurate").As<bool>());
        }
    }
}

TEST_CASE("on a slow tablet a line joins all stars that the finger has crossed") {
    ReadingTest child;
    auto& game = child.OpenAt<m4g19>("m4g19", 3);
    child.SkipToTask(game);
    for (double frame : frames) {
        CAPTURE(frame);
        for (int task = 0; task < 4; task++) {
            game.GameTimeLeft(50);  // too little for a coaching
            child.Until([&] { return game.IsAwaitingAnswer(); });
            std::vector<Vec2> way;
            // Three shown stars give five places: star, centre, star, centre, star.
            for (int part = 0; part < m4g19_ui::parts; part++) {
                if (!game.View().Star(part).IsShown()) continue;
                if (!way.empty()) way.push_back(Hand::MiddleOf(game.View().FieldCentre()));
                way.push_back(Hand::MiddleOf(game.View().Star(part)));
            }
            Draw(child, frame, way);
            CHECK(child.NextRow()[column::Accurate].As<bool>());
        }
    }
}
