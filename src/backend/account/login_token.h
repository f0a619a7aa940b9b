#pragma once
#include <optional>
#include <string>
#include <vector>

/// What former versions of the app had stored to sign in: names with passwords. The start signs in with the first one;
/// then the device has a login of its own, and these go.
struct TxLoginToken {
    struct Token {
        std::string firstPart, secondPart;  // name and password; both empty if the entry had anything but two parts
    };

    static std::vector<Token> LoadTokensFromPreferences();
    static std::optional<Token> loginToken();  // the first one that is whole
    static void RemoveFromPreferences();
};
