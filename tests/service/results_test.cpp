/*
 * Saves training results and an assessment over the wire and checks what comes back: ids, records,
 * refusals and a printable report. Every test starts a service of its own, so ids count from 1 and
 * a test can name child 1 or result 3 outright. The assessment takes a longer path: its scores are
 * evaluated first, that answer is completed into a summary and saved, and a browser then fetches
 * the PDF.
 */
#include "device.h"
#include <doctest/doctest.h>
#include <regex>

// Both ids are sent as 0, because the service fills them in when it saves. Start and end are the
// same moment, so one date is enough to tell the results apart.
static json::object GameSummary(const char* game, const char* date) {
    json::object summary = Record(R"({
        "id": 0, "subuserId": 0, "day": -1, "completedGamesCount": 4, "startedTrainingDays": 2,
        "appVersion": "{\"product\":\"\",\"version\":\"1.0.0\"}", "additionalData": "", "gameNumber": 2, "count": 20,
        "accurate": 16, "startLevel": 1, "endLevel": 2, "gamesPerDay": 2})");
    summary["game"] = game;
    summary["startDate"] = summary["endDate"] = date;
    return summary;
}

TEST_CASE("a device gets the results that it doesn't hold, whole and in order") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {{{"name", "Mia"}}, {{"name", "Tom"}}}}});
    // Doubled quotes, a semicolon inside a field and a letter beyond ASCII: the rows must come
    // back byte for byte, which the last check of this test compares.
    const char* rows = "\"subuser_id\";\"platform\";\"note\"\n\"1\";\"Linux\";\"a \"\"\"quote\"\"\"; ä\"\n";
    // Saved out of order: the second comes late and still counts for its own day.
    struct {
        int child;
        const char* date;
    } played[] = {
        {1, "2024-03-05 13:00:00"}, {1, "2024-02-01 08:00:00"}, {2, "2024-03-05 14:00:00"}, {1, "2024-03-06 13:00:00"}};
    // Ids follow the order of saving, not the dates: child 1 gets 1, 2 and 4, child 2 gets 3.
    for (int i = 0; i < 4; i++) {
        json::object saved = device.Ask("POST", "/data/" + std::to_string(played[i].child) + "/ravolin",
                                        {{"summary", GameSummary("Game_12", played[i].date)}, {"data", rows}});
        CHECK(saved.at("payload") == i + 1);
        CHECK(saved.at("payload2").at("playedDate") == played[i].date);
        CHECK(saved.at("payload2").at("description") == "Ravolin;Game_12;2");
    }
    // Joins the ids without a separator, which stays readable because they have one digit here.
    // "124" means the results 1, 2 and 4 in that order.
    auto ids = [&](const std::string& path, const Device::Query& query) {
        std::string ids;
        json::object answer = device.Ask("GET", path, {}, query);
        for (auto& record : answer.at("payload").as_array()) ids += json::serialize(record.at("id"));
        return ids;
    };
    // firstId and lastId bound what the device already holds, so 2 to 2 leaves 1 and 4 of child 1.
    // For "all" the three lists run in parallel: child 2 with 0 and 0 holds nothing and gets 3,
    // child 1 holds 1 to 2 and gets 4, together "34". A child that isn't there adds nothing and
    // doesn't spoil the answer for the others.
    struct {
        const char* path;
        Device::Query query;
        const char* ids;
    } loads[] = {
        {"/data/1/ravolin", {}, "124"},
        {"/data/1/ravolin", {{"firstId", "2"}, {"lastId", "2"}}, "14"},
        {"/data/1/sipuna", {}, ""},
        {"/data/all/ravolin", {{"subuserIds", "2,1"}, {"firstIds", "0,1"}, {"lastIds", "0,2"}}, "34"},
        // 7 was deleted elsewhere
        {"/data/all/ravolin", {{"subuserIds", "7,2"}, {"firstIds", "0,0"}, {"lastIds", "0,0"}}, "3"},
        {"/data/1/dates", {{"firstId", "1"}, {"lastId", "2"}}, "4"},
        {"/data/all/dates", {{"subuserIds", "1,2"}, {"firstIds", "1,0"}, {"lastIds", "4,0"}}, "3"},
    };
    for (auto& load : loads) {
        CAPTURE(load.path);
        CHECK(ids(load.path, load.query) == load.ids);
    }
    // Apart from the two ids the record must equal what was sent, member for member. The rows
    // aren't part of it, so they are looked up through the control call below.
    json::object sent = GameSummary("Game_12", "2024-03-05 14:00:00");
    sent["id"] = 3;
    sent["subuserId"] = 2;
    CHECK(device.Ask("GET", "/data/2/ravolin").at("payload").at(0) == sent);
    CHECK(Control(service, "GET", "/test/account/1").at("children").at(0).at("summaries").at(0).at("data") == rows);
}

