/*
 * Turns the text of a scene or template into objects. A text given by hand goes before the one
 * from the assets; it is parsed, and a `SceneReader` makes the objects and hands them over in
 * `Finish`. Parsed templates are kept by name for the next use, while scenes are parsed each time.
 */
#include "engine/scene/scene_file.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene_reader.h"
#include <algorithm>
#include <fmt/format.h>

namespace json = boost::json;

namespace {

std::map<std::string, std::string, std::less<>> givenScenes, givenTemplates;
// Shared, so a reader can hold on to a content that is replaced or forgotten here meanwhile.
std::map<std::string, std::shared_ptr<const json::value>, std::less<>> parsedTemplates;

json::value Parse(const std::string& text, const std::string& file) {
    json::parse_options options;
    options.allow_comments = options.allow_trailing_commas = true;
    json::stream_parser parser({}, options);
    json::error_code error;
    size_t read = parser.write_some(text, error);
    // A text that breaks off in the middle is an error only once the parser hears that nothing
    // follows.
    if (!error) parser.finish(error);
    if (!error) return parser.release();
    auto line = std::count(text.begin(), text.begin() + std::min(read, text.size()), '\n') + 1;
    throw SceneError(fmt::format("{}, line {}: {}", file, line, error.message()));
}

}  // namespace

std::shared_ptr<const json::value> TemplateContent(std::string_view name) {
    if (auto found = parsedTemplates.find(name); found != parsedTemplates.end()) return found->second;
    std::string text;
    if (auto given = givenTemplates.find(name); given != givenTemplates.end()) text = given->second;
    else if (auto asset = Assets::Find<TemplateAsset>(name)) text = asset->text;
    else return nullptr;
    // A text with a mistake throws here and is not stored, so the next call parses it again.
    auto parsed = std::make_shared<const json::value>(Parse(text, fmt::format("template '{}'", name)));
    return parsedTemplates[std::string(name)] = parsed;
}

std::vector<Object*> SceneFile::Scene(std::string_view name) {
    std::string file = fmt::format("scene '{}'", name), text;
    if (auto given = givenScenes.find(name); given != givenScenes.end()) text = given->second;
    else if (auto stored = Assets::SceneText(name)) text = *stored;
    else throw SceneError(file + " is not there");
    // Must outlive `Finish`: the reader keeps references into this value until then.
    json::value scene = Parse(text, file);
    SceneReader reader(file);
    reader.MakeScene(scene);
    return reader.Finish();
}

Object& SceneFile::Template(std::string_view name) {
    std::string file = fmt::format("template '{}'", name);
    auto content = TemplateContent(name);
    if (!content) throw SceneError(file + " is not there");
    SceneReader reader(file);
    reader.MakeTemplate(*content, name);
    return *reader.Finish().front();
}

bool SceneFile::HasScene(std::string_view name) { return givenScenes.contains(name) || Assets::SceneText(name); }
// Parses the template if need be, so a text that can't be read throws instead of giving false.
bool SceneFile::HasTemplate(std::string_view name) { return TemplateContent(name) != nullptr; }

void SceneFile::GiveScene(std::string name, std::string text) { givenScenes[std::move(name)] = std::move(text); }
void SceneFile::GiveTemplate(std::string name, std::string text) {
    // Otherwise the old parsed content would still be found first. It comes before the next line,
    // which moves `name` away.
    parsedTemplates.erase(name);
    givenTemplates[std::move(name)] = std::move(text);
}
void SceneFile::ForgetAll() {
    givenScenes.clear();
    givenTemplates.clear();
    parsedTemplates.clear();
}
