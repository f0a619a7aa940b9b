#include "engine/scene/scene_file.h"
#include "engine/assets/assets.h"
#include "engine/scene/tree.h"
#include <algorithm>
#include <boost/json.hpp>
#include <fmt/format.h>

namespace json = boost::json;

namespace {

std::map<std::string, std::string, std::less<>> givenScenes, givenTemplates;
std::map<std::string, std::shared_ptr<const json::value>, std::less<>> parsedTemplates;

json::value Parse(const std::string& text, const std::string& file) {
    json::parse_options options;
    options.allow_comments = options.allow_trailing_commas = true;
    json::stream_parser parser({}, options);
    json::error_code error;
    size_t read = parser.write_some(text, error);
    if (!error) parser.finish(error);
    if (!error) return parser.release();
    auto line = std::count(text.begin(), text.begin() + std::min(read, text.size()), '\n') + 1;
    throw SceneError(fmt::format("{}, line {}: {}", file, line, error.message()));
}

std::shared_ptr<const json::value> ParsedTemplate(std::string_view name) {
    if (auto found = parsedTemplates.find(name); found != parsedTemplates.end()) return found->second;
    std::string text;
    if (auto given = givenTemplates.find(name); given != givenTemplates.end()) text = given->second;
    else if (auto asset = Assets::Find<TemplateAsset>(name)) text = asset->text;
    else return nullptr;
    auto parsed = std::make_shared<const json::value>(Parse(text, fmt::format("template '{}'", name)));
    return parsedTemplates[std::string(name)] = parsed;
}

std::string PathOf(const Object& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

} // namespace

/// Makes the objects of one file. First all of them stand, with constructor defaults; then the values are set, so that each
/// can refer to every object.
class SceneReader {
public:
    explicit SceneReader(std::string file) : file(std::move(file)) {}

    void MakeScene(const json::value& scene) {
        if (!scene.is_object()) throw SceneError(file + ": a scene is a record with \"objects\"");
        for (auto& [key, list] : scene.get_object()) {
            if (key != "objects" && key != "cameras") Note(nullptr, key, "a scene has \"cameras\" and \"objects\"");
            else if (!list.is_array()) Note(nullptr, key, "this is a list");
            else for (const json::value& each : list.get_array()) tops.push_back(&MakeObject(each, nullptr, key == "cameras"));
        }
    }
    void MakeTemplate(const json::value& object, std::string_view name) {
        tops.push_back(&MakeObject(object, nullptr, false));
        if (tops[0]->name.empty()) tops[0]->name = name.substr(name.rfind('/') + 1);
    }

    /// Sets all values. The caller owns what is returned.
    std::vector<Object*> Finish() {
        for (Object* top : tops) SceneTree::Adopt(*top);
        for (auto& set : values) {
            try {
                set();
            } catch (const SceneError& error) {
                errors += error.what();
            }
        }
        if (errors.empty()) return std::move(tops);
        for (Object* top : tops) DestroyNow(top);
        errors.pop_back();
        throw SceneError(errors);
    }

    Object* Find(Object* from, std::string_view path) const;

    std::string Line(const Object* object, std::string_view field, std::string_view why) const {
        return fmt::format("{}: {}{}: {}\n", file, object ? "'" + PathOf(*object) + "' " : "", field, why);
    }

private:
    void Note(const Object* object, std::string_view field, std::string_view why) { errors += Line(object, field, why); }

    Object& MakeObject(const json::value& record, Object* parent, bool isCamera);
    void Apply(Object& object, const json::object& record, bool layerIsGiven, bool isCamera);
    void SetComponent(Object& object, const ComponentType& type, const json::value& fields, bool another);
    void SetField(Component& component, std::string_view field, const json::value& value);
    bool SetOwn(Object& object, std::string_view key, const json::value& value);
    void SetBelow(Object& top, std::string_view path, const json::value& value);