// Each case spoils one member of a summary that is otherwise accepted, so the reason can come from
// nothing else. "StartDate" is added beside the right "startDate", which shows that names are
// compared with their case.
TEST_CASE("a result that isn't as the wire wants it is refused with the reason") {
    RunningService service;
    Device device(service);
    device.SignIn({{"children", {json::object()}}});
    struct {
        const char* member;
        json::value value;
        const char* reason;
    } cases[] = {
        {"startDate", "05.03.2024 13:00:00", "summary.startDate isn't a date"},
        {"additionalData", R"({"mode": "a "b""})", "summary.additionalData isn't empty or the JSON text"},
        {"accurate", 0.8, "summary.accurate isn't a whole number"},
        {"StartDate", "2024", "summary.StartDate isn't known"},
    };
    for (auto& c : cases) {
        json::object summary = GameSummary("Game_12", "2024-03-05 13:00:00");
        summary[c.member] = c.value;
        CHECK_THROWS_WITH(device.Ask("POST", "/data/1/ravolin", {{"summary", summary}, {"data", ""}}),
                          doctest::Contains(c.reason));
    }
    // The unknown kind of result is reported even though the summary is empty too.
    CHECK(device.Error("POST", "/data/1/chess", {{"summary", json::object()}, {"data", ""}}) == 50001);
}

// The evaluation is asked before the device signs in, so it needs no account. Saving the result
// does.
TEST_CASE("an assessment is compared with the grade, and becomes a report for its child only") {
    RunningService service;
    Device device(service);
    json::object scores = Record(R"({
        "norm": 0, "normPlatform": "Mobile", "land": 0, "normLand": "Germany", "grade": 2, "half": 0, "test1Score": 1.6,
        "test2Score": 6.5, "test3MixedScore": 2.8, "test3SymbolicScore": 2.3, "test4Score": 5, "test5AdditionScore": 4,
        "test5SubtractionScore": 3, "test5MultiplicationScore": 2, "test5FillScore": 2, "test6Score": 24,
        "test7Score": 11, "test8Score": 6, "test9Score": 7})");
    // Changes one score in a copy, so that no call influences the next, and gives the rank of one
    // area. The number may arrive whole or with a fraction, hence to_number.
    auto rank = [&](const char* area, const char* score, json::value value) {
        json::object changed = scores;
        changed[score] = value;
        return device.Ask("POST", "/evaluation/tobixmath", changed).at("payload").at(area).to_number<double>();
    };
    // 4 is the value that the scores have anyway: this is the rank that the next checks compare
    // with.
    double usual = rank("calculation", "test5AdditionScore", 4);
    CHECK(usual > 25);
    CHECK(usual < 75);
    CHECK(rank("calculation", "test5AdditionScore", 7) > usual);
    CHECK(rank("calculation", "grade", 4) < usual);  // more is expected later
    // The score of the number line is an error: the smaller, the better, but 0 may also mean that nothing was answered.
    CHECK(rank("complexNumber", "test7Score", 2) > rank("complexNumber", "test7Score", 11));
    // So 0 ranks between a good and a bad error: below 2, above 14.
    CHECK(rank("complexNumber", "test7Score", 0) < rank("complexNumber", "test7Score", 2));
    CHECK(rank("complexNumber", "test7Score", 0) > rank("complexNumber", "test7Score", 14));
    // Adding stones is work with numbers, not with memory.
    CHECK(rank("complexNumber", "test6Score", 40) > rank("complexNumber", "test6Score", 24));
    // Exactly equal, since this score must not enter the area at all.
    CHECK(rank("workingMemory", "test6Score", 40) == rank("workingMemory", "test6Score", 24));
    scores["grade"] = 0;
    CHECK(device.Error("POST", "/evaluation/tobixmath", scores) == 60003);
    // The grade is still 0 here, yet the unknown kind is what gets reported.
    CHECK(device.Error("POST", "/evaluation/chess", scores) == 60001);
    scores["grade"] = 2;

    // The report's font has no room for all of these letters. Below, ë stays as the single byte
    // EB, while the others are expected as plain Latin ones, with Ганна written as Hanna.
    device.SignIn({{"children", {{{"name", "Ayşe Łukasz Ганна Zoë Nguyễn"}}}}});
    json::object summary = device.Ask("POST", "/evaluation/tobixmath", scores).at("payload").as_object();
    json::object rest = Record(R"({
        "id": 0, "subuserId": 0, "day": -1, "completedGamesCount": 4, "startedTrainingDays": 2, "appVersion": "",
        "startDate": "2024-03-05 13:00:00", "endDate": "2024-03-05 13:30:00", "additionalData": "", "testLead": ""})");
    summary.insert(rest.begin(), rest.end());
    json::value rows = json::parse(R"({"rz": "", "za": "", "mv": "", "zv": "", "re": "", "zt": "", "zs": "", "ms": "",
                                       "fz": "", "eval": ""})");
    // The report must say "1 von 3" and "2,75 s". Counted are the Reproduce rows of tasks 1 to 3,
    // of which one is right; the rows with 9000 ms stay out. The time is the mean of 2000 and
    // 3500, without the -1 of the task that got no response.
    rows.at("ms") =
        R"("subuser_id";"language";"taskId";"givenResponse";"responseWasCorrect";"reactionTimeInMs";"taskType"
