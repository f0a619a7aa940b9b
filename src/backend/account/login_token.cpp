/*
 * Reads the stored pairs from a single preferences text, in which ';' parts the entries and ':'
 * the two halves of each. The key starts with the game module's name, so modules don't share their
 * entries.
 */
#include "backend/account/login_token.h"
#include "app/settings/build_settings.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include "engine/storage/preferences.h"

static std::string StoredKey() { return EnumName(TxGameModuleManager::gameModule()) + "LoginToken"; }

std::vector<TxLoginToken::Token> TxLoginToken::LoadTokensFromPreferences() {
    Log("<color=#714394><b>TxLoginToken:</b></color> {} {}", StoredKey(),
        Preferences().Has(StoredKey()) ? "exists" : "is missing");
    std::vector<Token> tokens;
    for (const std::string& entry : Split(Preferences().Text(StoredKey()), ';', EmptyParts::Drop)) {
        std::vector<std::string> parts = Split(entry, ':', EmptyParts::Drop);
        // "a:b" gives a token; "a:" and "a:b:c" give an empty one, which stays in the list but is
        // passed over by loginToken.
        tokens.push_back(parts.size() == 2 ? Token{parts[0], parts[1]} : Token{});
    }
    return tokens;
}

std::optional<TxLoginToken::Token> TxLoginToken::loginToken() {
    for (const Token& token : LoadTokensFromPreferences())
        if (!token.firstPart.empty()) return token;
    return {};
}

// Leaves saving the preferences to the caller, as StoreLogin does.
void TxLoginToken::RemoveFromPreferences() { Preferences().Delete(StoredKey()); }
