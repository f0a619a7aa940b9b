/*
 * Plays the clips of a figure and draws its parts as they pose. Step moves the place in the clip
 * on, goes over to a queued or following clip at the end and raises Ended. Pose turns clip and
 * place into one entry for each part plus a last one for the whole figure, which PartMatrices
 * turns into matrices for Draw and PartPlace.
 */
#include "engine/animation/character.h"
#include "engine/assets/assets.h"
#include "engine/drawing/pen.h"
#include "engine/interface/rectangle.h"
#include "engine/log.h"
#include <algorithm>

COMPONENT(Character)

void Read(const SceneValue& value, std::shared_ptr<const Figure>& to) {
    to = Assets::Find<Figure>(value.Text());
    if (!to) LogError("There is no character '{}'", value.Text());
}

// ---- clips

void Character::Show(std::string_view character) {
    auto next = Assets::Find<Figure>(character);
    if (!next) return LogError("There is no character '{}'", character);
    // Copied before the figure is replaced, as playing points into the old one, which may be freed
    // with it. The changes go as well, since they are kept by part number, which means nothing in
    // another figure.
    std::string former = playing ? playing->name : clip;
    figure = std::move(next);
    changes.clear();
    fadeFrom.clear();
    Begin(figure->ClipNamed(former));
}

void Character::Enabled() {
    // Play clears byItself, so it is set again afterwards. Once other code has called Play or
    // Stop, enabling the object no longer starts this clip.
    if (!clip.empty() && byItself) Play(clip), byItself = true;
}

void Character::Begin(const Figure::Clip* next) {
    playing = next;
    place = 0;
    ended = !next;
    loops = next && next->loop;
    Pose();
}

void Character::Play(std::string_view name) {
    const Figure::Clip* next = figure ? figure->ClipNamed(name) : nullptr;
    if (!next) return LogWarning("'{}' has no clip '{}'", figure ? figure->name : object().name, name);
    // Asked before Begin, which changes what Playing gives. If there is a clip in between, only
    // that one begins here, and its own `then` has to lead on to the wanted clip.
    const Figure::Clip* between = figure->ClipBetween(Playing(), name);
    byItself = false;
    queue.clear();
    fadeFrom.clear();
    Begin(between ? between : next);
}

void Character::Queue(std::string_view name) {
    // With a clip under way the name waits for its end; a looping clip gives way at the end of its
    // current round.
    if (!playing || ended) return Play(name);
    queue.emplace_back(name);
}

void Character::Fade(std::string_view name, float seconds) {
    // Kept before Play, which poses the new clip and clears any earlier fade.
    auto from = pose;
    Play(name);
    if (seconds <= 0 || from.empty()) return;
    fadeFrom = std::move(from);
    fadeTime = 0;
    fadeLength = seconds;
    // Begin has already posed without the fade. Posing again at fade time 0 gives the old pose, so
    // the new clip doesn't flash up unmixed.
    Pose();
}

void Character::Stop() {
    byItself = false;
    queue.clear();
    fadeFrom.clear();
    Begin(nullptr);
}

const std::string& Character::Playing() const {
    static const std::string nothing;
    return playing && !ended ? playing->name : nothing;
}

std::vector<std::string> Character::Clips() const {
    std::vector<std::string> names;
    if (figure)
        for (auto& each : figure->clips) names.push_back(each.name);
    return names;
}

float Character::Length(std::string_view name) const {
    const Figure::Clip* found = figure ? figure->ClipNamed(name) : nullptr;
    return found ? found->length : 0;
}

void Character::Place(float seconds) {
    place = seconds;
    Pose();
}

void Character::Step() {
    float seconds = FrameTime();
    // Covers a share of the remaining way: a tenth in a frame of 0.02 seconds. The cap at 1 keeps
    // a long frame from overshooting.
    gaze = gaze + (gazeGoal - gaze) * std::min(1.f, 5 * seconds);
    if (!fadeFrom.empty() && (fadeTime += seconds) >= fadeLength) fadeFrom.clear();
    if (!playing || ended) return;
    place += seconds * speed;
    // Keeps fmod from dividing by zero for a clip without length.
    float length = std::max(0.001f, playing->length);
    // For a negative speed: with a length of 2, a place of -0.5 becomes 1.5.
    if (place < 0 && loops) place = length + std::fmod(place, length);
    if (place >= length) {
        std::string endedName = playing->name;
        float over = place - length;
        // The queue goes before the clip's own `then`, which a looping clip ignores.
        if (!queue.empty() || (!loops && !playing->then.empty())) {
            std::string next = queue.empty() ? playing->then : queue.front();
            if (!queue.empty()) queue.erase(queue.begin());
            Begin(figure->ClipNamed(next));
            // Carries the surplus over, so that no time is lost: 1.03 in a clip of length 1 starts
            // the next at 0.03.
            if (playing) place = std::min(over, playing->length);
            else LogWarning("'{}' has no clip '{}'", figure->name, next);
        } else if (loops) {
            // A new round of a loop is no end, so Ended isn't raised.
            place = std::fmod(place, length);
            return Pose();
        } else {
            place = length;
            ended = true;
        }
        Pose();
        // Raised last, so that a listener may call Play without its changes being overwritten
        // here.
        return Ended.Raise(endedName);
    }
    Pose();
}

// ---- the pose

void Character::Pose() {
    if (!figure) return;
    pose = figure->PoseAt(playing, place);
    // Without a fade fadeFrom is empty, so the sizes differ and the pose stays as the clip gives
    // it.
    if (fadeFrom.size() != pose.size()) return;
    float part = fadeTime / fadeLength;
    // Eases in and out: a quarter of the time gives about 0.16, half gives 0.5.
    part = part * part * (3 - 2 * part);
    auto mix = [part](auto from, auto to) { return from + (to - from) * part; };
    for (size_t i = 0; i < pose.size(); i++) {
        const PartPose& from = fadeFrom[i];
        PartPose& to = pose[i];
        to = {mix(from.shift, to.shift), mix(from.scale, to.scale), mix(from.turn, to.turn), mix(from.alpha, to.alpha),
              to.look};
    }
}

