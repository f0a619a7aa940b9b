/*
 * Loads character assets from JSON and works out how their parts stand at a given time. Loading
 * turns part, parent and look names into indexes, so parts have to be read before the clips that
 * refer to them. Posing then samples the tracks of a clip. It keeps no state, so times may be
 * asked for in any order, and wrapping the time of a looping clip is left to the caller.
 */
#include "engine/animation/figure.h"
#include "engine/assets/kinds.h"
#include "engine/assets/pictures.h"
#include "engine/data/json.h"
#include <algorithm>

// ---- finding and posing

int Figure::Part::LookNamed(std::string_view wanted) const {
    auto found = std::ranges::find(looks, wanted, &Look::name);
    return found == looks.end() ? -1 : int(found - looks.begin());
}

int Figure::PartNamed(std::string_view wanted) const {
    auto found = std::ranges::find(parts, wanted, &Part::name);
    return found == parts.end() ? -1 : int(found - parts.begin());
}

const Figure::Clip* Figure::ClipNamed(std::string_view wanted) const {
    auto found = std::ranges::find(clips, wanted, &Clip::name);
    return found == clips.end() ? nullptr : &*found;
}

// Clips without a `from` are passed over first, so that asking with an empty `from` does not match
// an ordinary clip.
const Figure::Clip* Figure::ClipBetween(std::string_view from, std::string_view then) const {
    auto found = std::ranges::find_if(
        clips, [&](const Clip& each) { return !each.from.empty() && each.from == from && each.then == then; });
    return found == clips.end() ? nullptr : &*found;
}

// Before the first and after the last key the end value holds. Between two keys the share of time
// is eased with flat ends: a quarter of the way gives 0.25 * 0.25 * 2.5, about 0.16 of the change.
Vec2 Figure::Track::At(float time, Vec2 atRest) const {
    if (keys.empty()) return atRest;
    auto after = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (after == keys.begin()) return keys.front().value;
    if (after == keys.end()) return keys.back().value;
    auto before = after - 1;
    float part = (time - before->time) / (after->time - before->time);
    part = part * part * (3 - 2 * part);
    return before->value + (after->value - before->value) * part;
}

// Tracks without keys fall back to neutral values, scale and alpha to 1, so a clip need list just
// what it moves. Without a clip the whole figure is at rest.
std::vector<PartPose> Figure::PoseAt(const Clip* clip, float time) const {
    std::vector<PartPose> poses(parts.size() + 1);
    if (!clip) return poses;
    for (const Moves& moves : clip->moves) {
        PartPose& pose = moves.part < 0 ? poses.back() : poses[moves.part];
        pose.shift = moves.at.At(time, {});
        pose.scale = moves.scale.At(time, {1, 1});
        pose.turn = moves.turn.At(time, {}).x;
        pose.alpha = moves.alpha.At(time, {1, 1}).x;
        // A look does not blend: the last key at or before `time` counts, and before the first key
        // the first one does. Without keys the look stays 0.
        auto shown = std::ranges::upper_bound(moves.show.keys, time, {}, &Track::Key::time);
        if (shown != moves.show.keys.begin()) shown--;
        if (shown != moves.show.keys.end()) pose.look = int(shown->value.x);
    }
    return poses;
}

// ---- reading

static Vec2 Pair(const boost::json::value& value) {
    Vec2 pair;
    ReadJsonValue(value.at(0), pair.x);
    ReadJsonValue(value.at(1), pair.y);
    return pair;
}

static Figure::Track ReadTrack(const boost::json::value& keys, const Figure::Part* part) {
    Figure::Track track;
    for (auto& value : keys.as_array()) {
        Figure::Track::Key key{};
        ReadJsonValue(value.at(0), key.time);
        if (value.at(1).is_string()) {
            // A look's name becomes its index; an unknown name, or one given for the whole
            // character, becomes 0.
            key.value.x = part ? float(std::max(0, part->LookNamed(value.at(1).as_string()))) : 0;
        } else {
            // One number fills both axes, so [0.5, 1.2] scales evenly; turn and alpha later take x
            // alone.
            ReadJsonValue(value.at(1), key.value.x);
            if (value.as_array().size() > 2) ReadJsonValue(value.at(2), key.value.y);
            else key.value.y = key.value.x;
        }
        track.keys.push_back(key);
    }
    return track;
}

