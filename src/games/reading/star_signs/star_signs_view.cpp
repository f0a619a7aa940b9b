/*
 * Shows the stars, the frame and the connectors, and turns a finger's drag into an ordered
 * selection of stars. InitializeStars sets the parts and the range of slots they use, on which
 * lamps, covers and the length of an answer depend. During a drag, PointerDown and PointerEntered
 * add stars through Select, EveryFrame pulls the open connector to the finger, and PointerUp
 * either raises Answered or cancels. The game reads the selection after that, so ending a drag
 * doesn't clear it. Right answers also fill a bar of stars, whose number later picks the animal to
 * be drawn.
 */
#include "games/reading/star_signs/star_signs_view.h"
#include "app/utility.h"
#include "engine/input/input.h"
#include "engine/tweens/tween.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <numbers>

COMPONENT(m4g19_ui)
COMPONENT(m4g19_drag)

static constexpr float hiddenFrame = 550;
static constexpr float leastDistance = 600;  // between two stars
static constexpr int mostPlacements = 2999;
// The closest pair here is about 661 apart, which satisfies leastDistance but not necessarily a
// wider label.
static constexpr m4g19_ui::Places fsPositions{{{-620, -120}, {620, -120}, {0, -350}}};  // when none of them fits
static constexpr Vec3 rotationPunch{0, 0, -50};

void m4g19_ui::Created() {
    ResetStarsCollected();
    ToggleDarkFields();
    ToggleFrameTop(false, false);
    ToggleZodiacSign(false);
    ToggleFrameTopButton(false);
    Reset();
}

// The clips have to stand in the order of Sfx; at() throws if one is missing at the end of the
// list.
void m4g19_ui::PlaySfx(Sfx sfx) { TxUtility::PlayClipSafe(audioClips.at(sfx)); }

// ---- a word

void m4g19_ui::InitializeStars(const Parts& wordParts, const std::string& word, bool showLabels,
                               std::optional<Places> places) {
    constexpr float labelMargins = 80;
    // Has to be set before DrawPlaces, which measures these labels.
    currentItemWordParts = wordParts;
    if (!places) places = DrawPlaces();
    // The range runs from the first to the last part that isn't empty: "", "les", "en" gives 1 to
    // 2. It stays at -1 if all are empty.
    wordPartsStart = wordPartsEnd = -1;
    for (int i = 0; i < parts; i++) {
        connectors[i]->object().Hide();
        stars[i]->Anchored((*places)[i]);
        Star(i).Show(!wordParts[i].empty());
        starTexts[i]->Words(wordParts[i]);
        Object& label = *starTexts[i]->object().Parent();
        label.Need<Rectangle>().Width(starTexts[i]->Natural().x + labelMargins);
        label.Show(showLabels);
        if (wordParts[i].empty()) continue;
        if (wordPartsStart < 0) wordPartsStart = i;
        wordPartsEnd = i;
    }
    ClearConnection(false);
    // The solution is ready from the start but can't be seen while the slots are shown;
    // ShowSlots(false) swaps it in.
    wordText->Words(word);
    ToggleDarkFields();
}

/// Also the stars of missing parts keep their distance.
m4g19_ui::Places m4g19_ui::DrawPlaces() const {
    Vec2 centre = starFieldBoundaries->Anchored(), radius = starFieldBoundaries->Size() * 0.5f;
    std::array<float, parts> room;
    // A star needs at least 600, or the width of its label if that is more. Of two stars the
    // larger need counts: labels of 500 and 700 must be 700 apart.
    for (int i = 0; i < parts; i++) room[i] = std::max(leastDistance, starTexts[i]->Measure(currentItemWordParts[i]).x);

    Places places;
    auto areApart = [&](int a, int b) { return (places[a] - places[b]).Length() >= std::max(room[a], room[b]); };
    for (int attempt = 0; attempt < mostPlacements; attempt++) {
        for (Vec2& place : places) {
            float angle = Random().Float() * 2 * std::numbers::pi_v<float>;
            // Each place is a point on the ellipse around the centre. All three are drawn anew if
            // any pair is too close, and the limit on attempts ends the search when the labels are
            // too wide to fit.
            place = centre + Vec2{radius.x * std::sin(angle), radius.y * std::cos(angle)};
        }
        if (areApart(0, 1) && areApart(1, 2) && areApart(2, 0)) return places;
    }
    return fsPositions;
}

