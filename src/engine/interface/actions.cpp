/*
 * Turns scene text such as "Menu/Panel.Open(3)" into an action and runs it later. Read resolves
 * the object, the component and the operation, and fails on what it can't find, so that a wrong
 * binding shows when the data is read and not when the control is used. Run then passes on the
 * fixed argument if there is one, else the control's new value.
 */
#include "engine/interface/actions.h"
#include "engine/scene/guard.h"
#include <cstdlib>

void Action::Run(const Argument& newValue) const {
    bool isFixed = !std::holds_alternative<std::monostate>(argument);
    CallOperation(*target, operation, isFixed ? argument : newValue);
}

void Run(const Actions& actions, const Argument& newValue) {
    for (const Action& action : Actions(actions))  // an action may destroy the control that it belongs to
        Guarded(action.target.Get(), [&] { action.Run(newValue); });
}

// "true" becomes a bool and "3" the number 3. "3x" stays text because strtod stops before its end,
// and so does an empty text, of which it reads nothing.
static Argument ValueOf(const std::string& text) {
    if (text == "true" || text == "false") return text == "true";
    char* end = nullptr;
    double number = std::strtod(text.c_str(), &end);
    if (end != text.c_str() && !*end) return number;
    return text;
}

void Read(const SceneValue& value, Action& to) {
    using Operation = ComponentType::Operation;
    std::string text = value.Text(), argument;
    // The argument is cut off first, since it may hold dots and slashes that would mislead the
    // searches below. "Menu/Panel.Open(3)" leaves "Menu/Panel.Open" and "3"; "Open()" counts as
    // fixed, with an empty argument.
    size_t bracket = text.ends_with(')') ? text.find('(') : text.npos;
    bool isFixed = bracket != text.npos;
    if (isFixed) {
        argument = text.substr(bracket + 1, text.size() - bracket - 2);
        text.resize(bracket);
    }
    size_t dot = text.rfind('.');
    if (dot == text.npos) value.Fail("an action is written as object/Component.Operation");
    size_t slash = text.substr(0, dot).rfind('/');
    Object& object = value.ObjectAt(slash == text.npos ? "." : text.substr(0, slash));
    std::string component = text.substr(slash + 1, dot - slash - 1);  // npos + 1 is 0

    to = {};
    // If the object has several components of that type, the last one is taken.
    for (Component* each : object.Components())
        if (TypeOf(*each).name == component) to.target = each;
    if (!to.target) value.Fail("'" + object.name + "' has no " + component);
    to.operation = text.substr(dot + 1);
    const Operation* operation = TypeOf(*to.target).OperationNamed(to.operation);
    if (!operation) value.Fail(component + " has no operation '" + to.operation + "'");
    if (!isFixed) return;

    switch (operation->takes) {
    case Operation::Nothing: value.Fail(to.operation + " takes no argument");
    case Operation::Value: to.argument = ValueOf(argument); break;
    case Operation::Text: to.argument = argument; break;
    case Operation::AnObject: to.argument = Ref<Object>(&value.ObjectAt(argument)); break;
    }
}
