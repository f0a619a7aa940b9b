/*
 * Moves a question box and four shells between their hidden homes and the places where they are
 * read, and passes taps on as shell indices. LowerQuestion, RaiseShells and Reveal move things by
 * a distance from where they are, so a round has to start at the homes, which Write ensures by
 * calling Clear. Leave glides back to the homes, and Clear jumps there.
 */
#include "games/math_training/oracle/oracle_view.h"
#include "framework/boxes/number_box.h"
#include "games/math_training/oracle/oracle_layout.h"

COMPONENT(OracleView)

using namespace math_training::oracle;

constexpr float questionSinks = 700, shellsRise = 250, rightShellRises = 130;

void OracleView::Created() {
    // The homes are taken from the scene before anything moves; Leave and Clear rely on them.
    questionHome = questionBox->LocalPosition();
    for (int i = 0; i < std::ssize(shells); i++) {
        shellHomes.push_back(shells[i]->LocalPosition());
        ButtonOf(i).Need<GenericButton>().MouseDown.Add(this, [this, i] { Tapped.Raise(i); });
    }
}

void OracleView::Write(const std::string& question, const std::array<std::string, 4>& answers) {
    Clear();
    WriteQuestion(*questionBoxText, question);
    std::vector<Text*> fields;
    for (int i = 0; i < std::ssize(shells); i++) {
        TextOf(i).Words(answers[i]);
        fields.push_back(&TextOf(i));
    }
    // Runs after all four texts are written, since the spacing depends on the longest of them.
    SpaceAlike(fields);
}

void OracleView::LowerQuestion(float seconds) {
    questionBox->Show();
    Tween(LocalMoveBy(*questionBox, {0, -questionSinks, 0}), {.time = seconds});
}

void OracleView::RaiseShells(float seconds, float delay) {
    for (auto& shell : shells) {
        shell->Show();
        Tween(LocalMoveBy(*shell, {0, shellsRise, 0}), {.time = seconds, .delay = delay});
    }
}

void OracleView::ShowBorders(int right) {
    for (int i = 0; i < std::ssize(shells); i++) {
        Object& border = *ButtonOf(i).Child("border");
        border.Need<Sprite>().ColourOf(i == right ? boxClass::goodBorder : boxClass::badBorder);
        border.Child("tick")->Show(i == right);
        border.Show();
    }
}

void OracleView::Reveal(std::optional<int> right, float delay) {
    for (int i = 0; i < std::ssize(shells); i++) {
        // An empty optional equals no index, so without a right shell each one takes the other
        // branch.
        if (i == right) {
            shells[i]->Child("blubber")->Show();
            // This adds to the first rise: the right shell ends 250 + 130 = 380 above its home,
            // while the others sink the 250 back to theirs.
            Tween(LocalMoveBy(*shells[i], {0, rightShellRises, 0}), {.time = 2, .delay = delay});
        } else {
            Tween(LocalMoveBy(*shells[i], {0, -shellsRise, 0}), {.time = 3, .delay = delay});
        }
    }
}

void OracleView::Leave(float seconds, float shellsDelay) {
    Tween(LocalMoveTo(*questionBox, questionHome), {.time = seconds});
    for (size_t i = 0; i < shells.size(); i++) {
        // A move from Reveal may still be running or waiting for its delay, and would pull against
        // the way home.
        Tweens::Stop(*shells[i]);
        Tween(LocalMoveTo(*shells[i], shellHomes[i]), {.time = seconds, .delay = shellsDelay});
    }
}

void OracleView::Clear() {
    auto putAway = [](Object& thing, Vec3 home) {
        // Stopped first, or a running move would carry the thing away from its home again.
        Tweens::Stop(thing);
        thing.LocalPosition(home);
        thing.Hide();
    };
    putAway(*questionBox, questionHome);
    for (int i = 0; i < std::ssize(shells); i++) {
        putAway(*shells[i], shellHomes[i]);
        shells[i]->Child("blubber")->Hide();
        ButtonOf(i).Child("border")->Hide();
    }
}
