#include "report.h"
#include "digest.h"
#include "signing.h"
#include <fmt/core.h>
#include <span>

namespace {

struct Bar {
    const char* member;
    const char* german;
    const char* english;
};
constexpr Bar mathBars[] = {
    {"score", "Gesamtergebnis", "Overall result"},
    {"basalNumber", "Mengen und Zahlen", "Quantities and numbers"},
    {"complexNumber", "Umgang mit Zahlen", "Working with numbers"},
    {"calculation", "Rechnen", "Calculation"},
    {"workingMemory", "Arbeitsgedächtnis", "Working memory"},
};
constexpr Bar readingBars[] = {
    {"lesen", "Lesen", "Reading"},
    {"schreiben", "Schreiben", "Writing"},
    {"vorlaeufer", "Laute hören", "Hearing sounds"},
};

/// The page's letters are those of Western Europe, a byte each. Empty when the text needs others.
std::string Latin(std::string_view text) {
    std::string latin;
    for (std::size_t i = 0; i < text.size(); i++) {
        unsigned char byte = text[i];
        if (byte < 0x80) latin += static_cast<char>(byte);
        else if ((byte == 0xC2 || byte == 0xC3) && i + 1 < text.size())
            latin += static_cast<char>((byte << 6 | (text[++i] & 0x3F)) & 0xFF);
        else return "";
    }
    return latin;
}

/// One page, 595 by 842 points, y upwards.
class Pdf {
public:
    void Write(double x, double y, int size, std::string_view text, bool bold = false) {
        std::string escaped;
        for (char character : Latin(text)) {
            if (character == '(' || character == ')' || character == '\\') escaped += '\\';
            escaped += character;
        }
        page += fmt::format("BT 0.14 0.23 0.25 rg /{} {} Tf {} {} Td ({}) Tj ET\n", bold ? "Bold" : "Plain", size, x, y,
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

}  // namespace

Answer ShowReport(Call& call) {
    const std::string& form = call.places[1];
    bool math = form.starts_with("TobixM24"), german = call.places[0] != "en";
    if (!math && !form.starts_with("TobixD14")) throw WrongCall(404, "there is no such report");
    Store::Transaction transaction(call.store);
    auto found = call.store.Row(R"(SELECT summary, child, name, summary.id FROM summary JOIN child ON child.id = child
        WHERE summary.id = ? AND kind = ?)",
                                call.Query("q"), math ? "tobixmath" : "tobixdeu");
    if (found.empty() || call.Query("v") != Md5(found[3] + "-" + found[1]))
        throw WrongCall(404, "there is no such result");
    json::object summary = json::parse(found[0]).as_object();
    std::string date(summary.at("startDate").as_string());

    Pdf page;
    page.Fill(0, 762, 595, 80, math ? "0.95 0.85 0.72" : "0.77 0.88 0.90");
    page.Write(60, 792, 24,
               math ? (german ? "Rechentest" : "Math assessment") : (german ? "Lesetest" : "Reading assessment"), true);
    std::string name = Latin(found[2]).empty() ? (german ? "Kind " : "Child ") + found[1] : found[2];
    page.Write(60, 720, 14, name, true);
    page.Write(60, 700, 11,
               german ? fmt::format("{}.{}.{}", date.substr(8, 2), date.substr(5, 2), date.substr(0, 4))
                      : date.substr(0, 10));
    page.Write(60, 664, 11,
               german ? "Von 100 Kindern der gleichen Klasse haben so viele höchstens genauso gut abgeschnitten:"
                      : "Of 100 children of the same grade, so many did no better:");
    double y = 620;
    for (auto& bar : math ? std::span<const Bar>(mathBars) : std::span<const Bar>(readingBars)) {
        double rank = summary.at(bar.member).to_number<double>();
        page.Write(60, y, 12, german ? bar.german : bar.english);
        page.Fill(230, y - 4, 250, 16, "0.93 0.91 0.86");
        page.Fill(230, y - 4, 2.5 * rank, 16,
                  rank > 25   ? "0.36 0.78 0.35"
                  : rank > 10 ? "0.96 0.72 0"
                              : "0.22 0.36 0.61");
        page.Write(492, y, 12, std::to_string(static_cast<int>(rank)), true);
        y -= 34;
    }
    page.Write(60, y - 20, 11,
               german ? "Die Vergleichswerte sind ausgedacht. Das Ergebnis sagt nichts über eine Lernschwäche."
                      : "The values compared with are made up. The result says nothing about a learning difficulty.");
    return {200, page.File(), "application/pdf"};
}