// Clears the word from the sky and the frame, but keeps the selection and the collected stars.
void m4g19_ui::Reset() {
    wordPartsStart = wordPartsEnd = -1;
    ClearConnection(false);
    ToggleGlow({});
    ShowSlots(true);
    for (int i = 0; i < parts; i++) {
        Star(i).Hide();
        connectors[i]->object().Hide();
    }
    ToggleFullscreenButton(false);
}

void m4g19_ui::MarkErrors() {
    PlaySfx(Wrong);
    for (int i = 0; i < parts; i++) {
        // Slots are compared one by one: en, les, ge for "gelesen" shakes the first and the last.
        // Slots outside the word hold empty text on both sides and pass, while a slot not reached
        // in time counts as wrong.
        if (fieldText[i]->Words() == currentItemWordParts[i]) continue;
        Tween(ShakeTurn(fieldText[i]->object(), rotationPunch), {.time = 1, .ease = Ease::BackOut});
        lamps[i]->Hide();
    }
}

void m4g19_ui::ShowFeedback(bool right) {
    currentConnector = -1;
    for (int i = 0; i < parts; i++) {
        bool stays = right && IsInWord(i);
        for (Object* each : {starGlow[i].Get(), &Star(i), lamps[i].Get()}) each->Show(stays);
        // Connector i begins at slot i, so "lesen" shows connector 1 and leaves connector 0
        // hidden.
        if (i + 1 < parts) connectors[i]->object().Show(stays);
    }
    SetFrameText({});
    ShowSlots(false);
    if (right) CollectStar();
}

// ---- the frame

void m4g19_ui::ToggleFrameTop(bool visible, bool animate) {
    float y = visible ? 0 : hiddenFrame;
    frameTopActive = visible;
    // A slide that is still running would otherwise go on moving the frame away from its new
    // target.
    Tweens::Stop(frameTop->object());
    if (!animate) return frameTop->Anchored({0, y});
    Tween(AnchoredMoveYTo(frameTop->object(), y), {.time = 0.7f});
    PlaySfx(Swoosh);
}

void m4g19_ui::ToggleFrameTopButton(bool works) {
    frameTopButton->interactable = works;
    ear->Show(works);
}

// Puts each part into its own slot, whereas SetConnectorStart puts a star's label into whichever
// slot the drag has reached.
void m4g19_ui::SetFrameText(std::initializer_list<int> shownParts) {
    for (auto& text : fieldText) text->Words("");
    for (int i : shownParts) fieldText[i]->Words(currentItemWordParts[i]);
}

void m4g19_ui::SetFrameSolutionText(const std::string& solution) {
    wordText->Words(solution);
    ShowSlots(false);
}

void m4g19_ui::ShowSlots(bool shown) {
    for (auto& slot : field) slot->Show(shown);
    wordText->object().Show(!shown);
}

void m4g19_ui::ToggleLamps(Flags lit) {
    for (int i = 0; i < parts; i++) lamps[i]->Show(lit[i]);
}

void m4g19_ui::ToggleStartLight() {
    for (int i = 0; i < parts; i++) lamps[i]->Show(i == wordPartsStart);
}

void m4g19_ui::ToggleGlow(Flags lit) {
    for (int i = 0; i < parts; i++) starGlow[i]->Show(lit[i]);
}

void m4g19_ui::ToggleDarkFields() {
    // Without a word the range is -1 to -1 and no slot lies in it, so the first test keeps all of
    // them from being covered.
    for (int i = 0; i < parts; i++) darkFields[i]->Show(wordPartsStart >= 0 && !IsInWord(i));
}

// ---- connectors

