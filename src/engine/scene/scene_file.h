#pragma once
#include "engine/scene/scene_value.h"

/// Scenes and templates as people write them. See `content/README.md` for the bundles they lie in.
///
///     {
///       "cameras": [ { "name": "Main Camera", "at": [600, 450, -1000], "height": 900 } ],
///       "objects": [
///         { "name": "line", "layer": "HideOnPause", "at": [600, 160],
///           "Sprite": { "picture": "txr/gfx/line" },                       // a component with its fields
///           "PressArea": [ { "size": [800, 60] }, { "size": [60, 60] } ],  // two of a kind
///           "children": [ { "name": "left", "at": [-400, -40, -1], "Text": { "text": "0" } } ] },
///         { "template": "TutorialBox", "active": false, "set": { "label/Text.text": "#412", "label.at": [0, 5] } },
///         { "name": "confirm", "Button": { "click": "line/Zahlenstrahl.OnConfirm" } }
///       ]
///     }
///
/// An object has: name, at, angles (a number, or three), scale (likewise), layer (its parent's unless told), tags,
/// active, withoutTimeScale, children, and components by their class; "on": false switches a component off. A camera is
/// an object whose other values are those of its `Camera`. With "template" it begins as that template's object: what
/// follows changes it, "set" changes what lies below it. A template file holds one object.
namespace SceneFile {

/// Makes all objects of a scene, or a template's object, outside of the running scene. Throws `SceneError` with a line
/// for each mistake, when there is no such scene or it can't be read; then nothing was made.
std::vector<Object*> Scene(std::string_view name);
Object& Template(std::string_view name);
bool HasScene(std::string_view name);
bool HasTemplate(std::string_view name);

/// Texts that stand in for those of the bundles until the app ends: for tests and tools.
void GiveScene(std::string name, std::string text);
void GiveTemplate(std::string name, std::string text);
void ForgetAll();

}  // namespace SceneFile
