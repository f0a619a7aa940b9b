/*
 * Holds what all number cards share: value and text, pressing, dragging within limits, and the
 * border that judges an answer. Setters store their value and call p_value_Update, where the
 * derived box redraws. A drag starts in Pressed, is followed in LateFrame and ends in Released or
 * Cancelled; the box remembers which finger holds it.
 */
#include "framework/boxes/number_box.h"
#include "engine/assets/assets.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/scene/pool.h"
#include "framework/numbers/place_values.h"
#include <algorithm>

COMPONENT(boxClick)

constexpr float borderBeyond = 5;  // the card
constexpr float badgeBeyond = 34;  // its upper edge
constexpr float tickEvery = 66;    // units of a drag
constexpr int insideLimit = 10;    // as far inside a drag limit a box is put that crossed it

void boxClass::Created() {
    Object& card = *object().Child("card");
    p_sprite_background = card.Child("background")->Get<Sprite>();
    border = card.Child("border")->Get<Sprite>();
    badge = card.Child("badge");
    tick = border->object().Child("tick");
    breath = card.Get<Beckons>();

    size = p_sprite_background->Size();
    // Without hdMode the origin is the upper left corner, so a card of 200 by 100 has its middle
    // at {100, -50}.
    Vec2 middle = hdMode ? Vec2{} : Vec2{size.x / 2, -size.y / 2};
    card.Place(Vec3(middle));
    badge->Place({0, size.y / 2 + badgeBeyond});
    tick->Place({size.x / 2 - 10, size.y / 2 + 20});  // clear of the last points
    // A border without a rim has the card's shape already.
    if (border->Shown() && border->Shown()->left > 0) border->Size(size + Vec2{borderBeyond, borderBeyond} * 2);
    PressArea& area = Need<PressArea>();
    area.size = size;
    area.centre = middle;

    // Reaches for border, badge, tick and background, so these have to be looked up before.
    Forget();
    object().Hide();
}

void boxClass::Forget() {
    p_value(0);
    p_boxText("");
    HideBorder();
    p_clickable = false;
    ShowNotificationCounter(false);
    HideArrows();
    p_transparent(false);
    p_TrennStrich = -1;
    // The next frame takes the box's new place as the start, so putting it elsewhere makes no
    // sound.
    lastTick.reset();
}

void boxClass::p_value(int value) {
    // p_value_Update may limit what was just stored, so p_value() can return less than was set.
    m_value = value;
    p_value_Update();
}
void boxClass::p_boxText(std::string text) {
    m_boxText = std::move(text);
    p_value_Update();
}

// ---- pressing and dragging

void boxClass::Pressed(const Press& press) {
    if (p_draggable) {
        dragging = true;
        finger = press.pointer;
        // Keeps the distance to the finger, so the box doesn't jump to it when taken.
        grip = press.place.x - object().Position().x;
        ShowArrows();
    }
    if (!p_clickable) return;
    if (UserClicked.HasHandlers()) UserClicked.Raise(*this, MyEventArgs(m_value));
    else Log("NO EVENTHANDLER ATTACHED!");
}

/// It lies where the finger let go, however far that went in its last frame.
void boxClass::Released(const Press& press) {
    if (dragging && press.pointer != finger) return;  // another one has it by now
    if (dragging && p_draggable) Follow(press.place);
    LetGo();
}

void boxClass::LetGo() {
    dragging = false;
    HideArrows();
}

void boxClass::LateFrame() {
    if (breath) breath->SwitchOn(p_clickable);
    // A game that forbids dragging in the middle of a drag ends it here; allowing it again needs a
    // new press.
    dragging = dragging && p_draggable;
    auto& pointers = Input::Pointers();
    auto holds = std::ranges::find_if(pointers, [&](auto& each) { return each.number == finger && each.down; });
    if (dragging && holds != pointers.end()) Follow(Input::PlaceFor(object(), holds->pixels));

    float x = object().Position().x;
    if (!lastTick) lastTick = x;
    auto* tick = Get<SoundSource>();
    // The last place is kept on return, so short moves add up until they exceed 66 units, and a
    // sound still playing delays the next.
    if (!p_draggable || !tick || tick->IsPlaying() || std::abs(x - *lastTick) <= tickEvery) return;
    tick->Play();
    lastTick = x;
}

