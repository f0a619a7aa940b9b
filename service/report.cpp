#include "report.h"
#include "digest.h"
#include "latin_letters.h"
#include "measured.h"
#include "signing.h"
#include <algorithm>
#include <fmt/core.h>
#include <span>
#include <sstream>

namespace {

struct Label {
    const char* member;
    const char* german;
    const char* english;
};
constexpr Label mathTests[] = {
    {"rz", "Schnell reagieren", "Reacting quickly"},
    {"za", "Punkte zählen", "Counting dots"},
    {"mv", "Zahlen und Mengen vergleichen", "Comparing numbers and quantities"},
    {"zv", "Gehörte Zahlen schreiben *", "Typing numbers that are heard *"},
    {"re", "Rechnen *", "Calculating *"},
    {"zt", "Zahlensteine zusammenzählen", "Adding number stones"},
    {"zs", "Zahlen am Zahlenstrahl (auf 5 genau)", "Numbers on a line (within 5)"},
    {"ms", "Punktmuster merken", "Remembering patterns of dots"},
    {"fz", "Zahlenreihen ergänzen *", "Completing rows of numbers *"},
};
constexpr Label mathBars[] = {
    {"score", "Gesamtergebnis", "Overall result"},
    {"basalNumber", "Mengen und Zahlen", "Quantities and numbers"},
    {"complexNumber", "Umgang mit Zahlen", "Working with numbers"},
    {"calculation", "Rechnen", "Calculation"},
    {"workingMemory", "Arbeitsgedächtnis", "Working memory"},
};
constexpr Label readingBars[] = {
    {"lesen", "Lesen", "Reading"},
    {"schreiben", "Schreiben", "Writing"},
    {"vorlaeufer", "Laute hören", "Hearing sounds"},
};

constexpr const char *ink = "0.14 0.23 0.25", *grey = "0.45 0.45 0.45";

/// One page, 595 by 842 points, y upwards. Each browser has letters of its own, so every line has room for wide ones.
class Pdf {
public:
    const char* colour = ink;  // of the letters

    void Write(double x, double y, int size, std::string_view text, bool bold = false) {
        std::string escaped;
        for (char character : InLatinLetters(text)) {
            if (character == '(' || character == ')' || character == '\\') escaped += '\\';
            escaped += character;
        }
        page += fmt::format("BT {} rg /{} {} Tf {} {} Td ({}) Tj ET\n", colour, bold ? "Bold" : "Plain", size, x, y,
                            escaped);
    }
    void Fill(double x, double y, double width, double height, const char* colour) {
        page += fmt::format("{} rg {} {} {} {} re f\n", colour, x, y, width, height);
    }

    std::string File() const {
        std::string file = "%PDF-1.4\n", places;
        int count = 0;
        auto add = [&](const std::string& object) {
            places += fmt::format("{:010} 00000 n \n", file.size());
            file += fmt::format("{} 0 obj\n{}\nendobj\n", ++count, object);
        };
        add("<< /Type /Catalog /Pages 2 0 R >>");
        add("<< /Type /Pages /Kids [3 0 R] /Count 1 >>");
        add("<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /Plain 5 0 R "
            "/Bold 6 0 R >> >> >>");
        add(fmt::format("<< /Length {} >>\nstream\n{}endstream", page.size(), page));
        add("<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>");
        add("<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>");
        std::size_t table = file.size();
        return file +
               fmt::format(
                   "xref\n0 {0}\n0000000000 65535 f \n{1}trailer\n<< /Size {0} /Root 1 0 R >>\nstartxref\n{2}\n%%EOF\n",
                   count + 1, places, table);
    }

private:
    std::string page;
};

/// A report from its top down, in one of its two languages.
class Report {
public:
    explicit Report(bool german) : german(german) {}

    void Head(bool math, const std::string& name, const std::string& child, const std::string& day,
              std::int64_t grade) {
        page.Fill(0, 762, 595, 80, math ? "0.95 0.85 0.72" : "0.77 0.88 0.90");
        page.Write(left, 800, 24, Said("Probeauswertung", "Trial evaluation"), true);
        page.Write(left, 778, 12, math ? Said("Mathe-Test", "Maths test") : Said("Deutsch-Test", "German test"));
        page.Fill(left - 12, 668, 499, 76, "0.99 0.96 0.86");
        y = 726;
        Lines(12, true,
              Said("Dies ist keine Diagnose.\n"
                   "Die Vergleichswerte sind ausgedacht; Ihr Kind wurde mit keinem\n"
                   "anderen Kind verglichen. Wenn Sie sich Sorgen machen, sprechen\n"
                   "Sie mit der Lehrkraft oder der schulpsychologischen Beratung.",
                   "This is not a diagnosis.\n"
                   "The comparison values are made up; your child was not compared\n"
                   "with any other child. If you are worried, talk to the teacher or\n"
                   "a school psychologist."));
        y = 638;
        constexpr int longName = 50;  // letters that fit at full size
        int letters = static_cast<int>(InLatinLetters(name).size());
        Lines(14 * longName / std::max(letters, longName), true, letters ? name : Said("Kind ", "Child ") + child);
        std::string date = german ? fmt::format("{}.{}.{}", day.substr(8, 2), day.substr(5, 2), day.substr(0, 4)) : day;
        Lines(11, false, fmt::format("{} ({} {})", date, Said("Klasse", "class"), grade));
    }

