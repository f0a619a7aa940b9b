/*
 * Holds what the address of a report is made from. `TobixReport` ties a template to a type, so
 * that whoever creates a report picks one of the aliases below and passes only the data of the
 * test.
 */
#pragma once
#include "engine/data/date_time.h"
#include <boost/describe.hpp>
#include <cstdint>

/// A report about one test of a child, which the browser downloads.
struct PdfDefinition {
    enum LanguageCode { de, en };
    // The names themselves become part of the address, so renaming one changes what is asked for.
    enum PdfTemplates { TobixM24, TobixM24F, TobixM24S, TobixD14, TobixD14F, TobixD14S };

    PdfTemplates Template = TobixM24;
    LanguageCode language = de;
    std::uint64_t testId = 0, childId = 0;
    std::string childName;
    DateTime testDate;
    int testCount = 0;  // "TOBIX-Test 3"

    std::string Data() const;
    std::string Filename() const;
};
// `EnumName` in `GetPdfUrl` relies on these lists; a new constant must be entered here too.
BOOST_DESCRIBE_ENUM(PdfDefinition::LanguageCode, de, en)
BOOST_DESCRIBE_ENUM(PdfDefinition::PdfTemplates, TobixM24, TobixM24F, TobixM24S, TobixD14, TobixD14F, TobixD14S)

template <PdfDefinition::PdfTemplates report> struct TobixReport : PdfDefinition {
    // Without this the report would keep the default of the base, `TobixM24`.
    TobixReport() { Template = report; }
    // Fills the base by position, so the order of the fields in `PdfDefinition` must stay the
    // same. The language is German here unless it is set afterwards.
    TobixReport(std::uint64_t testId, std::uint64_t childId, std::string childName, DateTime testDate, int testCount)
        : PdfDefinition{report, de, testId, childId, std::move(childName), testDate, testCount} {}
};
using TxrTobixResultPdf = TobixReport<PdfDefinition::TobixM24F>;  // math assessment
using TxsTobixResultPdf = TobixReport<PdfDefinition::TobixD14F>;  // reading assessment
using TxpTobixResultPdf = TobixReport<PdfDefinition::TobixM24>;   // the same for partners: packed files
using TxpTobixDResultPdf = TobixReport<PdfDefinition::TobixD14>;

namespace PdfTarnuk {
std::string GetPdfUrl(const PdfDefinition& report);
void OpenPdfInBrowser(const PdfDefinition& report);
}  // namespace PdfTarnuk
