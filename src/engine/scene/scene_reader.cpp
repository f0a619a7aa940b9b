/*
 * Builds objects from parsed scene data in two passes. The first makes the objects and components
 * and reads the objects' own values, but queues the fields of components. `Finish` then reads the
 * queue, when everything a field may refer to by path exists. Mistakes are gathered on the way and
 * thrown together at the end, after the objects made so far are removed. The queue points into the
 * parsed data, so that must live until `Finish` is done.
 */
#include "engine/scene/scene_reader.h"
#include "engine/scene/tree.h"
#include <algorithm>
#include <fmt/format.h>

namespace json = boost::json;

void SceneReader::MakeScene(const json::value& scene) {
    if (!scene.is_object()) throw SceneError(file + ": a scene is a record with \"objects\"");
    for (auto& [key, list] : scene.get_object()) {
        if (key != "objects" && key != "cameras") Note(nullptr, key, "a scene has \"cameras\" and \"objects\"");
        else if (!list.is_array()) Note(nullptr, key, "this is a list");
        else
            for (const json::value& each : list.get_array())
                tops.push_back(&MakeObject(each, nullptr, key == "cameras"));
    }
}

void SceneReader::MakeTemplate(const json::value& object, std::string_view name) {
    tops.push_back(&MakeObject(object, nullptr, false));
    // "ui/Box" gives "Box". Without a slash, `npos + 1` is 0 and the whole name is taken.
    if (tops[0]->name.empty()) tops[0]->name = name.substr(name.rfind('/') + 1);
}

std::vector<Object*> SceneReader::Finish() {
    for (Object* top : tops) SceneTree::Adopt(*top);
    // The queue runs in the order it was filled: a template's field is read before its user's, so
    // the latter stays. A field that fails does not stop the rest, so one run reports the mistakes
    // of them all.
    for (auto& set : values) {
        try {
            set();
        } catch (const SceneError& error) {
            errors += error.what();
        }
    }
    if (errors.empty()) return std::move(tops);
    for (Object* top : tops) DestroyNow(top);
    // Takes off the line break that ends the last message.
    errors.pop_back();
    throw SceneError(errors);
}

