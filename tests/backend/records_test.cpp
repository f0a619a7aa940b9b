#include "backend/evaluation_request.h"
#include "backend/result_report.h"
#include "backend/task_rows.h"
#include "engine/data/json.h"
#include <doctest/doctest.h>

TEST_CASE("task rows are quoted cells behind the child's id") {
    using RequestTarnuk::ToCSV;
    CHECK(ToCSV(7, {}) == "");
    CHECK(ToCSV(7, {{"platform", "accurate"}}) == "\"subuser_id\";\"platform\";\"accurate\"\n");
    DateTime date(2024, 3, 5, 13, 5, 9, DateTime::Zone::Utc);
    CHECK(ToCSV(7, {{"a"}, {MixedValue(), true, 12, "\"", date}}) ==
          "\"subuser_id\";\"a\"\n\"7\";\"\";\"True\";\"12\";\"\"\"\"\";\"2024-03-05 13:05:09Z\"\n");
}

TEST_CASE("a request for an evaluation is told by names and kept as rows") {
    TobixMathEvaluationRequest request{.norm = TobixMathEvaluationRequest::NormPlatform::Computer, .grade = 2};
    request.test9Score = 1.5f;
    std::string json = ToJson(request);
    CHECK(json.starts_with(R"({"norm":1,"normPlatform":"Computer","land":0,"normLand":"Germany","grade":2,"half":0,)"));
    CHECK(FromJson<TobixMathEvaluationRequest>(json)->norm == TobixMathEvaluationRequest::NormPlatform::Computer);
    auto rows = request.ToList();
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
