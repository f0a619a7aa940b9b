/*
 * Finds the source files, and reads, writes and checks content. The tree is filled and sorted
 * once, in its constructor, and only looked up afterwards, so pointers from Find and Beside hold
 * while the tree stays in place. PlainJson first takes out comments and stray commas without
 * moving a line, then feeds the result to a parser whose handler builds no values and only watches
 * names. What a person has to mend is thrown as a Fault.
 */
#include "content.h"

#include <boost/json/basic_parser_impl.hpp>
#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <set>

#include <unistd.h>

Fault::Fault(const fs::path& file, int line, const std::string& text)
    : std::runtime_error(line ? fmt::format("{}:{}: {}", file.string(), line, text)
                              : fmt::format("{}: {}", file.string(), text)) {}

SourceTree::SourceTree(const fs::path& folder) {
    for (auto entry = fs::recursive_directory_iterator(folder); entry != fs::recursive_directory_iterator(); ++entry) {
        const auto& file = entry->path();
        std::string fileName = file.filename().string();
        if (fileName.starts_with('.') || fileName.ends_with('~')) {
            // Without this the iterator would still go down into a skipped folder.
            entry.disable_recursion_pending();
            continue;
        }
        if (entry->is_directory()) continue;
        // The cut removes the folder's text and one slash, so the folder must be given without a
        // slash at its end.
        Source source{.file = file, .path = file.string().substr(folder.string().size() + 1)};
        size_t slash = source.path.find('/');
        if (slash == std::string::npos) continue;  // what lies at the top is for people and for the maker
        source.bundle = source.path.substr(0, slash);
        source.ending = file.extension().string();
        // From "resourcestxr/txr/gfx/sea.svg", 28 characters with the slash at 12 and an ending of
        // 4, this takes 11 characters from 13 on: "txr/gfx/sea".
        source.name = source.path.substr(slash + 1, source.path.size() - slash - 1 - source.ending.size());
        files.push_back(std::move(source));
    }
    // Find searches by halves and relies on this order.
    std::ranges::sort(files, {}, &Source::path);
}

const Source* SourceTree::Find(std::string_view path) const {
    auto found = std::ranges::lower_bound(files, path, {}, [](auto& file) { return std::string_view(file.path); });
    return found != files.end() && found->path == path ? &*found : nullptr;
}

const Source* SourceTree::Beside(const Source& source, std::string_view ending) const {
    return Find(fmt::format("{}/{}{}", source.bundle, source.name, ending));
}

std::string ReadFile(const fs::path& file) {
    std::FILE* stream = std::fopen(file.c_str(), "rb");
    if (!stream) throw Fault(file, 0, "can't be read");
    std::string bytes;
    std::error_code none;
    bytes.resize(fs::file_size(file, none));
    // Cuts the text to what was really read, should the file have become shorter meanwhile.
    bytes.resize(std::fread(bytes.data(), 1, bytes.size(), stream));
    std::fclose(stream);
    return bytes;
}

void WriteFile(const fs::path& file, std::string_view bytes) {
    static std::atomic<int> number = 0;
    fs::create_directories(file.parent_path());
    // The unfinished file lies in the same folder, so that the rename stays within one file system
    // and replaces the old file in one step. Process id and counter keep the names apart when
    // several processes or threads write at once.
    fs::path half = file.parent_path() / fmt::format(".{}.{}", getpid(), ++number);
    std::ofstream stream(half, std::ios::binary);
    stream.write(bytes.data(), std::streamsize(bytes.size()));
    stream.close();
    // Checked after closing, because the last bytes may fail only when they are flushed.
    if (!stream) {
        fs::remove(half);
        throw Fault(file, 0, "can't be written");
    }
    fs::rename(half, file);
}

std::string Digest(std::string_view bytes) { return fmt::format("{:016x}", std::hash<std::string_view>()(bytes)); }

json::value Number(double number) {
    // 1.23456 becomes 1.235, and 2.0004 becomes the integer 2.
    double rounded = std::round(number * 1000) / 1000;
    if (rounded == std::trunc(rounded)) return int64_t(rounded);
    return rounded;
}

json::array Numbers(std::initializer_list<double> numbers) {
    json::array array;
    for (double number : numbers) array.push_back(Number(number));
    return array;
}