static std::string PathOf(const Object& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

// Gives for example "scene 'Game': 'line/left' at: this is a list". Without an object, the path is
// left out.
std::string SceneReader::Line(const Object* object, std::string_view field, std::string_view why) const {
    return fmt::format("{}: {}{}: {}\n", file, object ? "'" + PathOf(*object) + "' " : "", field, why);
}

// ---- objects

Object& SceneReader::MakeObject(const json::value& record, Object* parent, bool isCamera) {
    Object& object = SceneTree::NewObject("");
    if (parent) {
        // Linked by hand, as the tree is still outside of the scene; `Finish` has `SceneTree`
        // adopt it from the top.
        object.parent = parent;
        object.layer = parent->layer;
        parent->children.push_back(&object);
    }
    if (record.is_object()) Apply(object, record.get_object(), false, isCamera);
    else Note(&object, "", "an object is a record");
    return object;
}

/// What stands in a template is applied first, so that the values of its user have the last word; but for name and
/// layer, which objects below take over, the first word counts.
void SceneReader::Apply(Object& object, const json::object& record, bool layerIsGiven, bool isCamera) {
    // A missing value and one that is not a text both read as empty.
    auto textOf = [&](const char* key) {
        const json::value* value = record.if_contains(key);
        return value && value->is_string() ? std::string(value->get_string()) : std::string();
    };
    if (object.name.empty()) object.name = textOf("name");
    // Settled before the children are made, since they copy it. The flag goes along into the
    // template, whose own layer then no longer counts.
    if (record.contains("layer") && !layerIsGiven) {
        object.layer = textOf("layer");
        layerIsGiven = true;
    }
    if (record.contains("template")) {
        std::string name = textOf("template");
        auto content = TemplateContent(name);
        if (!content || !content->is_object()) Note(&object, "template", "there is no '" + name + "'");
        else if (std::ranges::count(open, content)) Note(&object, "template", "'" + name + "' holds itself");
        else {
            // Queued fields point into the content, so it is held until the reader goes.
            kept.push_back(content);
            // The templates being applied right now. One that turns up again inside itself would
            // never end; used twice side by side it is fine, because it is taken off in between.
            open.push_back(content);
            Apply(object, content->get_object(), layerIsGiven, false);
            open.pop_back();
            if (object.name.empty()) object.name = name.substr(name.rfind('/') + 1);
        }
    }

    json::object cameraFields;
    for (auto& [key, value] : record) {
        if (key == "name" || key == "layer" || key == "template" || key == "set") continue;
        if (key == "children") {
            if (!value.is_array()) Note(&object, key, "this is a list of objects");
            else
                for (const json::value& child : value.get_array()) MakeObject(child, &object, false);
        } else if (SetOwn(object, key, value)) {
        } else if (const ComponentType* type = ComponentType::Named(key)) {
            // A list always adds components, one for each record. A single record changes the one
            // that the template brought, if there is one.
            if (!value.is_array()) SetComponent(object, *type, value, false);
            else
                for (const json::value& each : value.get_array()) SetComponent(object, *type, each, true);
        } else if (isCamera) cameraFields[key] = value;
        else Note(&object, key, "there is neither such a value nor such a component");
    }
    if (isCamera) {
        // `cameraFields` ends with this call but its values are read in `Finish`, so they move to
        // where they last. For a camera, a key such as "height" that is neither an own value nor a
        // component lands here.
        kept.push_back(std::make_shared<const json::value>(std::move(cameraFields)));
        if (const ComponentType* type = ComponentType::Named("Camera"))
            SetComponent(object, *type, *kept.back(), false);
    }
    // Comes last, because its paths may lead to objects from the template as well as to the
    // children made above.
    if (const json::value* set = record.if_contains("set")) {
        if (!set->is_object()) return Note(&object, "set", "this is a record");
        for (auto& [path, value] : set->get_object()) SetBelow(object, path, value);
    }
}

void SceneReader::SetComponent(Object& object, const ComponentType& type, const json::value& fields, bool another) {
    if (!fields.is_object()) return Note(&object, type.name, "this is a record of fields");
    Component* component = nullptr;
    for (Component* each : object.components)
        if (!another && &TypeOf(*each) == &type) component = each;  // a template has it already
    // Made even if the record is empty: `{}` is enough to add a component.
    if (!component) component = &SceneTree::NewComponent(type, object);
    for (auto& [field, value] : fields.get_object()) SetField(*component, field, value);
}

void SceneReader::SetField(Component& component, std::string_view name, const json::value& value) {
    const ComponentType& type = TypeOf(component);
    const ComponentType::Field* field = type.FieldNamed(name);
    std::string path = type.name + "." + std::string(name);
    if (!field) return Note(&component.object(), path, "there is no such field");
    if (!field->read) return Note(&component.object(), path, "scene files can't set fields of this type");
    // What can be checked without other objects was checked above; reading waits. `path` is
    // copied, while the component and the value are held by reference.
    values.push_back([this, &component, &value, field, path] {
        field->read(SceneValue(value, *this, &component.object(), path), component);
    });
}

/// A value of the object itself; tells whether there is such a one.
bool SceneReader::SetOwn(Object& object, std::string_view key, const json::value& json) {
    // Unlike fields, these are read at once. A mistake is noted and the key still counts as known,
    // so it isn't reported a second time as an unknown one.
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
        // A single number goes for all axes: 2 becomes 2, 2, 2.
        float all = 1;
        read(all);
        object.scale = {all, all, all};
    } else if (key == "scale") {
        // Starts from 1 and not from what a template had set.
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
/// "label.children" are further ones, "label.Sways" is a further component.
void SceneReader::SetBelow(Object& top, std::string_view path, const json::value& value) {
    // "label/Text.text" splits into "label/Text" and "text", and its first half again into "label"
    // and "Text". Without a dot the key is empty.
    size_t dot = path.rfind('.'), slash = path.substr(0, dot).rfind('/');
    std::string_view where = path.substr(0, dot), key = dot == path.npos ? "" : path.substr(dot + 1);
    // The part before the dot is tried as an object first. If there is none, or it knows no such
    // key, its last piece is taken for a component.
    if (Object* object = top.Child(where)) {
        if (SetOwn(*object, key, value)) return;
        if (const ComponentType* added = ComponentType::Named(key)) return SetComponent(*object, *added, value, false);
        if (key == "children" && value.is_array()) {
            for (const json::value& child : value.get_array()) MakeObject(child, object, false);
            return;
        }
    }

    // Without a slash the component belongs to the top object itself, as in "Text.text".
    Object* object = slash == path.npos ? &top : top.Child(where.substr(0, slash));
    const ComponentType* type = ComponentType::Named(slash == path.npos ? where : where.substr(slash + 1));
    if (object && type)
        for (Component* each : object->components)
            if (&TypeOf(*each) == type) return SetField(*each, key, value);
    Note(&top, "set", fmt::format("there is no '{}'", path));
}

// The nearest match wins. From "line/left", the name "right" is sought among the children of
// "left", then among those of "line", and so on upwards; then among the top objects, and at last
// anywhere in tree order. With no `from`, the search begins at the top objects.
Object* SceneReader::Find(Object* from, std::string_view path) const {
    if (path == ".") return from;
    std::string_view first = path.substr(0, path.find('/'));
    auto among = [&](const std::vector<Object*>& siblings) -> Object* {
        // A sibling with the right name but without the rest of the path is passed over for the
        // next one of that name.
        for (Object* each : siblings)
            if (each->name == first)
                if (Object* found = first == path ? each : each->Child(path.substr(first.size() + 1))) return found;
        return nullptr;
    };
    for (Object* above = from; above; above = above->parent)
        if (Object* found = among(above->children)) return found;
    if (Object* found = among(tops)) return found;

    Object* found = nullptr;
    // Hidden objects must be included: nothing made here is active before it enters the scene, so
    // the walk would otherwise end at once.
    for (Object* top : tops)
        if (VisitTree(*top, Hidden::Included, [&](Object& each) { return (found = among(each.children)) != nullptr; }))
            break;
    return found;
}
