/*
 * Builds the address of a test's report from its definition and opens it in the browser. The file
 * name is the last part of the path, the ids follow as the query.
 */
#include "backend/results/result_report.h"
#include "app/settings/build_settings.h"
#include "engine/app.h"
#include "engine/data/digest.h"
#include "engine/net/url.h"
#include <fmt/format.h>

std::string PdfDefinition::Data() const {
    // Test 12 of child 7 gives `q=12`, and as `v` the digest of "12-7".
    return fmt::format("q={}&v={}", testId, Md5Hex(fmt::format("{}-{}", testId, childId)));
}

std::string PdfDefinition::Filename() const {
    // These two templates come as packed files.
    bool isPacked = Template == TobixM24 || Template == TobixD14;
    return fmt::format("{} - TOBIX-Test {} - {}.{}", childName, testCount, testDate.Text(DatePattern::Date),
                       isPacked ? "zip" : "pdf");
}

std::string PdfTarnuk::GetPdfUrl(const PdfDefinition& report) {
    auto* build = VelmorSettings::instance();
    return fmt::format("{}/{}/{}/{}?{}", build ? build->pdfServiceAddress : "", EnumName(report.language),
                       EnumName(report.Template), UrlEscapeSpaces(report.Filename()), report.Data());
}

void PdfTarnuk::OpenPdfInBrowser(const PdfDefinition& report) { App::OpenAddress(GetPdfUrl(report)); }