namespace {

std::string WithoutComments(const std::string& text) {
    std::string plain;
    plain.reserve(text.size());
    size_t comma = std::string::npos;  // a comma after which nothing has come yet
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '"') {
            size_t begin = i++;
            while (i < text.size() && text[i] != '"' && text[i] != '\n') i += text[i] == '\\' ? 2 : 1;
            // A string that is never closed can carry i past the end of the text.
            i = std::min(i, text.size() - 1);
            plain.append(text, begin, i - begin + 1);
            comma = std::string::npos;
        } else if (c == '/' && text.substr(i, 2) == "//") {
            // Stops one short of the line break, which the next round copies, so that later lines
            // keep their numbers.
            i = std::min(text.find('\n', i), text.size()) - 1;
            plain.resize(plain.find_last_not_of(" \t") + 1);
        } else if (c == '/' && text.substr(i, 2) == "/*") {
            size_t end = std::min(text.find("*/", i), text.size() - 2) + 2;
            // Only the line breaks of the comment are kept, for the same reason.
            plain.append(std::count(text.begin() + i, text.begin() + end, '\n'), '\n');
            i = end - 1;
        } else {
            // The comma is overwritten and not erased: "[1, 2,]" becomes "[1, 2 ]". Blanks and
            // comments in between don't clear the mark, so the bracket may stand lines below.
            if ((c == ']' || c == '}') && comma != std::string::npos) plain[comma] = ' ';
            if (c == ',') comma = plain.size();
            else if (!std::isspace((unsigned char)c)) comma = std::string::npos;
            plain += c;
        }
    }
    return plain;
}

/// Remembers the names of the objects that are open, to find one that stands twice.
struct NamesOnce {
    static constexpr size_t max_object_size = -1, max_array_size = -1, max_key_size = -1, max_string_size = -1;
    using Error = boost::system::error_code;
    // One set for each open object, the innermost last, so that an inner object may use a name of
    // the outer one again.
    std::vector<std::set<std::string, std::less<>>> open;
    std::string key, twice;

    bool on_object_begin(Error&) { return open.emplace_back(), true; }
    bool on_object_end(size_t, Error&) { return open.pop_back(), true; }
    // A key can arrive in parts; on_key brings the last of them and completes it.
    bool on_key_part(json::string_view part, size_t, Error&) { return key.append(part.data(), part.size()), true; }
    bool on_key(json::string_view part, size_t, Error&) {
        key.append(part.data(), part.size());
        // Keeps the first repeated name and lets the parser go on; PlainJson looks at it after
        // each line.
        if (!open.back().insert(key).second && twice.empty()) twice = key;
        return key.clear(), true;
    }
    bool on_document_begin(Error&) { return true; }
    bool on_document_end(Error&) { return true; }
    bool on_array_begin(Error&) { return true; }
    bool on_array_end(size_t, Error&) { return true; }
    bool on_string_part(json::string_view, size_t, Error&) { return true; }
    bool on_string(json::string_view, size_t, Error&) { return true; }
    bool on_number_part(json::string_view, Error&) { return true; }
    bool on_int64(int64_t, json::string_view, Error&) { return true; }
    bool on_uint64(uint64_t, json::string_view, Error&) { return true; }
    bool on_double(double, json::string_view, Error&) { return true; }
    bool on_bool(bool, Error&) { return true; }
    bool on_null(Error&) { return true; }
    bool on_comment_part(json::string_view, Error&) { return true; }
    bool on_comment(json::string_view, Error&) { return true; }
};

}  // namespace

std::string PlainJson(const std::string& text, const fs::path& file) {
    std::string plain = WithoutComments(text);
    json::basic_parser<NamesOnce> parser{json::parse_options()};
    boost::system::error_code error;
    int line = 1;
    for (size_t begin = 0; begin < plain.size(); ++line) {  // line by line, so that a fault has one
        size_t end = std::min(plain.find('\n', begin), plain.size() - 1) + 1;
        // The argument true says that more may follow, so an object can run over many lines. Once
        // the document is complete nothing more is fed, and the check below stops at whatever
        // isn't blank.
        size_t used = parser.done() ? 0 : parser.write_some(true, plain.data() + begin, end - begin, error);
        if (error) throw Fault(file, line, "not valid here: " + error.message());
        if (!parser.handler().twice.empty())
            throw Fault(file, line, fmt::format("\"{}\" stands twice in one object", parser.handler().twice));
        if (plain.find_first_not_of(" \t\r\n", begin + used) < end)
            throw Fault(file, line, "not valid here: the text should have ended");
        begin = end;
    }
    if (!parser.done()) throw Fault(file, line - 1, "ends too early: a bracket is still open");
    return plain;
}