void m4g19_ui::DrawConnector(int index, Vec2 from, Vec2 to) {
    Rectangle& bar = *connectors[index];
    Vec2 way = to - from;
    bar.Width(way.Length());
    bar.Anchored((from + to) * 0.5f);
    bar.object().LocalAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    bar.object().Show();
}

static Vec2 PixelsOf(const Object& object) { return Input::PixelsOf(object, object.Position().XY()); }

// Slots and stars may have different parents, so a slot's place goes through screen pixels into
// starField's coordinates. This uses one connector for each part, while a drag needs only the
// first two.
void m4g19_ui::ConnectStarToFrame(Flags connected) {
    for (auto& connector : connectors) connector->object().Hide();
    for (int i = 0; i < parts; i++)
        if (connected[i]) DrawConnector(i, stars[i]->Anchored(), starField->FromScreen(PixelsOf(*tfield[i])));
}

void m4g19_ui::SetConnectorStart(int slot, int star) {
    Vec2 position = stars[star]->Anchored();
    fieldText[slot]->Words(currentItemWordParts[star]);
    if (slot + 1 < parts) {
        lamps[slot + 1]->Show();
        connectors[slot]->Anchored(position);
        connectors[slot]->Width(0);
    }
    // The old connector is closed before its number and start are overwritten. For "gelesen", slot
    // 0 opens connector 0, slot 1 closes it and opens connector 1, and slot 2 closes that;
    // EveryFrame then ignores the value 2.
    if (currentConnector >= 0) DrawConnector(currentConnector, lastPosition, position);
    currentConnector = slot;
    lastPosition = position;
}

void m4g19_ui::ClearConnection(bool lightStartLamp) {
    currentConnector = -1;
    for (int i = 0; i + 1 < parts; i++) connectors[i]->object().Hide();
    SetFrameText({});
    if (lightStartLamp) ToggleStartLight();
    else ToggleLamps({});
}

void m4g19_ui::EveryFrame() {
    // Nothing follows during feedback, without an open connector, or after the last slot has been
    // filled.
    if (!animateConnection || currentConnector < 0 || currentConnector + 1 >= parts) return;
    std::optional<Vec2> pixels =
        animateConnectionTutorial ? PixelsOf(TutorialHandCursor::instance->object()) : DragPixels();
    if (pixels) DrawConnector(currentConnector, lastPosition, starField->FromScreen(*pixels));
}

// ---- the drag

void m4g19_ui::PointerDown(int star, int pointer) {
    // A second finger can't start a drag while the first is still down.
    if (!userInputEnabled || currentPointerId) return;
    currentPointerId = pointer;
    animateConnection = true;
    selection.clear();
    Select(star);
}

void m4g19_ui::PointerEntered(int star) {
    // A star counts once, so passing back over it changes nothing.
    if (!currentPointerId || !animateConnection || selection.empty() || std::ranges::count(selection, star)) return;
    Select(star);
    PlaySfx(Dock);
}

void m4g19_ui::Select(int star) {
    // The first star goes to the first slot that the word uses: for "lesen" the slots are 1 and
    // then 2.
    SetConnectorStart(wordPartsStart + int(selection.size()), star);
    selection.push_back(star);
}

void m4g19_ui::PointerUp(int pointer) {
    if (pointer != currentPointerId) return;
    // The number of stars decides, not their order: "lesen" needs 2 - 1 + 1 = 2. With fewer the
    // drag is cancelled and the child can try again.
    bool isAnswer = animateConnection && std::ssize(selection) == wordPartsEnd - wordPartsStart + 1;
    // CancelDrag needs currentPointerId still set, as it does nothing without a drag.
    if (!isAnswer) return CancelDrag();
    currentPointerId.reset();
    EndSelection();
}

void m4g19_ui::CancelDrag() {
    if (!std::exchange(currentPointerId, std::nullopt) || !animateConnection) return;  // time was up before
    ClearSelection();
    ClearConnection(true);
}

void m4g19_ui::EndSelection() {
    currentConnector = -1;
    Answered.Raise();
}

