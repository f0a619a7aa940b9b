/*
 * Draws a counter with a column for each place: a tray of blocks, a field for the digit and a
 * marker behind them. LayOut sets how many places are in use, and the loops over blocks, digits
 * and marker moves follow that number, so it has to come before them. Place 0 is the units
 * throughout, and the index into each list of parts.
 */
#include "games/math_training/place_values/place_values_view.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"
#include "games/math_training/shared/places.h"

COMPONENT(PlaceValuesView)

using namespace math_training::shared;

constexpr float markerRises = 100;     // and it grows to twice its height, so that its foot stays
constexpr float unusedMarker = 0.25f;  // its opacity

void PlaceValuesView::Created() {
    // Taken before any marker moves, as every later height is reckoned from it.
    lowMarker = markers[0]->object().LocalPosition().y;
    for (auto& marker : markers) Tweens::ReplaceBelow(marker->object());
    LayOut(0);
}

void PlaceValuesView::LayOut(int count) {
    places = count;
    // Needs the new number of places, since it fades the markers beyond it.
    ResetMarkers(neutralFrame);
    for (int place = 0; place < mostPlaces; place++) eingabeFelder[place]->Show(place < places);
}

void PlaceValuesView::Clear() {
    for (auto& tray : trays) tray->object().Hide();
    for (auto& digit : userInput) digit->Words("");
    ResetMarkers(neutralFrame);
    showUserinput->object().Hide();
}

// ---- blocks and digits

static int DigitOf(int number, int place) {
    // For place 2 of 4072 this goes 407, 40, and the last digit is 0; places above the number give
    // 0 too.
    for (; place > 0; place--) number /= 10;
    return number % 10;
}

void PlaceValuesView::ShowBlocks(int place, int count) {
    trays[place]->object().Show();
    trays[place]->p_value(count);
}

void PlaceValuesView::ShowNumberAsBlocks(int number) {
    for (int place = 0; place < places; place++) ShowBlocks(place, DigitOf(number, place));
}

void PlaceValuesView::EmptyTrays() {
    // The trays stay visible, but Blocks gives 0 for each from now on.
    for (auto& tray : trays) tray->p_value(0);
}

void PlaceValuesView::WriteInColours(int number) {
    // Plain digits are written first, so that the colour isn't put around text that already has
    // one.
    for (int place = 0; place < places; place++) Write(place, DigitOf(number, place));
    ColourDigits();
}

void PlaceValuesView::ColourDigits() {
    // Colours whatever is in the field, so digits typed wrongly stay as they were typed.
    for (int place = 0; place < places; place++) userInput[place]->Words(InColourOf(place, userInput[place]->Words()));
}

void PlaceValuesView::ShowResult(int number) {
    showUserinput->p_value(number);
    showUserinput->p_boxText(std::to_string(number));
    Tween(PunchScale(showUserinput->object(), {0.15f, 0.15f, 0}, 4), {.time = 0.5f});
}

// ---- the markers

void PlaceValuesView::MoveMarker(int place, bool raised, float seconds) {
    Object& marker = markers[place]->object();
    // The target is a fixed height and not a distance, so raising or lowering a marker twice does
    // no harm.
    Tween({LocalMoveYTo(marker, lowMarker + (raised ? markerRises : 0)), ScaleYTo(marker, raised ? 2 : 1)},
          {.time = seconds});
}

void PlaceValuesView::LowerMarkers() {
    for (int place = 0; place < places; place++) LowerMarker(place);
}

void PlaceValuesView::ResetMarkers(Colour colour) {
    // Covers the unused places as well, so there must be a marker for each of mostPlaces.
    for (int place = 0; place < mostPlaces; place++) {
        Object& marker = markers[place]->object();
        // Otherwise a move still under way would overwrite the position and scale set below.
        Tweens::Stop(marker);
        Vec3 at = marker.LocalPosition();
        marker.LocalPosition({at.x, lowMarker, at.z});
        marker.Scale(1);
        markers[place]->ColourOf(place < places ? colour : colour.WithAlpha(unusedMarker));
    }
}

void PlaceValuesView::ShowVerdict(bool right) {
    // Puts the markers down at once in the colour of the verdict, so that they all rise together
    // from the bottom, wherever typing left them.
    ResetMarkers(right ? boxClass::goodBorder : boxClass::badBorder);
    for (int place = 0; place < places; place++) RaiseMarker(place);
    Sound::PlayOnce(right ? kaChing : wrongAnswerKaching);
    till->Play(right ? "rings" : "rattles");
    if (right) kamila->Play("happy");
}
