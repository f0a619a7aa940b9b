/*
 * Brings the output folder up to date with the sources. Each source file goes through the recipe
 * for its ending, which gives items with a key, a digest and a function that does the work. The
 * ledger of the last run tells which items are unchanged; the others are made in parallel and
 * entered into it. Afterwards leftovers are deleted, the indexes written and the names in scenes
 * checked. The workers share the report and the ledger under one mutex, and a file lock keeps a
 * second process out for the whole run.
 */
#include "maker.h"

#include "names.h"
#include "recipes.h"
#include "speech.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <map>
#include <set>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace {

constexpr struct {
    std::string_view ending;
    Items (*recipe)(const Source&, const Content&);
} recipes[] = {
    {".svg", Picture},       {".character", Character}, {".voice", Voice},   {".voices", Voices},
    {".sound", Sound},       {".ogg", Recording},       {".txt", TextAsset}, {".csv", TextAsset},
    {".template", Template}, {".scene", Scene},         {".font", Font},
};

// The order of the tests matters. Files of the bundle "texts" give nothing here, since TextTable
// reads them all together, and a .clip is read by the characters that name it. The recipes come
// before the rule for "files", so an .svg in there is still drawn, while an ending without a
// recipe is copied there and is a fault in other bundles.
Items ItemsOf(const Source& source, const Content& content) {
    if (source.bundle == "texts" || source.ending == ".md" || source.ending == ".clip") return {};
    for (auto& [ending, recipe] : recipes)
        if (source.ending == ending) return recipe(source, content);
    if (source.bundle == "files") return AsItIs(source, content);
    throw Fault(source.file, 0, fmt::format("nothing is made of {} files", source.ending));
}

/// Runs `work(0)` to `work(count - 1)`, `jobs` at a time.
void InParallel(size_t count, int jobs, const std::function<void(size_t)>& work) {
    // The counter is declared before the workers, so it is destroyed after them. The destructor of
    // std::jthread joins, which means this function returns only when all work is done. `work`
    // must not throw, because an exception that leaves a thread ends the program; the callers wrap
    // theirs in `guarded`.
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    for (int i = 0; i < std::min<int>(jobs, int(count)); ++i)
        workers.emplace_back([&] {
            // Each index is handed out once. With 3 things and 2 workers, 0, 1 and 2 are worked
            // on, and the numbers 3 and 4 end the two loops.
            for (size_t at; (at = next++) < count;) work(at);
        });
}

/// What lies in the made folder and what it was made of; kept there as a file between two runs.
class Ledger {
public:
    // The digest stands for everything that the item was made from; the product names the files
    // and assets that came of it.
    struct Entry {
        std::string digest;
        Product product;
    };

    // No ledger, or one that isn't a JSON object, counts as empty, so each item is made again. An
    // object whose entries lack a field throws instead and ends the run.
    explicit Ledger(const fs::path& madeFolder) : file(madeFolder / "made.json") {
        if (!fs::exists(file)) return;
        boost::system::error_code error;
        auto value = json::parse(ReadFile(file), error);
        if (error || !value.is_object()) return;  // all is made again
        for (auto& [key, fields] : value.get_object()) {
            Entry& entry = entries[key];
            entry.digest = fields.at("digest").as_string();
            for (auto& path : fields.at("files").as_array()) entry.product.files.emplace_back(path.as_string());
            entry.product.assets = fields.at("assets").as_array();
        }
    }

    // Reads all entries, so call it with the mutex held or when no worker runs any more.
    void Save() const {
        json::object all;
        for (auto& [key, entry] : entries)
            all[key] = {{"digest", entry.digest},
                        {"files", json::value_from(entry.product.files)},
                        {"assets", entry.product.assets}};
        WriteFile(file, json::serialize(all));
    }

    std::map<std::string, Entry> entries;

private:
    fs::path file;
};

/// Only one maker works in a folder; the next one waits, and finds everything done.
class Lock {
public:
    // O_CLOEXEC keeps the descriptor out of programs started from here; otherwise one that lives
    // on could hold the lock after this process is gone. flock blocks until the other maker lets
    // go.
    explicit Lock(const fs::path& folder) : file(open((folder / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0666)) {
        flock(file, LOCK_EX);
    }
    ~Lock() { close(file); }

private:
    int file;
};

std::set<std::string> FilesIn(const fs::path& folder) {
    std::set<std::string> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (!entry.is_directory()) files.insert(entry.path().string().substr(folder.string().size() + 1));
    return files;
}

// Takes the folders above the file along as far as they have become empty: fs::remove refuses a
// folder with something in it, which ends the loop. A file that is already gone is no error.
void RemoveFile(const fs::path& folder, const std::string& path) {
    std::error_code none;
    fs::remove(folder / path, none);
    for (auto parent = (folder / path).parent_path(); parent != folder && fs::remove(parent, none);)
        parent = parent.parent_path();
}

void WriteIndexes(const fs::path& folder, const Ledger& ledger, const std::set<std::string>& bundles) {
    std::map<std::string, json::object> indexes;
    // Every bundle gets its two empty lists first, so one without any asset has a valid index,
    // too.
    for (auto& bundle : bundles) indexes[bundle] = {{"scenes", json::object()}, {"assets", json::array()}};
    for (auto& [key, entry] : ledger.entries)
        for (auto& asset : entry.product.assets) {
            // The key starts with the bundle: "a/b/c.png" goes into the index of "a". Scenes are
            // listed under the last part of their name alone, so a scene "b/intro" is found as
            // "intro".
            auto& index = indexes[key.substr(0, key.find('/'))];
            if (asset.at("type") == "scene")
                index["scenes"].as_object()[fs::path(asset.at("name").as_string().c_str()).filename().string()] =
                    asset.at("file");
            else index["assets"].as_array().push_back(asset);
        }
    for (auto& [bundle, index] : indexes) {
        fs::path file = folder / bundle / "index.json";
        std::string text = fmt::format("{{\"scenes\": {},\n\"assets\": [", json::serialize(index["scenes"]));
        for (const char* comma = "\n"; auto& asset : index["assets"].as_array()) {  // one a line, for people who look
            text += comma + json::serialize(asset);
            comma = ",\n";
        }
        text += "\n]}\n";
        // An index with the same text isn't written again, so its time stamp changes only with its
        // content.
        if (!fs::exists(file) || ReadFile(file) != text) WriteFile(file, text);
    }
}

}  // namespace

