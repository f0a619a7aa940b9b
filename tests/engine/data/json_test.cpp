/*
 * Writes described structs as JSON and reads them back. BOOST_DESCRIBE lists the members that
 * travel, base members first, and their order is the order in the text. The tests pin down what is
 * kept, converted or refused on reading, the hooks around writing and reading, lookup of members
 * and enumerators by name, rows of mixed values, and the renaming of members in raw JSON.
 */
#include "engine/data/json.h"

#include <doctest/doctest.h>

namespace {

// Verbal is 3 and not 1, so that its number can't be mistaken for its position.
enum class Mode { Normal, Verbal = 3 };
BOOST_DESCRIBE_ENUM(Mode, Normal, Verbal)

struct Child {
    std::uint64_t id = 0;
    std::string name = "nobody";
};
BOOST_DESCRIBE_STRUCT(Child, (), (id, name))

struct Reply {
    bool success = false;
    std::vector<int> errorId;
};
BOOST_DESCRIBE_STRUCT(Reply, (), (success, errorId))

struct ChildReply : Reply {
    std::optional<Child> child;
    std::vector<Child> others;
    float score = 1;
    // A plain enum is written as its number, one in ByName as its name.
    Mode mode = Mode::Verbal;
    ByName<Mode> modeName;
};
BOOST_DESCRIBE_STRUCT(ChildReply, (Reply), (child, others, score, mode, modeName))

/// Keeps a typed value that travels as a text, and has a member that was renamed.
struct Settings {
    int game1Level = 1, game2Level = 1, startedDays = 0;
    std::string mode;

    Mode typedMode = Mode::Normal;
    // Only mode is described below, so these hooks carry typedMode into the text and back. A name
    // that isn't known becomes Normal.
    void BeforeWriting() { mode = EnumName(typedMode); }
    void AfterReading() { typedMode = EnumFromName<Mode>(mode).value_or(Mode::Normal); }
    // The former name comes first, the present one second.
    static constexpr FormerName formerNames[] = {{"completedDays", "startedDays"}};
};
BOOST_DESCRIBE_STRUCT(Settings, (), (game1Level, game2Level, startedDays, mode))

}  // namespace

TEST_CASE("a record is written in declared order and reads back the same") {
    ChildReply reply;
    reply.errorId = {1, -2};
    // An empty optional is left out altogether, while an empty list is written as [].
    CHECK(ToJson(reply) == R"({"success":false,"errorId":[1,-2],"others":[],"score":1,"mode":3,"modeName":"Normal"})");

    reply.success = true;
    reply.child = Child{18446744073709551615u, "Zoë \"Z\"\n"};
    // This is 2^53 + 1, the first whole number a double can't hold. Read by way of a double it
    // would come back as 9007199254740992.
    reply.others = {{9007199254740993u, "A"}};
    reply.score = 66.66667f;
    reply.modeName = Mode::Verbal;
    std::string json = ToJson(reply);
    CHECK(json == R"({"success":true,"errorId":[1,-2],"child":{"id":18446744073709551615,"name":"Zoë \"Z\"\n"},)"
                  R"("others":[{"id":9007199254740993,"name":"A"}],"score":66.66667,"mode":3,"modeName":"Verbal"})");
    auto read = FromJson<ChildReply>(json);
    REQUIRE(read);
    CHECK(ToJson(*read) == json);
    CHECK(read->score == 66.66667f);
}

TEST_CASE("reading keeps what the constructor set wherever the text has nothing of use") {
    // Values of another kind are converted where that makes sense: "2,5" to 2.5, "Normal" and 3 to
    // enumerators, 1 to true. What doesn't fit leaves the default: -1 for an unsigned id, null for
    // a name, a text for a list.
    auto read = FromJson<ChildReply>(
        R"({ "unknown": {"a": [1]}, "others": [{"id": 3}, {"id": -1, "name": null}], "errorId": "none",
             "score": "2,5", "mode": "Normal", "modeName": 3, "child": null, "success": 1 })");
    REQUIRE(read);
    CHECK(read->others[0].id == 3);
    CHECK(read->others[0].name == "nobody");
    CHECK(read->others[1].id == 0);
    CHECK(read->errorId.empty());
    CHECK(read->score == 2.5f);
    CHECK(read->mode == Mode::Normal);
    CHECK(read->modeName == Mode::Verbal);
    CHECK_FALSE(read->child);
    CHECK(read->success);
}