    std::string file, errors;
    std::vector<Object*> tops;
    std::vector<std::function<void()>> values;             // what is to be set, in the order of the file
    std::vector<std::shared_ptr<const json::value>> kept;  // what the values refer to
};

Object& SceneReader::MakeObject(const json::value& record, Object* parent, bool isCamera) {
    Object& object = SceneTree::NewObject("");
    if (parent) {
        object.parent = parent;
        object.layer = parent->layer;
        parent->children.push_back(&object);
    }
    if (record.is_object()) Apply(object, record.get_object(), false, isCamera);
    else Note(&object, "", "an object is a record");
    return object;
}

/// What stands in a template is applied first, so that the values of its user have the last word; but for name and layer,
/// which objects below take over, the first word counts.
void SceneReader::Apply(Object& object, const json::object& record, bool layerIsGiven, bool isCamera) {
    auto textOf = [&](const char* key) {
        const json::value* value = record.if_contains(key);
        return value && value->is_string() ? std::string(value->get_string()) : std::string();
    };
    if (object.name.empty()) object.name = textOf("name");
    if (record.contains("layer") && !layerIsGiven) {
        object.layer = textOf("layer");
        layerIsGiven = true;
    }
    if (record.contains("template")) {
        std::string name = textOf("template");
        if (auto content = ParsedTemplate(name); content && content->is_object()) {
            kept.push_back(content);
            Apply(object, content->get_object(), layerIsGiven, false);
            if (object.name.empty()) object.name = name.substr(name.rfind('/') + 1);
        } else Note(&object, "template", "there is no '" + name + "'");
    }

    json::object cameraFields;
    for (auto& [key, value] : record) {
        if (key == "name" || key == "layer" || key == "template" || key == "set") continue;
        if (key == "children") {
            if (!value.is_array()) Note(&object, key, "this is a list of objects");
            else for (const json::value& child : value.get_array()) MakeObject(child, &object, false);
        } else if (SetOwn(object, key, value)) {
        } else if (const ComponentType* type = ComponentType::Named(key)) {
            if (!value.is_array()) SetComponent(object, *type, value, false);
            else for (const json::value& each : value.get_array()) SetComponent(object, *type, each, true);
        } else if (isCamera) cameraFields[key] = value;
        else Note(&object, key, "there is neither such a value nor such a component");
    }
    if (isCamera) {
        kept.push_back(std::make_shared<const json::value>(std::move(cameraFields)));
        if (const ComponentType* type = ComponentType::Named("Camera")) SetComponent(object, *type, *kept.back(), false);
    }
    if (const json::value* set = record.if_contains("set")) {
        if (!set->is_object()) return Note(&object, "set", "this is a record");
        for (auto& [path, value] : set->get_object()) SetBelow(object, path, value);
    }
}

void SceneReader::SetComponent(Object& object, const ComponentType& type, const json::value& fields, bool another) {
    if (!fields.is_object()) return Note(&object, type.name, "this is a record of fields");
    Component* component = nullptr;
    for (Component* each : object.components)
        if (!another && &TypeOf(*each) == &type) component = each;    // a template has it already
    if (!component) component = &SceneTree::NewComponent(type, object);
    for (auto& [field, value] : fields.get_object()) SetField(*component, field, value);
}

void SceneReader::SetField(Component& component, std::string_view name, const json::value& value) {
    const ComponentType& type = TypeOf(component);
    const ComponentType::Field* field = type.FieldNamed(name);
    std::string path = type.name + "." + std::string(name);
    if (!field) return Note(&component.object(), path, "there is no such field");
    if (!field->read) return Note(&component.object(), path, "scene files can't set fields of this type");
    values.push_back([this, &component, &value, field, path] {
        field->read(SceneValue(value, *this, &component.object(), path), component);
    });
}

/// A value of the object itself; tells whether there is such a one.
bool SceneReader::SetOwn(Object& object, std::string_view key, const json::value& json) {
    SceneValue value(json, *this, &object, std::string(key));
    auto read = [&](auto& to) {
        try {
            Read(value, to);
        } catch (const SceneError& error) {
            errors += error.what();
        }
    };
    if (key == "at") read(object.place);
    else if (key == "angles" && value.IsNumber()) read(object.angles.z);
    else if (key == "angles") read(object.angles);
    else if (key == "scale" && value.IsNumber()) {
        float all = 1;
        read(all);
        object.scale = {all, all, all};
    } else if (key == "scale") {
        object.scale = {1, 1, 1};
        read(object.scale);
    } else if (key == "layer") read(object.layer);
    else if (key == "tags") read(object.tags);
    else if (key == "active") read(object.shown);
    else if (key == "withoutTimeScale") read(object.unscaled);
    else return false;
    return true;
}

/// "label/Text.text" is a field of the component `Text` of the object "label", "label.at" a value of the object itself,
/// "label.children" are further ones.
void SceneReader::SetBelow(Object& top, std::string_view path, const json::value& value) {
    size_t dot = path.rfind('.'), slash = path.substr(0, dot).rfind('/');
    std::string_view where = path.substr(0, dot), key = dot == path.npos ? "" : path.substr(dot + 1);
    if (Object* object = top.Child(where)) {
        if (SetOwn(*object, key, value)) return;
        if (key == "children" && value.is_array()) {
            for (const json::value& child : value.get_array()) MakeObject(child, object, false);
            return;
        }
    }

    Object* object = slash == path.npos ? &top : top.Child(where.substr(0, slash));
    const ComponentType* type = ComponentType::Named(slash == path.npos ? where : where.substr(slash + 1));
    if (object && type)
        for (Component* each : object->components)
            if (&TypeOf(*each) == type) return SetField(*each, key, value);
    Note(&top, "set", fmt::format("there is no '{}'", path));
}

Object* SceneReader::Find(Object* from, std::string_view path) const {
    if (path == ".") return from;
    std::string_view first = path.substr(0, path.find('/'));
    auto among = [&](const std::vector<Object*>& siblings) -> Object* {
        for (Object* each : siblings)
            if (each->name == first)
                if (Object* found = first == path ? each : each->Child(path.substr(first.size() + 1))) return found;
        return nullptr;
    };
    for (Object* above = from; above; above = above->parent)
        if (Object* found = among(above->children)) return found;
    if (Object* found = among(tops)) return found;

    Object* found = nullptr;
    for (Object* top : tops)
        if (VisitTree(*top, Hidden::Included, [&](Object& each) { return (found = among(each.children)) != nullptr; })) break;
    return found;
}

// ---- values

bool SceneValue::IsText() const { return json.is_string(); }
bool SceneValue::IsNumber() const { return json.is_number(); }
bool SceneValue::IsFlag() const { return json.is_bool(); }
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
    for (const json::value& item : json.get_array())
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
    double number = value.Number();
    using Limits = std::numeric_limits<Number>;
    if (number != std::floor(number) || number < Limits::min() || number > Limits::max()) value.Fail("this is a whole number");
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
    if (!value.IsList() || items.size() < least || items.size() > to.size())
        value.Fail(fmt::format("this is a list of {} numbers", least));
    for (size_t i = 0; i < items.size(); i++) Read(items[i], *to.begin()[i]);
}
void Read(const SceneValue& value, Vec2& to) { ReadNumbers(value, 2, {&to.x, &to.y}); }
void Read(const SceneValue& value, Vec3& to) { ReadNumbers(value, 2, {&to.x, &to.y, &to.z}); }

