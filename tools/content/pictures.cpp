/// Recipes for pictures and for characters that are built of parts.
#include "drawing.h"
#include "recipes.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace {

// These texts go into the digests. Change the number when the code here draws or writes something
// differently, or items whose sources are unchanged keep their old files.
constexpr std::string_view pictureRules = "picture 2", characterRules = "character 1";

/// The line on which a text stands for the first time, to lead people to a fault.
int LineOf(const std::string& text, const std::string& wanted) {
    // Counts the line breaks before the place: after 4 of them the line is 5. A text that isn't
    // found gives 0.
    size_t at = text.find(wanted);
    return at == std::string::npos ? 0 : int(std::count(text.begin(), text.begin() + at, '\n')) + 1;
}

/// What a .character file says, checked: all that it names exists, and times go forwards.
class CharacterPlan {
public:
    // A part hangs on the part named in `parent`; an empty parent means that it hangs on none.
    struct Part {
        std::string name, parent;
        std::array<double, 2> pivot;
        std::vector<std::string> shows;  // groups that are drawn in the same place, one at a time
    };
    std::vector<Part> parts;
    // The groups that the parts show, all in one list. Each is drawn with this list as the others,
    // so that an arm inside the body's group doesn't appear in the body's picture, too.
    std::vector<std::string> groups;
    json::object clips;

    // The order counts. All parts are read before parents are looked up, so a child may stand
    // before its parent. Clips written as a name are replaced next, then those written as a list,
    // which may thus name clips of the first kind. Only when every clip is an object are they
    // checked, because CheckClip needs its moves and the full set of names.
    CharacterPlan(const Source& source, const std::string& text, const SourceTree& tree)
        : file(source.file), folder(fs::path(source.path).parent_path().string()), text(text), tree(tree) {
        auto all = json::parse(text).as_object();
        for (auto& value : all["parts"].as_array()) parts.push_back(ReadPart(value.as_object()));
        for (auto& part : parts) {
            if (!part.parent.empty() && !Find(part.parent)) Complain(part.parent, "is no part");
            if (std::ranges::count(parts, part.name, &Part::name) > 1) Complain(part.name, "is there twice");
        }
        if (all.contains("clips")) clips = all["clips"].as_object();
        for (auto& [name, clip] : clips)
            if (clip.is_string()) clip = Like(clip.as_string().c_str());
        for (auto& [name, clip] : clips)
            if (clip.is_array()) clip = Together(name, clip.as_array());
        for (auto& [name, clip] : clips) CheckClip(name, clip.as_object());
    }

private:
    // Looks for the name with its quotes, so that "arm" doesn't lead to the line of "forearm". It
    // never returns, and the callers rely on that when they go on to use what they have just
    // tested.
    [[noreturn]] void Complain(const std::string& name, const std::string& what) const {
        std::string quoted = fmt::format("\"{}\"", name);
        throw Fault(file, LineOf(text, quoted), quoted + " " + what);
    }

    // The pointer leads into `parts` and is good only while no part is added.
    const Part* Find(std::string_view name) const {
        auto part = std::ranges::find(parts, name, &Part::name);
        return part == parts.end() ? nullptr : &*part;
    }

    Part ReadPart(const json::object& value) {
        if (!value.contains("name")) throw Fault(file, 0, "a part has no name");
        Part part{.name = value.at("name").as_string().c_str()};
        if (auto* parent = value.if_contains("parent")) part.parent = parent->as_string();
        // The pivot has to be given, as there is no default for it. to_number takes whole numbers
        // as well, so [0, 12] is as good as [0.0, 12.5].
        auto* pivot = value.if_contains("pivot");
        if (!pivot || !pivot->is_array() || pivot->as_array().size() != 2) Complain(part.name, "has no pivot [x, y]");
        part.pivot = {pivot->at(0).to_number<double>(), pivot->at(1).to_number<double>()};
        // Without "shows" the part shows the one group that has its own name.
        if (auto* shows = value.if_contains("shows"))
            for (auto& group : shows->as_array()) part.shows.emplace_back(group.as_string());
        else part.shows = {part.name};
        groups.insert(groups.end(), part.shows.begin(), part.shows.end());
        return part;
    }