Report MakeContent(const Options& options, const std::function<void(size_t, size_t)>& progress) {
    Report report;
    std::mutex mutex;
    // Turns whatever `work` throws into a line of the report, so that one bad file doesn't stop
    // the others. `note` takes the mutex, which `work` may have held when it threw; unwinding has
    // released it before the handler runs, so this can't lock up.
    auto guarded = [&](const fs::path& file, auto work) {
        auto note = [&](const Fault& fault) {
            std::lock_guard lock(mutex);
            report.faults.push_back(fault.what());
        };
        try {
            work();
        } catch (const Fault& fault) {
            note(fault);
        } catch (const std::exception& error) {  // a library knows no file
            note(Fault(file, 0, error.what()));
        }
    };

    // The folder must exist before the lock, whose file lies inside it. The ledger is read only
    // once the lock is held, or it could miss what another maker was just adding.
    fs::create_directories(options.made);
    Lock lock(options.made);
    SourceTree tree(options.source);
    Speakers speakers(options.source / "voices.json");
    Content content{options, tree, speakers};
    // One slot for each file and a last one for the text table. Each worker writes only its own
    // slot and so needs no lock. `wanted` and `work` later point at the items in here, so these
    // vectors must not change after that.
    std::vector<Items> itemsOf(tree.Files().size() + 1);
    InParallel(tree.Files().size(), options.jobs, [&](size_t i) {
        const Source& source = tree.Files()[i];
        guarded(source.file, [&] { itemsOf[i] = ItemsOf(source, content); });
    });
    guarded(options.source / "texts", [&] { itemsOf.back() = TextTable(tree); });

    Ledger ledger(options.made);
    std::set<std::string> present = FilesIn(options.made), bundles{"texts"};
    std::map<std::string, const Item*> wanted;
    std::vector<const Item*> work;
    for (auto& source : tree.Files())
        if (source.bundle != "files") bundles.insert(source.bundle);
    for (auto& items : itemsOf)
        for (auto& item : items) {
            // The first item with a key is the one that counts; a second one is reported and not
            // made, since both would write the same ledger entry.
            if (!wanted.emplace(item.key, &item).second) {
                report.faults.push_back(fmt::format("{} is made of two files", item.key));
                continue;
            }
            // An item is kept only if its digest is the same and all its files still lie in the
            // folder, so deleting a made file by hand is enough to have it made again.
            auto old = ledger.entries.find(item.key);
            if (old != ledger.entries.end() && old->second.digest == item.digest &&
                std::ranges::all_of(old->second.product.files, [&](auto& file) { return present.contains(file); }))
                ++report.kept;
            else work.push_back(&item);
        }

    auto saved = std::chrono::steady_clock::now();
    InParallel(work.size(), options.jobs, [&](size_t i) {
        guarded(options.source / work[i]->key, [&] {
            // The slow part runs without the mutex; only the entry in the ledger and the counters
            // need it.
            Product product = work[i]->make(options.made);
            std::lock_guard lock(mutex);
            ledger.entries[work[i]->key] = {work[i]->digest, std::move(product)};
            ++report.made;
            auto now = std::chrono::steady_clock::now();
            // Saves and tells progress at most once a second. A run that takes less than a second
            // therefore reports no progress, and the last items are saved at the end of
            // MakeContent.
            if (now - saved < std::chrono::seconds(1)) return;
            saved = now;
            ledger.Save();  // who is stopped now goes on from here
            progress(report.made, work.size());
        });
    });

    // Something that can't be read now may only be mistyped: what was made of it stays until that is mended.
    if (report.faults.empty())
        report.removed = int(std::erase_if(ledger.entries, [&](auto& entry) { return !wanted.contains(entry.first); }));
    // Whatever isn't listed here is deleted below, so a new file that the maker keeps for itself
    // in the folder has to be added. Entries that stay in the ledger because of a fault protect
    // their files as well.
    std::set<std::string> listed{"made.json", ".lock"};
    for (auto& bundle : bundles) listed.insert(bundle + "/index.json");
    for (auto& [key, entry] : ledger.entries) listed.insert(entry.product.files.begin(), entry.product.files.end());
    // Files without a made.json beside them may belong to somebody else, for example after a
    // mistyped folder, so this run deletes none of them.
    if (!present.contains("made.json") && !present.empty()) present.clear();
    for (auto& file : present)
        if (!listed.contains(file)) RemoveFile(options.made, file);
    WriteIndexes(options.made, ledger, bundles);
    if (report.made || report.removed) ledger.Save();
    // The workers report in a different order each time; sorted, the same faults give the same
    // output.
    std::ranges::sort(report.faults);

    std::vector<Product> products;
    // Takes the products of the whole ledger, not only the new ones: an unchanged scene may name
    // something that has just been removed.
    for (auto& [key, entry] : ledger.entries) products.push_back(entry.product);
    report.missing = MissingNames(options.made, options.source, products);
    return report;
}