static void ReadParts(const boost::json::value& json, const std::string& folder, Figure& figure) {
    auto& parts = json.as_array();
    for (auto& value : parts) {
        auto& part = figure.parts.emplace_back();
        part.name = value.at("name").as_string();
        part.pivot = Pair(value.at("pivot"));
        for (auto& picture : value.at("pictures").as_array()) {
            Vec2 middle = Pair(picture.at("at")), size = Pair(picture.at("size"));
            part.looks.push_back({std::string(picture.at("name").as_string()),
                                  TextureFromBundle(folder + std::string(picture.at("file").as_string())),
                                  {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y}});
        }
    }
    // Parents are looked up once all parts exist, because a part may name one that comes later in
    // the list. A name that is not found gives -1 and makes the part a root.
    for (size_t i = 0; i < parts.size(); i++) {
        figure.parts[i].parent = figure.PartNamed(std::string_view(parts[i].at("parent").as_string()));
    }
    // A part may be drawn before the one that it hangs on, but stands only after it.
    std::vector<bool> placed(parts.size());
    // Each round places parts whose parent is already placed, so as many rounds as parts reach the
    // deepest chain. With hand on arm on body, listed in that order, the rounds add 2, then 1,
    // then 0.
    for (size_t round = 0; round < parts.size(); round++) {
        for (size_t i = 0; i < parts.size(); i++) {
            int parent = figure.parts[i].parent;
            if (placed[i] || (parent >= 0 && !placed[parent])) continue;
            placed[i] = true;
            figure.parentsFirst.push_back(int(i));
        }
    }
}

static void ReadClips(const boost::json::value& json, Figure& figure) {
    for (auto& [name, value] : json.as_object()) {
        auto& fields = value.as_object();
        auto& clip = figure.clips.emplace_back();
        clip.name = name;
        ReadJsonValue(fields.at("length"), clip.length);
        if (auto* loop = fields.if_contains("loop")) ReadJsonValue(*loop, clip.loop);
        if (auto* then = fields.if_contains("then")) ReadJsonValue(*then, clip.then);
        if (auto* from = fields.if_contains("from")) ReadJsonValue(*from, clip.from);
        auto* all = fields.if_contains("moves");
        if (!all) continue;
        for (auto& [partName, tracks] : all->as_object()) {
            // A name that is no part gives -1, so its tracks move the whole character.
            Figure::Moves moves{.part = figure.PartNamed(std::string_view(partName))};
            const Figure::Part* part = moves.part < 0 ? nullptr : &figure.parts[moves.part];
            for (auto& [kind, keys] : tracks.as_object()) {
                Figure::Track track = ReadTrack(keys, part);
                (kind == "at"      ? moves.at
                 : kind == "turn"  ? moves.turn
                 : kind == "scale" ? moves.scale
                 : kind == "alpha" ? moves.alpha
                                   : moves.show) = std::move(track);
            }
            clip.moves.push_back(std::move(moves));
        }
    }
}

// The folder handed to `ReadParts` is the path up to the first slash after its first character:
// "tx/characters/guide.json" gives "tx/".
static AssetKind figures(typeid(Figure), "character", [](const AssetEntry& entry) -> std::shared_ptr<const void> {
    auto figure = std::make_shared<Figure>();
    figure->name = entry.OwnName();
    auto json = ParseJson(Assets::Read(entry.file));
    figure->size = Pair(json.at("size"));
    // Its pictures are named from the bundle's top.
    ReadParts(json.at("parts"), entry.file.substr(0, entry.file.find('/', 1) + 1), *figure);
    ReadClips(json.at("clips"), *figure);
    return figure;
});
