#pragma once
#include "../engine/scene_test.h"
#include "engine/assets/assets.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include <fmt/format.h>
#include <unistd.h>

/// A scene test on a device without data, with content of its own. Bundles are written here and opened by `Open`,
/// before anything asks for them:
///
///     AppTest test;
///     test.Clip("resourcestx", "tx/hello_de", 3, "0.5;2");
///     test.Open();
class AppTest : public SceneTest {
public:
    AppTest() {
        static int count = 0;
        folder = std::filesystem::temp_directory_path() / fmt::format("app_test_{}_{}", getpid(), ++count);
        SetPersistentFolder(folder / "device");
        Preferences().Set("lang", 1);
    }
    ~AppTest() override {
        App::End();  // writes there once more
        std::filesystem::remove_all(folder);
    }

    void Bundle(const std::string& bundle) { bundles[bundle]; }
    void Text(const std::string& bundle, const std::string& name, const std::string& text) {
        WriteFile(folder / bundle / (name + ".txt"), text);
        Add(bundle, {{"type", "text"}, {"name", name}, {"file", name + ".txt"}});
    }
    /// A clip of so many seconds, with its timing marks if it has any.
    void Clip(const std::string& bundle, const std::string& name, double length, const std::string& marks = "") {
        Add(bundle, {{"type", "sound"}, {"name", name}, {"file", name + ".ogg"}, {"length", length}});
        if (!marks.empty()) Text(bundle, name, marks);
    }
    void Picture(const std::string& bundle, const std::string& name) {
        Add(bundle, {{"type", "picture"},
                     {"name", name},
                     {"file", name + ".png"},
                     {"size", {10, 10}},
                     {"border", {0, 0, 0, 0}}});
    }
    /// One that stands still in all of its clips.
    void Character(const std::string& bundle, const std::string& name, const std::set<std::string>& clips) {
        boost::json::object moves;
        for (auto& clip : clips) moves[clip] = {{"length", 1}, {"loop", true}, {"moves", boost::json::object{}}};
        WriteFile(folder / bundle / (name + ".json"),
                  boost::json::serialize(
                      boost::json::object{{"size", {10, 10}}, {"parts", boost::json::array{}}, {"clips", moves}}));
        Add(bundle, {{"type", "character"}, {"name", name}, {"file", name + ".json"}});
    }
    void Scene(const std::string& bundle, const std::string& name, const std::string& text = R"({ "objects": [] })") {
        WriteFile(folder / bundle / (name + ".scene"), text);
        bundles[bundle].scenes[name] = name + ".scene";
    }
    void Open() {
        Text("texts", "localization", texts);
        for (auto& [name, content] : bundles)
            WriteFile(folder / name / "index.json", boost::json::serialize(boost::json::object{
                                                        {"scenes", content.scenes}, {"assets", content.assets}}));
        Assets::UseFolder(folder.string());
    }

    std::filesystem::path folder;
    std::string texts = "id;de;en;fi;ua\n";  // the table of the screens' texts; rows may be added

private:
    struct Content {
        boost::json::object scenes;
        boost::json::array assets;
    };
    void Add(const std::string& bundle, boost::json::object asset) {
        bundles[bundle].assets.push_back(std::move(asset));
    }

    std::map<std::string, Content> bundles;
};
