#pragma once
#include "engine/animation/character.h"
#include "framework/boxes/number_box.h"

/// Kamila's counter: a column for each place, counted from 0, the units; and the till.
///
///     ┌──────┐
///     │ tray │   with as many blocks as the digit says
///     │ field│   for the digit
///     └──────┘   the marker: low behind the field, or raised behind both
class PlaceValuesView : public Component {
public:
    /// Empty fields and low markers for a number of so many places.
    void LayOut(int places);
    void Clear();  // only the empty fields stay

    void ShowBlocks(int place, int count);
    void ShowNumberAsBlocks(int number);
    void EmptyTrays();
    int Blocks(int place) const { return trays[place]->p_value(); }

    void Write(int place, int digit) { userInput[place]->Words(std::to_string(digit)); }
    void WriteInColours(int number);
    void ColourDigits();

    void RaiseMarker(int place) { MoveMarker(place, true, 0.5f); }
    void LowerMarker(int place, float seconds = 0.5f) { MoveMarker(place, false, seconds); }
    void LowerMarkers();
    /// The number's markers rise in green or red, and the till rings or rattles.
    void ShowVerdict(bool right);

    void ShowEmptyResult() { showUserinput->object().Show(); }
    void ShowResult(int number);

private:
    void Created() override;
    void MoveMarker(int place, bool raised, float seconds);
    void ResetMarkers(Colour colour);

    int places = 0;       // of the present number
    float lowMarker = 0;  // its height

    std::vector<Ref<boxClass>> trays;
    std::vector<Ref<Text>> userInput;
    std::vector<Ref<Object>> eingabeFelder;  // the fields around those
    std::vector<Ref<Sprite>> markers;
    Ref<boxClass> showUserinput;  // the till's display
    Ref<Character> till, kamila;
    std::shared_ptr<const SoundClip> kaChing, wrongAnswerKaching;

    SCENE_VALUES(PlaceValuesView, Component, trays, userInput, eingabeFelder, markers, showUserinput, till, kamila,
                 kaChing, wrongAnswerKaching)
};