TEST_CASE("nothing to read is told from what can't be read") {
    CHECK_FALSE(FromJson<Child>(""));
    CHECK_FALSE(FromJson<Child>(" null "));
    // A broken text, a value that isn't an object, and anything after the closing brace throw, so
    // a caller can tell them from an empty answer.
    for (const char* text : {"<html>", "{\"id\":1", "[1]", "5", "{\"id\":1}}"}) {
        CAPTURE(text);
        CHECK_THROWS_AS(FromJson<Child>(text), JsonError);
    }
}

TEST_CASE("hooks and former names") {
    Settings settings;
    settings.typedMode = Mode::Verbal;
    CHECK(ToJson(std::vector{settings}) == R"([{"game1Level":1,"game2Level":1,"startedDays":0,"mode":"Verbal"}])");
    CHECK(settings.mode.empty());  // writing changes nothing

    auto read = FromJson<Settings>(R"({"completedDays":12,"mode":"Verbal"})");
    CHECK(read->startedDays == 12);
    CHECK(read->typedMode == Mode::Verbal);
    // Where both names occur, the value under the present name counts.
    CHECK(FromJson<Settings>(R"({"completedDays":12,"startedDays":13})")->startedDays == 13);
}

TEST_CASE("members and enumerators by name") {
    Settings settings;
    // There is no game3Level, and mode is no int, so both give null and only game2Level grows,
    // from 1 to 5.
    for (const char* name : {"game2Level", "game3Level", "mode"})
        if (int* level = FindMember<int>(settings, name)) *level += 4;
    CHECK(settings.game2Level == 5);
    const Settings& unchanged = settings;
    CHECK(*FindMember<int>(unchanged, "game2Level") == 5);
    CHECK(FindMember<std::string>(settings, "mode"));

    ChildReply reply;
    CHECK(FindMember<bool>(reply, "success"));  // of the base
    CHECK(EnumName(Mode::Verbal) == "Verbal");
    // A value without an enumerator is written as its digits.
    CHECK(EnumName(static_cast<Mode>(12)) == "12");
    CHECK_FALSE(EnumFromName<Mode>("verbal"));
    CHECK(EnumValues<Mode>() == std::vector{Mode::Normal, Mode::Verbal});
}

TEST_CASE("a row keeps the type of each value until it is written") {
    MixedRow row = {"Box \"Left\"",
                    12,
                    2.5f,
                    true,
                    Mode::Verbal,
                    {},
                    std::uint64_t(18446744073709551615u),
                    DateTime(2024, 3, 5, 13, 5, 9, DateTime::Zone::Utc)};
    std::string cells;
    // The comma is the decimal sign, so 2.5 becomes "2,5" here but stays 2.5 in JSON. An empty
    // value is an empty text here and null there.
    for (auto& value : row) cells += value.Text(',') + "|";
    CHECK(cells == "Box \"Left\"|12|2,5|True|Verbal||18446744073709551615|2024-03-05 13:05:09Z|");

    std::string json = ToJson(row);
    CHECK(json == R"(["Box \"Left\"",12,2.5,true,"Verbal",null,18446744073709551615,"2024-03-05 13:05:09Z"])");
    // The enumerator and the date travel as texts, so it is the JSON that is compared, not the
    // rows.
    CHECK(ToJson(*FromJson<MixedRow>(json)) == json);
}

TEST_CASE("snake_case becomes camelCase in member names only") {
    struct {
        const char* text;
        const char* changed;
    } cases[] = {
        {R"({"sub_user_id":5,"name":"a_b"})", R"({"subUserId":5,"name":"a_b"})"},
        {R"({"_private":1,"a__b":2,"a_1":3,"end_":4})", R"({"Private":1,"aB":2,"a1":3,"end":4})"},
        {R"({"with_blank" :1,"ä_b":2})", R"({"with_blank" :1,"ä_b":2})"},
        {R"({"raw":"{\"t_score\":1}"})", R"({"raw":"{\"t_score\":1}"})"},
    };
    // Underscores go and the letter after them becomes a capital, so "a__b" turns into "aB". A
    // name stays as it is if a blank stands before its colon or it has letters beyond ASCII, and
    // so do escaped quotes within a value.
    for (auto& c : cases) CHECK(CamelCaseMemberNames(c.text) == c.changed);
}