// Gives MoveAside the middle, not the origin. A box 200 wide at 300, taken at 350, has a grip of
// 50; with the finger at 400 its middle goes to 450.
void boxClass::Follow(Vec2 pointer) { MoveAside(int(pointer.x - grip) + (hdMode ? 0 : p_width() / 2)); }

void boxClass::MoveAside(int middle) {
    // Until the box has been inside, 0 stands in for the left limit, so it can wait to the left of
    // its range and be dragged in.
    int half = hdMode ? 0 : p_width() / 2, left = hasBeenInside ? p_dragLeftLimit : 0;
    if (middle < left) middle = left + insideLimit;
    // With a limit of 1200, a middle at 1230 is put back to 1190.
    if (middle > p_dragRightLimit) middle = p_dragRightLimit - insideLimit;
    Vec3 place = object().Position();
    object().Position({float(middle - half), place.y, place.z});
    hasBeenInside = hasBeenInside || (middle > p_dragLeftLimit && middle < p_dragRightLimit);
}

void boxClass::AdditionalTarnukCollider() {
    // Added once and reused, so repeated calls don't pile up areas.
    if (!additionalArea) additionalArea = &object().Add<PressArea>();
    additionalArea->centre = {105, 70};
    additionalArea->size = {160, 135};
}

MovingArrows* boxClass::Arrows() const {
    // The same arrows can be handed to another box, which becomes their parent; this box then must
    // not wave them.
    return arrows && arrows->object().Parent() == &object() ? arrows.Get() : nullptr;
}
void boxClass::p_prefab_movingarrows(MovingArrows& added) {
    // Arrows still standing on this box go back to the pool before others replace them; the same
    // ones given again stay.
    if (auto* former = Arrows(); former && former != &added) Pool::Return(Pool::LoanOf(former->object()));
    arrows = &added;
    added.object().Parent(&object(), Keep::Local);
    added.object().Place({});
    Vec2 middle = object().Child("card")->Place().XY(), beside{size.x / 2 + 40, 0};
    added.Place(middle - beside, middle + beside);
    // The arrows are hidden until they wave, so hidden parts have to be searched as well.
    for (boxClick* arrow : added.object().AllBelow<boxClick>(Hidden::Included)) arrow->p_script_boxclass = this;
}
void boxClass::ShowArrows() {
    if (auto* there = Arrows()) there->Wave(true);
}
void boxClass::HideArrows() {
    if (auto* there = Arrows()) there->Wave(false);
}

// ---- the answer

void boxClass::p_borderColor(Colour colour) {
    borderColour = colour;
    border->ColourOf(colour);
}
void boxClass::ShowGoodBorder() {
    // Takes on the transparency of the colour set before, so a game's choice of it survives the
    // judging.
    p_borderColor(goodBorder.WithAlpha(borderColour.a));
    p_showBorder(true);
    tick->Show();
}
void boxClass::ShowBadBorder() {
    p_borderColor(badBorder.WithAlpha(borderColour.a));
    p_showBorder(true);
    // HideBorder doesn't undo the paling; p_transparent(false) does, as in Forget.
    p_transparent(true);
    tick->Hide();
}
void boxClass::HideBorder() {
    p_showBorder(false);
    tick->Hide();
}

void boxClass::ShowNotificationCounter(bool show) {
    if (!show) return badge->Hide();
    static constexpr std::string_view pointBoxes[] = {"10er", "20er", "100er", "20er Bigger", "20er_02 Bigger"};
    bool isCalculation = m_boxText.find(' ') != m_boxText.npos;
    // Other cards keep their badge as it is. A text with a space, such as "3 + 2", counts as a
    // calculation and gets a badge on any kind of card.
    if (!isCalculation && std::ranges::find(pointBoxes, m_boxName) == std::end(pointBoxes)) return;
    badge->GetBelow<Text>(Hidden::Included)->Words(TextToInlineTobixGradient(std::to_string(m_value)));
    badge->Show();
}