    /// The moves of a clip for another one that shares them under a name of its own: one from here, or from a file for
    /// all characters of the folder, where "*" means every part that hangs on another.
    json::value Like(const std::string& name) const {
        // Only a clip that is already an object is taken from here. "walk": "walk" is still a
        // string at this point, so it falls through to the file walk.clip in the character's
        // folder.
        if (auto* own = clips.if_contains(name); own && own->is_object()) return *own;
        auto* shared = tree.Find(fmt::format("{}/{}.clip", folder, name));
        if (!shared) Complain(name, "is neither a clip with moves of its own nor a .clip file beside this one");
        auto clip = json::parse(PlainJson(ReadFile(shared->file), shared->file)).as_object();
        auto& moves = clip["moves"].as_object();
        // With a body that hangs on nothing and an arm and a head that hang on it, "*" gives its
        // moves to the arm and the head, not to the body. The entry itself must go, or CheckClip
        // would complain that "*" is no part.
        json::value each = moves.contains("*") ? moves["*"] : nullptr;
        moves.erase("*");
        for (auto& part : parts)
            if (!each.is_null() && !part.parent.empty()) moves[part.name] = each;
        return clip;
    }

    /// The first of some clips, with the moves of the others added or put in place of its own.
    json::value Together(const std::string& name, const json::array& names) const {
        if (names.empty()) Complain(name, "is made of no clips");
        // Length and all other fields come from the first clip; the later ones give only their
        // moves. These are put in by part and kind: if the first turns the arm and the second
        // turns and scales it, both kinds come from the second, while an "alpha" of the first
        // stays.
        json::object clip = Like(names.front().as_string().c_str()).as_object();
        for (size_t i = 1; i < names.size(); ++i) {
            json::object other = Like(names[i].as_string().c_str()).as_object();
            for (auto& [part, moves] : other["moves"].as_object())
                for (auto& [kind, keys] : moves.as_object())
                    clip["moves"].as_object().emplace(part, json::object()).first->value().as_object()[kind] = keys;
        }
        return clip;
    }

    void CheckClip(const std::string& name, const json::object& clip) const {
        if (!clip.contains("length")) Complain(name, "has no length");
        // Both fields are optional, but what they name must be a clip of this same character.
        for (auto* other : {clip.if_contains("then"), clip.if_contains("from")})
            if (other && !clips.contains(other->as_string())) Complain(other->as_string().c_str(), "is no clip");
        if (!clip.contains("moves")) return;
        for (auto& [partName, moves] : clip.at("moves").as_object()) {
            const Part* part = Find(partName);
            // An empty part name is allowed and leaves `part` null. CheckKeys then refuses "show",
            // since there is no part whose groups could be meant.
            if (!part && !partName.empty()) Complain(partName, "is no part");
            for (auto& [kind, keys] : moves.as_object()) CheckKeys(name, part, kind, keys.as_array());
        }
    }

    void CheckKeys(const std::string& clip, const Part* part, std::string_view kind, const json::array& keys) const {
        // How many values follow the time in a key: "at" needs three entries, as [0.5, 10, 20],
        // and "turn" two. The value of "show" is the name of a group and counts as one.
        const std::map<std::string_view, size_t> kinds{{"at", 2}, {"scale", 2}, {"turn", 1}, {"alpha", 1}, {"show", 1}};
        size_t numbers = kinds.contains(kind) ? kinds.at(kind) : 0;
        if (!numbers) Complain(std::string(kind), "is no kind of move (at, turn, scale, alpha, show)");
        // Starting from 0 also refuses a negative first time. Equal times pass: 0, 0.5, 0.5 is
        // fine, 0.5, 0.4 is not.
        double last = 0;
        for (auto& key : keys) {
            if (!key.is_array() || key.as_array().size() != numbers + 1)
                Complain(clip, fmt::format("has a key of \"{}\" without a time and {} value(s)", kind, numbers));
            double time = key.at(0).to_number<double>();
            if (time < last) Complain(clip, fmt::format("has keys of \"{}\" that go back in time", kind));
            last = time;
            if (kind == "show" && (!part || !std::ranges::count(part->shows, key.at(1).as_string().c_str())))
                Complain(key.at(1).as_string().c_str(), "isn't among what that part shows");
        }
    }

    fs::path file;
    std::string folder, text;
    // Only a reference, so the tree has to outlive the plan and its copies, one of which waits in
    // the item that Character returns.
    const SourceTree& tree;
};

}  // namespace

