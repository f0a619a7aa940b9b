/*
 * Builds one tab for each catalogued game that has a page template. Created fills `tabs` and opens
 * the first page found; each click then goes through ShowPage, which destroys the old page before
 * copying the new one.
 */
#include "devtools/reading_parts.h"
#include "engine/assets/assets.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"
#include "flow/game_catalogue.h"

COMPONENT(ReadingParts)

void ReadingParts::Created() {
    for (const TxGamesDefinition& game : TxGames::txsGames) {
        std::string name = "reading_parts/" + std::string(game.sceneName);
        auto found = Assets::Find<TemplateAsset>(name);
        if (!found) continue;
        Object& tab = CopyTemplate("tx/ui/Button", tabs.Get());
        tab.name = game.sceneName;
        tab.Need<Rectangle>().Size({300, 120});
        tab.GetBelow<Text>()->Words(tab.name);
        tab.Need<Button>().clicked.Add(this, [this, name] { ShowPage(name); });
        // Later games find `page` already set and only get their tab.
        if (!page) ShowPage(name);
    }
}

void ReadingParts::ShowPage(const std::string& name) {
    DestroyNow(page.Get());
    page = &CopyTemplate(name);
}
