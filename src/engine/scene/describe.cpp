/*
 * Keeps the table from names to component types, and finds fields and operations within one type.
 * Each type enters itself from its constructor; after that `Named` finds it, and `CallOperation`
 * goes from a component through its type to the operation.
 */
#include "engine/scene/component.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>

// Components register before `main`, so the list is made by whoever comes first.
static std::map<std::string, const ComponentType*, std::less<>>& AllTypes() {
    static std::map<std::string, const ComponentType*, std::less<>> all;
    return all;
}

/// The linker has refused two of one name already, but for those in unnamed namespaces.
void ComponentType::Register() const {
    // `emplace` keeps the first entry and reports false for a second of that name. The map holds
    // bare pointers, so a registered type must stay where it is.
    if (AllTypes().emplace(name, this).second) return;
    std::fprintf(stderr, "There are two components named %s\n", name.c_str());
    std::abort();
}

const ComponentType* ComponentType::Named(std::string_view name) {
    auto found = AllTypes().find(name);
    return found == AllTypes().end() ? nullptr : found->second;
}

// The result points into the list itself and holds only while that is unchanged.
template <class List> static auto Find(const List& list, std::string_view name) {
    auto found = std::find_if(list.begin(), list.end(), [&](auto& each) { return each.name == name; });
    return found == list.end() ? nullptr : &*found;
}
const ComponentType::Field* ComponentType::FieldNamed(std::string_view name) const { return Find(fields, name); }
const ComponentType::Operation* ComponentType::OperationNamed(std::string_view name) const {
    return Find(operations, name);
}

const ComponentType& TypeOf(const Component& component) { return *component.type; }

// False means only that the name is unknown; an argument of the wrong kind throws.
bool CallOperation(Component& component, std::string_view name, const Argument& argument) {
    const ComponentType::Operation* operation = TypeOf(component).OperationNamed(name);
    if (operation) operation->call(component, argument);
    return operation != nullptr;
}