"1";"fi";"B1";"100001";"True";"9000";"Reproduce"
"1";"fi";"1";"Area includes Dot";"True";"9000";"Dot in Area"
"1";"fi";"1";"010100";"True";"2000";"Reproduce"
"1";"fi";"2";"001000000";"False";"3500";"Reproduce"
"1";"fi";"3";"None";"False";"-1";"Reproduce"
)";
    json::object saved = device.Ask("POST", "/data/1/tobixmath", {{"summary", summary}, {"data", rows}});
    CHECK(saved.at("payload2").at("description") == "TobixMathTest");
    httplib::Client browser(service.Setting("webHost"));
    // It was the next day already where the child lives. The check value is the MD5 of "1-1".
    std::string report = "/pdf/de/TobixM24F/Zo%C3%AB%20-%20TOBIX-Test%201%20-%202024-03-06.pdf?q=1&v=";
    // Address and number are right and just the check value is wrong, so this page must not be
    // found.
    CHECK(browser.Get(report + "c2aee86157b4a40b78132f1e71a9e6f1")->status == 404);
    auto answer = browser.Get(report + "ea66c06c1e1c05fa9f1aa39d98dc5bc1");
    CHECK(answer->get_header_value("Content-Type") == "application/pdf");
    CHECK(answer->body.starts_with("%PDF-"));
    // First the warning, then what was measured, then what is made up.
    std::size_t place = 0;
    for (auto words : {"Probeauswertung", "(Mathe-Test)", "Dies ist keine Diagnose.",
                       "(Ayse Lukasz Hanna Zo\xEB Nguyen)", R"((06.03.2024 \(Klasse 2\)))", "(1 von 3)", "(2,75 s)",
                       "sprach Englisch", "Ausgedachte Probewerte", "Gesamtergebnis"}) {
        CAPTURE(words);
        // Searching on from the last find makes the loop check the order as well. Brackets inside
        // a PDF string are escaped with a backslash, as in the line with the grade.
        place = answer->body.find(words, place);
        REQUIRE(place != std::string::npos);
    }
    // Browsers bring their own letters: bold lines have room for wide ones, up to the edge of the warning's box.
    std::regex line(R"(Bold (\d+) Tf (\d+) \S+ Td \((.*)\) Tj)");
    for (std::sregex_iterator each(answer->body.begin(), answer->body.end(), line), end; each != end; ++each) {
        CAPTURE(each->str(3));
        // Left edge plus width, with 0.6 of the font size for each letter: 40 letters of size 20
        // from 57 on end at 57 + 480 = 537, which still fits.
        CHECK(std::stoi(each->str(2)) + 0.6 * std::stoi(each->str(1)) * each->length(3) < 547);
    }
}
