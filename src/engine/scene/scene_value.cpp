/*
 * Turns JSON values of a scene file into the typed fields of components. A `Read` overload asks
 * the value for the kind it needs; whatever doesn't fit ends in `Fail`, which throws a
 * `SceneError` with the line that the reader makes. `Items` and `Members` hand out inner values
 * with the same reader and object and a longer field path, so a mistake deep inside is reported at
 * its own place. The JSON is held by reference and has to outlive the values made from it.
 */
#include "engine/scene/scene_value.h"
#include "engine/scene/scene_reader.h"
#include <cmath>
#include <fmt/format.h>

bool SceneValue::IsNumber() const { return json.is_number(); }
bool SceneValue::IsList() const { return json.is_array(); }

std::string SceneValue::Text() const {
    if (!json.is_string()) Fail("this is a text");
    return std::string(json.get_string());
}
double SceneValue::Number() const {
    if (!json.is_number()) Fail("this is a number");
    return json.to_number<double>();
}
bool SceneValue::Flag() const {
    if (!json.is_bool()) Fail("this is true or false");
    return json.get_bool();
}

std::vector<SceneValue> SceneValue::Items() const {
    if (!json.is_array()) return {*this};
    std::vector<SceneValue> items;
    // The size before the insertion is the index: the second item of "Path.points" becomes
    // "Path.points[1]".
    for (const boost::json::value& item : json.get_array())
        items.emplace_back(item, reader, object, fmt::format("{}[{}]", field, items.size()));
    return items;
}
std::vector<std::pair<std::string, SceneValue>> SceneValue::Members() const {
    if (!json.is_object()) Fail("this is a record");
    std::vector<std::pair<std::string, SceneValue>> members;
    for (auto& [name, member] : json.get_object())
        members.emplace_back(name, SceneValue(member, reader, object, field + "." + std::string(name)));
    return members;
}

Object& SceneValue::ObjectAt(std::string_view path) const {
    Object* found = reader.Find(object, path);
    if (!found) Fail(fmt::format("there is no object '{}'", path));
    return *found;
}

void SceneValue::Fail(std::string_view why) const { throw SceneError(reader.Line(object, field, why)); }

template <class Number> static void ReadWhole(const SceneValue& value, Number& to) {
    // A double holds 32-bit whole numbers exactly, so the check can come before the cast, which is
    // undefined out of range. 2.0 passes as 2; 2.5 fails, and so does -1 for a uint32_t.
    double number = value.Number();
    using Limits = std::numeric_limits<Number>;
    if (number != std::floor(number) || number < Limits::min() || number > Limits::max())
        value.Fail("this is a whole number");
    to = Number(number);
}
void Read(const SceneValue& value, bool& to) { to = value.Flag(); }
void Read(const SceneValue& value, int& to) { ReadWhole(value, to); }
void Read(const SceneValue& value, uint32_t& to) { ReadWhole(value, to); }
void Read(const SceneValue& value, float& to) { to = float(value.Number()); }
void Read(const SceneValue& value, double& to) { to = value.Number(); }
void Read(const SceneValue& value, std::string& to) { to = value.Text(); }

static void ReadNumbers(const SceneValue& value, size_t least, std::initializer_list<float*> to) {
    std::vector<SceneValue> items = value.Items();
    // `Items` makes a list of one from a lone value, so the kind is asked for as well. For a Vec3,
    // [1, 2] sets x and y and leaves z as it was.
    if (!value.IsList() || items.size() < least || items.size() > to.size())
        value.Fail(fmt::format("this is a list of {} numbers", least));
    for (size_t i = 0; i < items.size(); i++) Read(items[i], *to.begin()[i]);
}
void Read(const SceneValue& value, Vec2& to) { ReadNumbers(value, 2, {&to.x, &to.y}); }
void Read(const SceneValue& value, Vec3& to) { ReadNumbers(value, 2, {&to.x, &to.y, &to.z}); }

void Read(const SceneValue& value, Colour& to) {
    std::string text = value.Text();
    // Tested in full first, because `std::stoi` accepts signs and spaces and stops quietly at a
    // wrong character.
    bool right = (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
                 text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
    if (!right) value.Fail("a colour is written as #RRGGBB or #RRGGBBAA");
    // "#FF8000" gives 255, 128 and 0; position 7 is past its end, so the last part becomes 255.
    auto part = [&](size_t at) { return at < text.size() ? std::stoi(text.substr(at, 2), nullptr, 16) : 255; };
    to = Colour::Bytes(part(1), part(3), part(5), part(7));
}

void Read(const SceneValue& value, Ref<Object>& to) { to = &value.ObjectAt(value.Text()); }
