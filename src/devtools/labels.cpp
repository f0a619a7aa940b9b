/*
 * Writes values for developers into texts: a scene's name whenever one is loaded, and the counters
 * of a round anew in every frame.
 */
#include "devtools/labels.h"
#include "backend/children/subusers.h"
#include "engine/data/numbers.h"
#include "engine/data/rounding.h"
#include "engine/input/input.h"

COMPONENT(LevelNameIfDevKid)
COMPONENT(DebugStuff)
COMPONENT(GameSelect)

void LevelNameIfDevKid::Began() { Scenes::Loaded.Add(this, &LevelNameIfDevKid::SceneLoaded); }

void LevelNameIfDevKid::SceneLoaded(const std::string& scene) {
    Subuser* child = Subusers::ActiveChild();
    levelText->object().Show(child && child->developer);
    levelText->Words(scene);
}

void DebugStuff::Started() { debugDisplay = Scenes::Find("DebugStuff", Hidden::Included)->Child("BG"); }

void DebugStuff::EveryFrame() {
    if (Input::WentDown(Key::PageUp)) debugDisplay->Show(!debugDisplay->IsActive());
    levelTxt->Words(fmt::format("{}/{}", level, maxLevel));
    itemLevelTxt->Words(fmt::format("lv: {}", itemLevel));
    currentItemTxt->Words(fmt::format("{}/{}", NumberText(currentItem), roundSize));
    // The current item isn't answered yet and doesn't count: 3 right at item 5 give 3 / 4 * 100 =
    // 75. At the first item the score is 0, which avoids a division by zero.
    if (correctItems > 0) score = currentItem > 1 ? float(RoundToEven(correctItems / (currentItem - 1) * 100)) : 0;
    correctItemsTxt->Words(correctItems > 0 ? NumberText(score) + "%" : "0");
    if (lastScore > 0) lastScoreTxt->Words(NumberText(lastScore) + "%");
}
