#pragma once
#include "engine/data/names.h"
#include "engine/scene/object.h"
#include <boost/json/fwd.hpp>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// A value of a scene file on its way into a field. Each type that a field can have has a function that reads it:
///
///     void Read(const SceneValue& value, Vec2& to);
///
/// The usual ones are below. A new type declares its own, in its own header; whatever is wrong goes to `Fail`, which
/// adds the file, the object and the field.
class SceneValue {
public:
    SceneValue(const boost::json::value& json, const class SceneReader& reader, Object* object, std::string field)
        : json(json), reader(reader), object(object), field(std::move(field)) {}

    // Each of these fails when the value is something else.
    std::string Text() const;
    double Number() const;
    bool Flag() const;
    std::vector<SceneValue> Items() const;                            // of a list; a single value is a list of one
    std::vector<std::pair<std::string, SceneValue>> Members() const;  // of a record

    bool IsNumber() const;
    bool IsList() const;

    /// The object that a path means here: one below the field's own object, else one beside it or beside one of its
    /// parents, else the first of that name in the whole file. "." is the object itself. Fails when there is none.
    Object& ObjectAt(std::string_view path) const;

    [[noreturn]] void Fail(std::string_view why) const;

private:
    const boost::json::value& json;
    const SceneReader& reader;
    Object* object;
    std::string field;  // "Sprite.picture"
};

/// What is wrong in a scene or template: file, object and field, one line for each mistake.
struct SceneError : std::runtime_error {
    using runtime_error::runtime_error;
};

template <class T>
concept SceneReadable = requires(const SceneValue& value, T& to) { Read(value, to); };

// ---- the usual types

void Read(const SceneValue& value, bool& to);
void Read(const SceneValue& value, int& to);
void Read(const SceneValue& value, uint32_t& to);
void Read(const SceneValue& value, float& to);
void Read(const SceneValue& value, double& to);
void Read(const SceneValue& value, std::string& to);
void Read(const SceneValue& value, Vec2& to);    // [x, y]
void Read(const SceneValue& value, Vec3& to);    // [x, y] or [x, y, z]
void Read(const SceneValue& value, Colour& to);  // "#RRGGBB" or "#RRGGBBAA"
void Read(const SceneValue& value, Ref<Object>& to);

/// A component: by the path of its object.
template <class T>
    requires std::is_base_of_v<Component, T>
void Read(const SceneValue& value, Ref<T>& to) {
    Object& object = value.ObjectAt(value.Text());
    to = object.Get<T>();
    if (!to) value.Fail("'" + value.Text() + "' has no such component");
}

/// An enumeration (BOOST_DESCRIBE_ENUM): by the name of its value.
template <class T>
    requires std::is_enum_v<T>
void Read(const SceneValue& value, T& to) {
    std::optional<T> named = EnumFromName<T>(value.Text());
    if (!named) value.Fail("there is no '" + value.Text() + "'");
    to = *named;
}

template <SceneReadable T> void Read(const SceneValue& value, std::vector<T>& to) {
    to.clear();
    for (const SceneValue& item : value.Items()) {
        T read{};
        Read(item, read);
        to.push_back(std::move(read));
    }
}

template <SceneReadable T> void Read(const SceneValue& value, std::map<std::string, T>& to) {
    to.clear();
    for (auto& [name, member] : value.Members()) Read(member, to[name]);
}

/// A record (BOOST_DESCRIBE_STRUCT): by the names of its members; the others keep what the constructor gave them.
template <class T>
    requires(boost::describe::has_describe_members<T>::value && !std::is_base_of_v<Referable, T>)
void Read(const SceneValue& value, T& to) {
    for (auto& [name, member] : value.Members()) {
        bool known = false;
        boost::mp11::mp_for_each<MembersOf<T>>([&](auto described) {
            if (name != described.name) return;
            Read(member, to.*described.pointer);
            known = true;
        });
        if (!known) member.Fail("there is no such value");
    }
}