Items Picture(const Source& source, const Content& content) {
    // A drawing with a .character beside it is cut into groups by Character and gives no picture
    // of its own.
    if (content.tree.Beside(source, ".character")) return {};
    std::string svg = ReadFile(source.file), file = source.name + ".png";
    // The density belongs to the digest because the same drawing gives other pixels with another
    // one.
    std::string digest = Digest(fmt::format("{} {} {}", pictureRules, content.options.density, svg));
    double density = content.options.density;
    // `source` is held by reference and lies in the source tree, which must live until the item is
    // made. The text is held as a copy, so what is drawn is what the digest was taken of, even if
    // the file changes meanwhile.
    return {{source.bundle + "/" + file, digest, [=, &source](const fs::path& made) {
                 Drawing drawing(source, svg);
                 // The two densities multiply: 2 from the command line and 1.5 from the file give
                 // 3 pixels a unit.
                 WriteFile(made / source.bundle / file, drawing.Page(density * drawing.Density()));
                 Product product{{source.bundle + "/" + file}, {}};
                 auto border = drawing.Border();
                 // Pictures in "files" are written but not listed as assets; that bundle has no
                 // index.
                 if (source.bundle != "files")
                     product.assets.push_back({{"type", "picture"},
                                               {"name", source.name},
                                               {"file", file},
                                               {"size", Numbers({drawing.Width(), drawing.Height()})},
                                               {"border", Numbers({border[0], border[1], border[2], border[3]})}});
                 return product;
             }}};
}

Items Character(const Source& source, const Content& content) {
    const Source* picture = content.tree.Beside(source, ".svg");
    if (!picture) throw Fault(source.file, 0, "has no drawing of the same name (.svg) beside it");
    std::string text = PlainJson(ReadFile(source.file), source.file), svg = ReadFile(picture->file);
    // The plan is checked here and not in the item, so a mistake in the text is reported in every
    // run. Whether the groups exist comes out only when the item is made.
    CharacterPlan plan(source, text, content.tree);
    std::string clips = json::serialize(plan.clips);
    // The clips go in after they have been put together. A change in a shared .clip file leaves
    // the text of the character as it was, and only through them does the digest notice it.
    std::string digest = Digest(fmt::format("{} {} {}{}{}", characterRules, content.options.density, text, clips, svg));
    std::string file = source.name + ".character.json", folder = source.name + ".character/";
    double density = content.options.density;
    return {{source.bundle + "/" + file, digest, [=](const fs::path& made) {
                 Drawing drawing(*picture, svg);
                 Product product;
                 json::array parts;
                 for (auto& part : plan.parts) {
                     json::array pictures;
                     // The pivot is turned into the same units as the places of the pictures, from
                     // the page's lower middle with y up, so that both can be used together.
                     auto pivot = drawing.FromFeet(part.pivot[0], part.pivot[1]);
                     for (auto& group : part.shows) {
                         if (!drawing.Has(group))
                             throw Fault(picture->file, 0, fmt::format("has no group \"{}\"", group));
                         Box place;
                         std::string png = drawing.Group(group, plan.groups, density * drawing.Density(), place);
                         std::string partFile = folder + group + ".png";
                         WriteFile(made / source.bundle / partFile, png);
                         // Paths in the product start at the output folder, with the bundle; those
                         // in the JSON and in the asset start at the bundle's folder.
                         product.files.push_back(source.bundle + "/" + partFile);
                         pictures.push_back({{"name", group},
                                             {"file", partFile},
                                             {"at", Numbers({place.x, place.y})},
                                             {"size", Numbers({place.width, place.height})}});
                     }
                     parts.push_back({{"name", part.name},
                                      {"parent", part.parent},
                                      {"pivot", Numbers({pivot[0], pivot[1]})},
                                      {"pictures", pictures}});
                 }
                 json::object character{
                     {"size", Numbers({drawing.Width(), drawing.Height()})}, {"parts", parts}, {"clips", plan.clips}};
                 WriteFile(made / source.bundle / file, json::serialize(character));
                 product.files.push_back(source.bundle + "/" + file);
                 product.assets.push_back({{"type", "character"}, {"name", source.name}, {"file", file}});
                 return product;
             }}};
}
