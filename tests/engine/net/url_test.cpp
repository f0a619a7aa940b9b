/*
 * Pins how four escapes differ: the space as plus, %20 or itself, hex letters small or capital, ä
 * as two UTF-8 bytes.
 */
#include "engine/net/url.h"

#include <doctest/doctest.h>

TEST_CASE("each escape leaves its own characters alone") {
    std::string text = "Az09 -_.~*()'/+%&ä";
    CHECK(UrlEscape(text) == "Az09+-_.~*()%27%2f%2b%25%26%c3%a4");
    CHECK(UrlEscapeSpaces(text) == "Az09%20-_.~*()%27%2f%2b%25%26%c3%a4");
    CHECK(UrlEscapeForSignature(text) == "Az09%20-_.~*()%27%2F%2B%25%26%C3%A4");
    CHECK(FullUrlEscape("My Tab(AB-100)_'~ä") == "My Tab%28AB-100%29_'%7e%c3%a4");
}