m4g19_ui::Parts m4g19_ui::GetSelection() const {
    // Entries beyond the selection stay empty, so GetWord can simply join all three.
    Parts labels;
    for (size_t i = 0; i < selection.size(); i++) labels[i] = currentItemWordParts[selection[i]];
    return labels;
}

std::string m4g19_ui::GetWord() const {
    std::string word;
    for (const std::string& label : GetSelection()) word += label;
    return word;
}

std::optional<Vec2> m4g19_ui::DragPixels() const {
    // Without a drag currentPointerId is empty and equals no pointer's number, so the result is
    // empty too.
    for (const Input::Pointer& pointer : Input::Pointers())
        if (pointer.number == currentPointerId) return pointer.pixels;
    return {};
}

// ---- rewards

/// A block that got no reward leaves its stars to the next one, as far as the bar has room.
void m4g19_ui::CollectStar() {
    // The limit also keeps starsCollected - 1 a valid index into zodiacSigns.
    starsCollected = std::min(starsCollected + 1, int(std::min(barStars.size(), zodiacSigns.size())));
    PlaySfx(BonusStar);
    UpdateStarsCollected();
}

void m4g19_ui::ResetStarsCollected() {
    starsCollected = 0;
    UpdateStarsCollected();
}

void m4g19_ui::UpdateStarsCollected() {
    for (int i = 0; i < std::ssize(barStars); i++) {
        Object& star = barStars[i]->object();
        // Only a star that was hidden until now pops up; this has to be asked before Show below
        // changes it.
        if (i < starsCollected && !star.IsShown())
            Tween(ScaleTo(star, 1).From(0), {.time = 0.5f, .ease = {Ease::BackOut, 5}});
        star.Show(i < starsCollected);
    }
}

void m4g19_ui::ToggleZodiacSign(bool show) {
    signPicture->object().Show(show && starsCollected > 0);
    if (signPicture->object().IsShown()) return ShowZodiacSign();
    // Undoes what ShowZodiacSign did to the stars. The tweens are stopped first so that they can't
    // move or fade a star after it has been put back.
    for (auto& star : barStars) {
        Tweens::StopBelow(star->object());
        star->object().Place({});
        star->object().Scale(1);
        star->object().Child(0)->Hide();
        star->Alpha(1);
    }
}

void m4g19_ui::ShowZodiacSign() {
    // The first group is for one star, the second for two. A sign needs at least as many positions
    // as there are stars, or at() below throws.
    const std::vector<ZodiacSign>& group = zodiacSigns.at(starsCollected - 1);
    lastZodiacSign = DrawAgainWhile([this](int index) { return index == lastZodiacSign; },
                                    [&] { return Random().Index(int(group.size())); });
    const ZodiacSign& sign = group.at(lastZodiacSign);
    auto& animal = *signPicture->object().GetBelow<Character>();
    animal.Show(sign.figure);
    animal.Play("idle");
    signPicture->Opacity(0);

    for (int i = 0; i < starsCollected; i++) {
        Object& star = barStars[i]->object();
        star.Child(0)->Show();
        // The positions are given in the picture's own coordinates, and its world matrix turns
        // them into targets for the stars.
        Sequence({{MoveTo(star, signPicture->object().World() * Vec3(sign.positions.at(i))),
                   {.time = 2, .ease = Ease::BackOut}},
                  Leg::Pause(2),
                  [&star] { star.Child(0)->Hide(); },
                  {{FadeTo(*barStars[i], 0), ScaleTo(star, 0)}, {.time = 1}}});
    }
    PlaySfx(StarSign);
    // The picture starts to appear at 2 seconds, when the stars arrive, and is full at 4, when
    // they begin to fade. It starts to fade at 7 and is gone at 7.5.
    Sequence(
        {{FadeTo(*signPicture, 1), {.time = 2, .delay = 2}}, {FadeTo(*signPicture, 0), {.time = 0.5f, .delay = 3}}});
}

void m4g19_ui::StarTravel() {
    SlideFrame(false);
    universe->StarTravel(4);
}
