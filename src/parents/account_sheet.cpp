/*
 * Lists the signed-in account's children with level, coins and story day, and builds the list anew
 * whenever TxPauseManager reports a refresh. Without a sign-in it leads to the start scene
 * instead.
 */
#include "parents/account_sheet.h"
#include "app/asset_bundle.h"
#include "app/pause_manager.h"
#include "app/resource.h"
#include "app/texts.h"
#include "backend/client.h"
#include "backend/subusers.h"
#include "backend/user.h"
#include "engine/data/text.h"
#include "engine/drawing/sprite.h"
#include "flow/game_catalogue.h"

COMPONENT(AccountSheet)

static int HighestLevel(Subuser& child) {
    // Begins at 1, so a child without any higher level shows 1; levels 3, 7 and 5 give 7.
    int highest = 1;
    for (auto& game : TxGames::GamesOfEdition()) highest = std::max(highest, game.GetLevelForUser(&child));
    return highest;
}

void AccountSheet::Started() {
    // Leaves before ShowAccount, which reads the user and the children.
    if (!TarnukAPI::Instance().LoggedIn()) return TxAssetBundle::LoadScene("TxStartup");
    TxPauseManager::Refreshed.Add(this, &AccountSheet::ShowAccount);
    ShowAccount();
}

void AccountSheet::ShowAccount() {
    auto& client = TarnukAPI::Instance();
    // The old rows go first, or each refresh would add the children once more.
    for (Object* row : children->Children()) DestroyNow(row);
    account->Words(Fill(LocManTextManager::instance().GetStringForId("account_number"), {std::to_string(client.User->id)}));
    for (int i = 0; i < client.Subusers->Count(); i++) {
        Subuser& child = client.Subusers->Item(i);
        Object& row = CopyTemplate("ChildRow", &*children);
        auto write = [&](const char* part, const std::string& words) { row.Child(part)->Need<Text>().Words(words); };
        row.name = child.name;
        row.Child("icon")->Need<Sprite>().Show(TxResource::LoadUserIconSprite(child.icon));
        write("name", child.name);
        write("level", std::to_string(HighestLevel(child)));
        write("coins", std::to_string(child.gold));
        write("day", std::to_string(child.TobixStoryData.GetLastPickedStoryProgress().currentDay));
    }
}
