/*
 * Goes once through the rules of TxCoachingManager and copies a button template into two lists. A
 * button among the mistakes passes its trigger's name to TryTrigger, while one among the coachings
 * asks for its coaching directly by name.
 */
#include "engine/interface/widgets.h"
#include "framework/coaching/coaching_manager.h"
#include <set>

/// Fills the scene "Coaching Testscene": a button for each coaching, and one for each mistake that brings one.
class CoachingButtons : public Component {
    void Started() override {
        AddButton(*mistakes, "forget all", [] { TxCoachingManager::instance().DeleteCoachingTriggers(); });
        std::set<std::string> names;
        for (const auto& rule : TxCoachingManager::Rules()) {
            std::string name = rule.coaching, trigger(EnumName(rule.trigger));
            AddButton(*mistakes, trigger, [=] { TxCoachingManager::instance().TryTrigger(trigger); });
            // Several rules may bring the same coaching: three such rules give three buttons for
            // mistakes, but one for the coaching.
            if (!names.insert(name).second) continue;
            AddButton(*coachings, name,
                      [=] { TxCoachingManager::instance().ShowCoachingForTestingOnlyDontUseOtherwise(name); });
        }
    }

    void AddButton(Object& list, const std::string& name, std::function<void()> click) {
        Object& button = CopyTemplate("tx/ui/Button", &list);
        button.name = name;
        button.GetBelow<Text>()->Words(name);
        button.Need<Button>().clicked.Add(this, std::move(click));
    }

    Ref<Object> coachings, mistakes;

    SCENE_VALUES(CoachingButtons, Component, coachings, mistakes)
};
COMPONENT(CoachingButtons)
