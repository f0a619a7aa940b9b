#pragma once
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "framework/buttons/generic_button.h"

/// Oskar's grotto: the question sinks down from above, and four shells with answers rise out of the sand.
///
///     shell ─┬─ button ─┬─ text
///            │          └─ border
///            └─ blubber
class OracleView : public Component {
public:
    Event<int> Tapped;  // a shell, from the left
    Object& ButtonOf(int shell) const { return *shells[shell]->Child("button"); }
    void Block(bool blocked) { buttonBlocker->Show(blocked); }

    void Write(const std::string& question, const std::array<std::string, 4>& answers);
    void LowerQuestion(float seconds);
    void RaiseShells(float seconds, float delay);

    void ShowBorders(int right);
    /// After the delay the right shell floats up and the others sink; without a right one all sink.
    void Reveal(std::optional<int> right, float delay);

    void Leave(float seconds, float shellsDelay);
    void Clear();  // at once

private:
    void Created() override;
    Text& TextOf(int shell) const { return ButtonOf(shell).Child("text")->Need<Text>(); }

    Vec3 questionHome;  // out of sight
    std::vector<Vec3> shellHomes;

    Ref<Object> questionBox, buttonBlocker;
    Ref<Text> questionBoxText;
    std::vector<Ref<Object>> shells;

    SCENE_VALUES(OracleView, Component, questionBox, questionBoxText, buttonBlocker, shells)
};
