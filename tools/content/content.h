/// What the parts of the content maker share.
///
///   files people wrote ──> items ──> what is new or changed ──> made files ──> an index for each bundle
///        (Source)          (Item)                               (Product)
#pragma once

#include <boost/json.hpp>

#include <filesystem>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;
namespace json = boost::json;

/// A file that people wrote, for example resourcestxr/txr/gfx/sea.svg.
struct Source {
    fs::path file;
    std::string path;    // below the source folder
    std::string bundle;  // "resourcestxr"
    std::string name;    // "txr/gfx/sea", as the app asks for it
    std::string ending;  // ".svg"
};

/// Something in a content file that a person has to mend. Line 0 means the file as a whole.
struct Fault : std::runtime_error {
    Fault(const fs::path& file, int line, const std::string& text);
};

/// What came of an item: paths below the made folder, and entries for the bundle's index.
struct Product {
    std::vector<std::string> files;
    json::array assets;
};

/// The smallest thing that is made again on its own.
struct Item {
    std::string key;     // where it is made, without ending: "resourcestxr/txr/gfx/sea"
    std::string digest;  // changes with everything that the made files depend on
    std::function<Product(const fs::path& madeFolder)> make;
};

/// What was asked for on the command line.
struct Options {
    fs::path source, made;
    int jobs = 1;
    double density = 1;  // pixels a unit
};

/// All files below the source folder, and what they know of each other.
class SourceTree {
public:
    explicit SourceTree(const fs::path& folder);

    const std::vector<Source>& Files() const { return files; }
    /// The file at a path below the source folder, or none.
    const Source* Find(std::string_view path) const;
    /// The file of the same name and place with another ending, or none.
    const Source* Beside(const Source& source, std::string_view ending) const;

private:
    std::vector<Source> files;  // by path
};

class Speakers;

/// What recipes may look at.
struct Content {
    const Options& options;
    const SourceTree& tree;
    const Speakers& speakers;
};

std::string ReadFile(const fs::path& file);
/// Makes missing folders; nobody ever sees half a file.
void WriteFile(const fs::path& file, std::string_view bytes);
std::string Digest(std::string_view bytes);

/// The text without comments and commas before a closing bracket, every line in its place.
/// Throws a Fault for what isn't JSON and for a name that stands twice in one object.
std::string PlainJson(const std::string& text, const fs::path& file);

/// Three digits behind the point; whole numbers have none.
json::value Number(double number);
json::array Numbers(std::initializer_list<double> numbers);
