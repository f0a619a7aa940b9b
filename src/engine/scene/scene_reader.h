#pragma once
#include "engine/scene/scene_value.h"
#include <boost/json.hpp>

/// The content of a template, or none when there is no such one.
std::shared_ptr<const boost::json::value> TemplateContent(std::string_view name);

/// Makes the objects of one file. First all of them stand, with constructor defaults; then the values are set, so that
/// each can refer to every object.
class SceneReader {
public:
    explicit SceneReader(std::string file) : file(std::move(file)) {}  // its name for messages

    void MakeScene(const boost::json::value& scene);
    void MakeTemplate(const boost::json::value& object, std::string_view name);
    /// Sets all values. The caller owns what is returned. Throws with a line for each mistake.
    std::vector<Object*> Finish();

    /// What a path means for an object of the file: see `SceneValue::ObjectAt`.
    Object* Find(Object* from, std::string_view path) const;
    /// "scene 'x': 'line/left' Text.size: this is a number"
    std::string Line(const Object* object, std::string_view field, std::string_view why) const;

private:
    Object& MakeObject(const boost::json::value& record, Object* parent, bool isCamera);
    void Apply(Object& object, const boost::json::object& record, bool layerIsGiven, bool isCamera);
    void SetComponent(Object& object, const ComponentType& type, const boost::json::value& fields, bool another);
    void SetField(Component& component, std::string_view field, const boost::json::value& value);
    bool SetOwn(Object& object, std::string_view key, const boost::json::value& value);
    void SetBelow(Object& top, std::string_view path, const boost::json::value& value);
    void Note(const Object* object, std::string_view field, std::string_view why) {
        errors += Line(object, field, why);
    }

    std::string file, errors;
    std::vector<Object*> tops;
    std::vector<std::function<void()>> values;                    // what is to be set, in the order of the file
    std::vector<std::shared_ptr<const boost::json::value>> kept;  // what the values refer to
    std::vector<std::shared_ptr<const boost::json::value>> open;  // the templates that are being applied
};
