#pragma once
#include "engine/scene/scene_value.h"
#include <typeinfo>
#include <variant>

/// Names the fields and public operations of a component that scene data, tools and the automatic player reach by name:
///
///     SCENE_VALUES(Zahlenstrahl, Component, p_sprite_strahl, m_maxValue, OnConfirm)
///
/// as the last line of the class (private members too), with its base before them, and once beside its code
///
///     COMPONENT(Zahlenstrahl)
///
/// which lets scene files make it. Two components of one name are a linker error. Every component needs both, even when
/// it names nothing; a base that is never made itself needs only the first. At most 52 names in a class; an operation
/// has one argument or none and only one form. How fields are read from scene files: scene_value.h.
#define SCENE_VALUES(Class, Base, ...) BOOST_DESCRIBE_CLASS(Class, (Base), (), (), (__VA_ARGS__))
#define COMPONENT(Class)                                                                                               \
    template <> const ComponentType ComponentTypeOf<Class>::type(#Class, static_cast<Class*>(nullptr));

class Task;

/// What is given to an operation that is called by name.
using Argument = std::variant<std::monostate, bool, double, std::string, Ref<Object>>;

/// What can be done with a class of components whose name is all that is known.
struct ComponentType {
    /// Gathers all of it from the class and makes it known by its name.
    template <class T> ComponentType(const char* name, T*);
    ComponentType(const ComponentType&) = delete;

    struct Field {
        std::string name;
        const std::type_info& type;
        void* (*in)(Component& component);                            // the field itself
        void (*read)(const SceneValue& value, Component& component);  // none: scene files can't set it
        std::optional<double> (*number)(Component& component);        // of flags, numbers and enumerations
    };
    struct Operation {
        std::string name;
        enum Takes { Nothing, Value, Text, AnObject } takes;
        void (*call)(Component& component, const Argument& argument);
    };

    std::string name;
    size_t size;
    Component* (*make)();
    Component* (*copy)(const Component& source, void* memory) = nullptr;  // none: has fields that can't be copied
    std::vector<Field> fields;
    std::vector<Operation> operations;

    const Field* FieldNamed(std::string_view name) const;
    const Operation* OperationNamed(std::string_view name) const;

    static const ComponentType* Named(std::string_view name);

private:
    void Register() const;
};

template <class T> struct ComponentTypeOf {
    static const ComponentType type;  // each `COMPONENT` defines one
};

// ---- by name, at run time

/// A field of that name and type, private ones too; none when there is none.
template <class T> T* FindField(Component& component, std::string_view name);
/// Its value: `GetFieldValue<int>(game, "m_gameState")`. Numbers, flags and enumerations are converted into each other;
/// an unknown name gives 0, false or none.
template <class T> T GetFieldValue(Component& component, std::string_view name);
/// Tells whether the component has such an operation.
bool CallOperation(Component& component, std::string_view name, const Argument& argument = {});
const ComponentType& TypeOf(const Component& component);

// ---- the rest turns a class into its `ComponentType`

template <class T> T* FindField(Component& component, std::string_view name) {
    const ComponentType::Field* field = TypeOf(component).FieldNamed(name);
    return field && field->type == typeid(T) ? static_cast<T*>(field->in(component)) : nullptr;
}

template <class T> T GetFieldValue(Component& component, std::string_view name) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        const ComponentType::Field* field = TypeOf(component).FieldNamed(name);
        return T(field ? field->number(component).value_or(0) : 0);
    } else {
        T* field = FindField<T>(component, name);
        return field ? *field : T();
    }
}