void Read(const SceneValue& value, Colour& to) {
    std::string text = value.Text();
    bool right = (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
                 text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
    if (!right) value.Fail("a colour is written as #RRGGBB or #RRGGBBAA");
    auto part = [&](size_t at) { return at < text.size() ? std::stoi(text.substr(at, 2), nullptr, 16) : 255; };
    to = Colour::Bytes(part(1), part(3), part(5), part(7));
}

void Read(const SceneValue& value, Ref<Object>& to) { to = &value.ObjectAt(value.Text()); }

// ---- files

std::vector<Object*> SceneFile::Scene(std::string_view name) {
    std::string file = fmt::format("scene '{}'", name), text;
    if (auto given = givenScenes.find(name); given != givenScenes.end()) text = given->second;
    else if (auto stored = Assets::SceneText(name)) text = *stored;
    else throw SceneError(file + " is not there");
    json::value scene = Parse(text, file);
    SceneReader reader(file);
    reader.MakeScene(scene);
    return reader.Finish();
}

Object& SceneFile::Template(std::string_view name) {
    std::string file = fmt::format("template '{}'", name);
    auto content = ParsedTemplate(name);
    if (!content) throw SceneError(file + " is not there");
    SceneReader reader(file);
    reader.MakeTemplate(*content, name);
    return *reader.Finish().front();
}

bool SceneFile::HasScene(std::string_view name) { return givenScenes.contains(name) || Assets::SceneText(name); }
bool SceneFile::HasTemplate(std::string_view name) { return ParsedTemplate(name) != nullptr; }

void SceneFile::GiveScene(std::string name, std::string text) { givenScenes[std::move(name)] = std::move(text); }
void SceneFile::GiveTemplate(std::string name, std::string text) {
    parsedTemplates.erase(name);
    givenTemplates[std::move(name)] = std::move(text);
}
void SceneFile::ForgetAll() {
    givenScenes.clear();
    givenTemplates.clear();
    parsedTemplates.clear();
}
