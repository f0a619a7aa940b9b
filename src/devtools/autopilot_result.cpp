/*
 * Builds two lists of rows from a trial run's logs. ShowResult takes over the logs, makes a row
 * for each scene and selects the first; SceneSelect then fills the second list from the kept logs,
 * so it needs them stored before. Each call destroys the former rows first.
 */
#include "devtools/autopilot_result.h"
#include "engine/assets/assets.h"
#include "engine/data/text.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include <algorithm>
#include <ranges>

COMPONENT(TxAutopilotResult)

void TxAutopilotResult::Created() { canvas->Hide(); }

void TxAutopilotResult::ShowResult(SceneLogs result) {
    // A run without logs gets one made-up scene, so that front() below has something to select.
    if (result.empty()) result = {{"No Errors", {{"No errors."}}}};
    autopilotResult = std::move(result);
    canvas->Show();
    ClosePicture();
    for (Object* row : scenesContent->Children()) DestroyNow(row);
    for (auto& [scene, entries] : autopilotResult) {
        Object& row = CopyTemplate("tx/ui/Option", &*scenesContent);
        row.name = scene;
        row.Child("face")->Need<Text>().Words(fmt::format("{} ({})", scene, entries.size()));
        // The handler runs long after this loop, so it keeps its own copy of the name.
        row.Need<Button>().clicked.Add(this, [this, scene = scene] { SceneSelect(scene); });
    }
    SceneSelect(autopilotResult.front().scene);
}

void TxAutopilotResult::SceneSelect(const std::string& scene) {
    for (Object* row : scenesContent->Children()) row->Child("mark")->Show(row->name == scene);
    for (Object* row : exceptionsContent->Children()) DestroyNow(row);
    auto chosen = std::ranges::find(autopilotResult, scene, &TxAutopilot::SceneLog::scene);
    if (chosen == autopilotResult.end()) return;
    for (auto& entry : chosen->entries | std::views::reverse) {
        Object& row = CopyTemplate("AutopilotEntry", &*exceptionsContent);
        std::string words = entry.text;
        // "[Error] x" becomes "<color=red>[Error] x"; no closing tag is added.
        for (auto [kind, colour] : {std::pair("[Error]", "red"), {"[Exception]", "red"}, {"[Warning]", "orange"}})
            words = Replace(words, kind, fmt::format("<color={}>{}", colour, kind));
        row.Child("words")->Need<Text>().Words(words);
        Object& picture = *row.Child("picture");
        picture.Show(entry.picture != nullptr);
        picture.Need<Sprite>().Show(entry.picture);
        // The handler shares ownership of the picture, which therefore lives as long as the
        // handler does.
        picture.Need<Button>().clicked.Add(this, [this, shown = entry.picture] {
            fullScreen->Show(shown);
            fullScreen->object().Show();
        });
    }
}