/// A given argument as what an operation asks for.
template <class T, class Plain = std::remove_cvref_t<T>>
std::conditional_t<std::is_base_of_v<Referable, Plain>, Plain&, Plain> ArgumentAs(const Argument& argument) {
    if constexpr (std::is_arithmetic_v<Plain>) {
        if (auto* flag = std::get_if<bool>(&argument)) return Plain(*flag);
        if (auto* number = std::get_if<double>(&argument)) return Plain(*number);
    } else if constexpr (std::is_enum_v<Plain>) {
        if (auto* number = std::get_if<double>(&argument)) return Plain(int(*number));
        if (auto* name = std::get_if<std::string>(&argument))
            if (auto named = EnumFromName<Plain>(*name)) return *named;
    } else if constexpr (std::is_convertible_v<std::string, Plain>) {
        if (auto* text = std::get_if<std::string>(&argument)) return *text;
    } else if (auto* object = std::get_if<Ref<Object>>(&argument)) {
        if constexpr (std::is_same_v<Plain, Object*>) return object->Get();
        else if constexpr (std::is_same_v<Plain, Ref<Object>>) return *object;
        else if constexpr (std::is_same_v<Plain, Object>) return **object;
        else if constexpr (std::is_pointer_v<Plain>) return (*object)->Get<std::remove_pointer_t<Plain>>();
        else return (*object)->Need<Plain>();
    }
    throw std::invalid_argument("the argument given to the operation is of another kind, or missing");
}

template <class T, class Owner, class Result, class... Arguments>
ComponentType::Operation DescribeOperation(const char* name, auto pointer, Result (Owner::*)(Arguments...)) {
    static_assert(sizeof...(Arguments) <= 1, "an operation that is called by name has one argument or none");
    using Operation = ComponentType::Operation;
    constexpr bool takesValue = (... && (std::is_arithmetic_v<std::remove_cvref_t<Arguments>> ||
                                         std::is_enum_v<std::remove_cvref_t<Arguments>>));
    constexpr bool takesText = (... && std::is_convertible_v<std::string, Arguments>);
    constexpr auto takes = sizeof...(Arguments) == 0 ? Operation::Nothing
                           : takesValue              ? Operation::Value
                           : takesText               ? Operation::Text
                                                     : Operation::AnObject;
    return {name, takes, [](Component& component, const Argument& argument) {
                constexpr auto operation = decltype(pointer)::pointer;
                T& self = static_cast<T&>(component);
                if constexpr (std::is_same_v<Result, Task>)
                    self.Start((self.*operation)(ArgumentAs<Arguments>(argument)...));
                else (void)(self.*operation)(ArgumentAs<Arguments>(argument)...);
            }};
}

template <class T> ComponentType::Field DescribeField(const char* name, auto described) {
    using Type = std::remove_reference_t<decltype(std::declval<T&>().*described.pointer)>;
    ComponentType::Field field{name, typeid(Type), nullptr, nullptr, nullptr};
    field.in = [](Component& component) {
        return static_cast<void*>(&(static_cast<T&>(component).*decltype(described)::pointer));
    };
    if constexpr (requires(const SceneValue& value, Type& to) { Read(value, to); })
        field.read = [](const SceneValue& value, Component& component) {
            Read(value, static_cast<T&>(component).*decltype(described)::pointer);
        };
    field.number = [](Component& component) -> std::optional<double> {
        if constexpr (std::is_arithmetic_v<Type> || std::is_enum_v<Type>)
            return double(static_cast<T&>(component).*decltype(described)::pointer);
        else return {};
    };
    return field;
}

template <class T> ComponentType::ComponentType(const char* name, T*) : name(name), size(sizeof(T)) {
    using namespace boost::describe;
    static_assert(has_describe_members<T>::value, "end the class with SCENE_VALUES(Class, Base)");
    make = [] { return static_cast<Component*>(new T); };
    if constexpr (std::is_copy_constructible_v<T>)
        copy = [](const Component& source, void* memory) -> Component* {
            return new (memory) T(static_cast<const T&>(source));
        };
    boost::mp11::mp_for_each<MembersOf<T>>(
        [&](auto member) { fields.push_back(DescribeField<T>(member.name, member)); });
    boost::mp11::mp_for_each<describe_members<T, mod_any_access | mod_inherited | mod_function>>(
        [&](auto member) { operations.push_back(DescribeOperation<T>(member.name, member, member.pointer)); });
    Register();
}
