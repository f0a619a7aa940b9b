#pragma once
#include "engine/scene/component.h"
#include <fmt/format.h>

/// Takes the lines that the running game has for developers. Games send them whether anybody looks or not:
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
    Event<> Updated;

private:
    void Created() override;

    SCENE_VALUES(TxDebugControl, Component)
};
