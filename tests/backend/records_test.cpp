/*
 * Turns records into CSV rows, JSON and a report's address, and reads JSON back to see what
 * survives. Each case builds its own record and compares whole texts or single fields. Several
 * feed in words that can't be understood, because reading has to fall back to a default and go on.
 */
#include "backend/account/account_records.h"
#include "backend/assessments/evaluation_request.h"
#include "backend/results/game_summaries.h"
#include "backend/results/played_date.h"
#include "backend/results/result_report.h"
#include "backend/results/task_rows.h"
#include "engine/data/json.h"
#include <doctest/doctest.h>

TEST_CASE("task rows are quoted cells behind the child's id") {
    using RequestTarnuk::ToCSV;
    // The first row is the heading, and the id's column goes in front of it. Without rows there is
    // no heading either.
    CHECK(ToCSV(7, {}) == "");
    CHECK(ToCSV(7, {{"platform", "accurate"}}) == "\"subuser_id\";\"platform\";\"accurate\"\n");
    DateTime date(2024, 3, 5, 13, 5, 9, DateTime::Zone::Utc);
    // A missing value still takes up a cell, so the columns stay in line. A quote inside a cell is
    // doubled, which makes four characters with the two around it.
    CHECK(ToCSV(7, {{"a"}, {MixedValue(), true, 12, "\"", date}}) ==
          "\"subuser_id\";\"a\"\n\"7\";\"\";\"True\";\"12\";\"\"\"\"\";\"2024-03-05 13:05:09Z\"\n");
}

TEST_CASE("a summary takes along what else there is, as JSON") {
    NubbetMathSummaryData sent;
    sent.StartDate = DateTime(2024, 3, 5, 14, 5, 9);
    sent.AppVersion = AppVersionJson{.version = "1.0.0"};
    sent.AddAdditionalData("level", 3);
    sent.AddAdditionalData("ratio", 0.5f);
    sent.AddAdditionalData("said", "\"a\\b\"");
    sent.AddAdditionalData("nothing", MixedValue());
    auto read = FromJson<NubbetMathSummaryData>(ToJson(sent));
    // The values keep the order in which they were added, and one that holds nothing becomes an
    // empty text, not null.
    CHECK(read->additionalData == R"({"level": 3,"ratio": 0.5,"said": "\"a\\b\"","nothing": ""})");
    CHECK(read->StartDate == sent.StartDate);
    CHECK(read->EndDate.IsSmallest());
    CHECK(read->AppVersion->version == "1.0.0");
    CHECK_FALSE(FromJson<NubbetMathSummaryData>("{}")->AppVersion);
}

TEST_CASE("an account of a kind that this app doesn't know goes back as it came") {
    auto account = FromJson<AccountSettings>(R"({"accountType": "Zoo", "gender": "", "job": "Clown"})").value();
    CHECK(account.UserAccountType == AccountSettings::UserAccountTypes::Default);
    CHECK(account.Gender == AccountSettings::GenderTypes::Male);
    CHECK(account.Job == AccountSettings::JobTypes::Sonstige);
    account.Job = AccountSettings::JobTypes::Lehrer;
    auto written = boost::json::parse(ToJson(account));
    // The unknown type survives because nothing has set it, although the enum reads Default. The
    // empty gender is written as its default, and a job set in code replaces the unknown word.
    CHECK(written.at("accountType") == "Zoo");
    CHECK(written.at("gender") == "Male");
    CHECK(written.at("job") == "Lehrer");
}

TEST_CASE("a played day tells what was played") {
    struct {
        const char* description;
        PlayedDate::TxType type;
        const char* game;
        int ofDay;
    } cases[] = {
        {"Ravolin;game7;2", PlayedDate::TxType::Ravolin, "game7", 2},
        {"TobixMathTest", PlayedDate::TxType::TobixMathTest, "", -1},
        {"Tuesday;x;y", PlayedDate::TxType::None, "x", -1},
        {"", PlayedDate::TxType::None, "", -1},
    };
    for (auto& each : cases) {
        CAPTURE(each.description);
        // The description is split at semicolons. An unknown first word gives None, but the game
        // behind it is still read; a third part that is no number gives -1, like a missing one.
        auto day =
            FromJson<PlayedDate>(R"({"playedDate": "soon", "description": ")" + std::string(each.description) + "\"}");
        CHECK(day->Type == each.type);
        CHECK(day->GameDescriptor == each.game);
        CHECK(day->GameOfDay == each.ofDay);
        CHECK(day->Date.IsSmallest());
    }
}

TEST_CASE("a request for an evaluation is told by names and kept as rows") {
    TobixMathEvaluationRequest request{.norm = TobixMathEvaluationRequest::NormPlatform::Computer, .grade = 2};
    request.test9Score = 1.5f;
    std::string json = ToJson(request);
    CHECK(json.starts_with(R"({"norm":1,"normPlatform":"Computer","land":0,"normLand":"Germany","grade":2,"half":0,)"));
    CHECK(FromJson<TobixMathEvaluationRequest>(json)->norm == TobixMathEvaluationRequest::NormPlatform::Computer);
    auto rows = request.ToList();
    // Names and values belong together by position alone, so a field must be added to both rows.
    REQUIRE(rows[0].size() == rows[1].size());
    CHECK(rows[1][0].Text() == "Computer");
    CHECK(rows[1].back().Text() == "1.5");
}

TEST_CASE("a report's address holds the name of the download and a check value") {
    TxrTobixResultPdf report(12, 7, "A", DateTime(2024, 3, 5), 3);
    report.language = PdfDefinition::en;
    CHECK(PdfTarnuk::GetPdfUrl(report) ==
          "/en/TobixM24F/A%20-%20TOBIX-Test%203%20-%202024-03-05.pdf?q=12&v=628f64617c265b2358208f8e8c96c9dd");
    CHECK(TxpTobixDResultPdf(1, 2, "B", {}, 1).Filename().ends_with(".zip"));
}
