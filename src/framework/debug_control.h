#pragma once
#include "engine/scene/component.h"
#include <fmt/format.h>

class Blockcontroller;
class Text;

/// The small panel that a developer's child has in every game: scene, time and level, the game's own lines, and buttons
/// for level, skip, reload and speed. Games send their lines whether anybody looks or not:
///
///     TxDebugControl::UpdateTxDebugControl({{"Solution:", task.solution}, {"Word:", word}});
class TxDebugControl : public Component {
public:
    struct DebugInfoLine {
        template <class Value> DebugInfoLine(std::string name, const Value& value)
            : leftText(std::move(name)), rightText(fmt::to_string(value)) {}
        std::string leftText, rightText;
    };
    using Lines = std::vector<DebugInfoLine>;

    /// They replace the lines before. Nothing happens in a scene without an active panel.
    static void UpdateTxDebugControl(Lines content);

    static inline Ref<TxDebugControl> instance;  // of the running scene
    Lines lastContent;

    // ---- its buttons
    void SetTimeScale();  // twice as fast, up to 32 times; then as usual again
    void OnLevelChange(int amount);
    void OnSkipGame();  // it counts as played
    void OnReloadGame();
    void OnToggleHidePanel();  // from the fifth press on

private:
    void Created() override;
    void Started() override;
    void Destroyed() override;
    Task Refresh();
    Lines DefaultLines() const;
    void ShowLines();

    Ref<Blockcontroller> txrBlockcontroller;
    Ref<Text> leftText, rightText;  // the columns
    Ref<Text> buttonSpeedText;
    int hideToggleCounter = 0, timeScaleSpeed = 1;

    SCENE_VALUES(TxDebugControl, Component, leftText, rightText, buttonSpeedText, SetTimeScale, OnLevelChange,
                 OnSkipGame, OnReloadGame, OnToggleHidePanel)
};

/// Brings the panel into its scene, unless it is there. Games need none: they do that themselves.
class DebugMode : public Component {
public:
    static void BringPanel();

private:
    void Started() override { BringPanel(); }

    SCENE_VALUES(DebugMode, Component)
};