    void WhatWasMeasured(const json::object& tables) {
        Heading(Said("Was gemessen wurde", "What was measured"));
        Columns("", Said("richtig", "right"), Said("mittlere Zeit", "median time"));
        bool voiceWasForeign = false;
        for (auto& test : mathTests) {
            Measured measured = Measure(tables.at(test.member).as_string());
            voiceWasForeign |= measured.language == "fi" || measured.language == "ua";
            std::string time = measured.medianSeconds ? fmt::format("{:.2f} s", *measured.medianSeconds) : "-";
            if (german) std::ranges::replace(time, '.', ',');
            Columns(Said(test.german, test.english),
                    fmt::format("{} {} {}", measured.right, Said("von", "of"), measured.items), time);
        }
        Lines(9, false,
              Said("Die Zeit ist begrenzt, und manche Aufgaben sind mit Absicht zu schwer. * ab der ersten Taste",
                   "Time is limited, and some tasks are too hard on purpose. * from the first key"));
        if (voiceWasForeign)
            Lines(11, true,
                  Said("Die Stimme, die alles erklärt und die Zahlen nennt, sprach Englisch.",
                       "The voice that explains everything and says the numbers spoke English."));
    }

    void MadeUpValues(const json::object& summary, std::span<const Label> bars) {
        page.colour = grey;
        Heading(Said("Ausgedachte Probewerte", "Made-up trial values"));
        for (auto& bar : bars) {
            double rank = summary.at(bar.member).to_number<double>();
            page.Write(left, y, 11, Said(bar.german, bar.english));
            page.Fill(230, y - 2, 250, 11, "0.94 0.94 0.94");
            page.Fill(230, y - 2, 2.5 * rank, 11, "0.72 0.72 0.72");
            page.Write(492, y, 11, std::to_string(static_cast<int>(rank)));
            y -= 22;
        }
        Lines(9, false,
              Said("Diese Werte sagen nichts über eine Lernschwäche.",
                   "These values say nothing about a learning difficulty."));
    }

    std::string File() const { return page.File(); }

private:
    static constexpr double left = 60;

    std::string Said(const char* inGerman, const char* inEnglish) const { return german ? inGerman : inEnglish; }
    void Lines(int size, bool bold, const std::string& text) {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line); y -= size + 4) page.Write(left, y, size, line, bold);
    }
    void Heading(const std::string& text) {
        y -= 24;
        Lines(14, true, text);
        y -= 6;
    }
    void Columns(const std::string& first, const std::string& second, const std::string& third) {
        page.Write(left, y, 11, first);
        page.Write(330, y, 11, second);
        page.Write(440, y, 11, third);
        page.Fill(left, y - 7, 475, 0.5, "0.85 0.85 0.85");
        y -= 21;
    }

    Pdf page;
    double y = 0;
    bool german;
};

/// The app names the file after the day of its device; the summary has its times in UTC.
std::string DayIn(const std::string& file) {
    constexpr std::size_t length = 10;
    std::string name = file.substr(0, file.rfind('.')), day = name.substr(name.size() - std::min(length, name.size()));
    if (!ReadDate(day, "%Y-%m-%d")) throw WrongCall(404, "the report's name doesn't end with a day");
    return day;
}

}  // namespace

Answer ShowReport(Call& call) {
    const std::string& form = call.places[1];
    bool math = form.starts_with("TobixM24"), german = call.places[0] != "en";
    if (!math && !form.starts_with("TobixD14")) throw WrongCall(404, "there is no such report");
    Store::Transaction transaction(call.store);
    auto found = call.store.Row(R"(SELECT summary, child, name, summary.id, summary.data
        FROM summary JOIN child ON child.id = child WHERE summary.id = ? AND kind = ?)",
                                call.Query("q"), math ? "tobixmath" : "tobixdeu");
    if (found.empty() || call.Query("v") != Md5(found[3] + "-" + found[1]))
        throw WrongCall(404, "there is no such result");
    json::object summary = json::parse(found[0]).as_object();

    Report report(german);
    report.Head(math, found[2], found[1], DayIn(call.places[2]), summary.at("grade").to_number<std::int64_t>());
    boost::system::error_code noRecord;
    if (json::value tables = json::parse(found[4], noRecord); math && tables.is_object())
        report.WhatWasMeasured(tables.get_object());
    report.MadeUpValues(summary, math ? std::span<const Label>(mathBars) : std::span<const Label>(readingBars));
    return {200, report.File(), "application/pdf"};
}
