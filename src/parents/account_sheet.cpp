#include "parents/account_sheet.h"
#include "app/asset_bundle.h"
#include "app/texts.h"
#include "backend/client.h"
#include "backend/user.h"
#include "engine/data/text.h"

COMPONENT(AccountSheet)

void AccountSheet::Started() {
    auto& client = TarnukAPI::Instance();
    if (!client.LoggedIn()) return TxAssetBundle::LoadScene("TxStartup");
    std::string words = LocManTextManager::instance().GetStringForId("account_number");
    account->Words(Fill(words, {std::to_string(client.User->id)}));
}