/// Moves, turns and scales around a point.
static Matrix Around(Vec2 pivot, const PartPose& pose) {
    Matrix matrix = Matrix::Of(Vec3(pivot + pose.shift), {0, 0, pose.turn}, {pose.scale.x, pose.scale.y, 1});
    // Makes the pivot the fixed point of turn and scale: it lands on pivot plus shift, whatever
    // the angle.
    matrix.shift = matrix * -Vec3(pivot);
    return matrix;
}

Rect Character::Local() const {
    if (auto* rectangle = OnCanvas()) return rectangle->Local();
    if (!figure) return {};
    return {-figure->size.x / 2, 0, figure->size.x, figure->size.y};
}

// Adds the gaze by part name. At a height of 500 the unit is 5, so a full gaze moves the eyes by
// 11.5 and the mouth by 7.5.
PartPose Character::Turned(int part) const {
    PartPose stands = pose[part];
    const std::string& name = figure->parts[part].name;
    float unit = figure->size.y / 100;
    if (name == "eyes") stands.shift = stands.shift + gaze * (unit * 2.3f);
    if (name == "mouth") stands.shift = stands.shift + gaze * (unit * 1.5f);
    if (name == "head") stands.turn += gaze.y * 7;
    return stands;
}

std::vector<Matrix> Character::PartMatrices() const {
    Matrix whole;
    if (auto* rectangle = OnCanvas()) {
        Rect place = rectangle->Local();
        // Fits the height only, so the figure keeps its proportions and stands at the bottom
        // centre of its rectangle.
        float scale = figure->size.y > 0 ? place.height / figure->size.y : 1;
        whole = Matrix::Of({place.Centre().x, place.bottom}, {}, {scale, scale, 1});
    }
    std::vector<Matrix> matrices(figure->parts.size());
    if (pose.size() != figure->parts.size() + 1) return std::vector<Matrix>(figure->parts.size(), whole);
    whole = whole * Around({}, pose.back());
    // A part builds on its parent's matrix, which has to be filled in already.
    for (int i : figure->parentsFirst) {
        auto& part = figure->parts[i];
        matrices[i] = (part.parent < 0 ? whole : matrices[part.parent]) * Around(part.pivot, Turned(i));
    }
    return matrices;
}

void Character::Draw(Pen& pen) const {
    if (!figure) return;
    auto matrices = PartMatrices();
    float whole = pose.empty() ? 1 : pose.back().alpha;
    for (size_t i = 0; i < figure->parts.size(); i++) {
        auto& part = figure->parts[i];
        PartPose stands = pose.empty() ? PartPose() : pose[i];
        Colour shown = colour.WithAlpha(colour.a * stands.alpha * whole);
        const Picture* other = nullptr;
        if (auto change = changes.find(int(i)); change != changes.end()) {
            if (change->second.colour) shown = shown * *change->second.colour;
            if (change->second.look >= 0) stands.look = change->second.look;
            other = change->second.picture.get();
        }
        if (shown.a <= 0 || part.looks.empty()) continue;
        pen.HoldPart(object().World() * matrices[i]);
        if (other) {
            // A foreign picture keeps its own size and is centred on the pivot, as it has no place
            // in the figure.
            pen.Picture(
                {part.pivot.x - other->size.x / 2, part.pivot.y - other->size.y / 2, other->size.x, other->size.y},
                *other->texture, {}, shown);
        } else {
            auto& look = part.looks[std::min(size_t(stands.look), part.looks.size() - 1)];
            pen.Picture(look.place, *look.texture, {}, shown);
        }
    }
}

// ---- single parts

void Character::ColourPart(std::string_view name, Colour to) {
    int part = figure ? figure->PartNamed(name) : -1;
    if (part < 0) return LogWarning("'{}' has no part '{}'", object().name, name);
    changes[part].colour = to;
}

void Character::ShowPicture(std::string_view name, std::string_view picture) {
    int part = figure ? figure->PartNamed(name) : -1;
    if (part < 0) return LogWarning("'{}' has no part '{}'", object().name, name);
    Change& change = changes[part];
    change.look = figure->parts[part].LookNamed(picture);
    // A look of the part itself goes before a picture of the same name among the assets.
    change.picture = change.look < 0 && !picture.empty() ? Assets::Find<Picture>(picture) : nullptr;
    if (change.look < 0 && !change.picture && !picture.empty())
        LogWarning("There is no picture '{}' for '{}'", picture, name);
}

void Character::LookAt(std::optional<Vec3> there) {
    int eyes = figure ? figure->PartNamed("eyes") : -1;
    // Without a target or eyes the goal stays zero, and Step lets the gaze drift back to the
    // middle.
    gazeGoal = {};
    if (!there || eyes < 0) return;
    Vec2 way = (object().World().Inverse() * *there).XY() - figure->parts[eyes].pivot;
    // In the figure's own space, as a share of its size: 50 to the right at a width of 200 gives
    // 0.25.
    gazeGoal = {std::clamp(way.x / figure->size.x, -1.f, 1.f), std::clamp(way.y / figure->size.y, -1.f, 1.f)};
}

Vec3 Character::PartPlace(std::string_view name) const {
    int part = figure ? figure->PartNamed(name) : -1;
    // An unknown part gives the place of the object itself.
    if (part < 0) return object().Position();
    return object().World() * (PartMatrices()[part] * Vec3(figure->parts[part].pivot));
}
