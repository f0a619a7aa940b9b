#pragma once
#include "engine/animation/particles.h"
#include "engine/drawing/text.h"
#include "framework/event_args.h"

/// What phials and vials are made of: up to ten cells that hold dots or a potion. Its place is the lower left corner of
/// the first cell.
///
///     cap [ ● ● ● ● ● | ● ○ ○ ○ ○ ] cap          in a glass, to be filled
///           ○ ○ ○ ○ ○ | ○▐● ● ● ●▐ [4]           in a bottle with a label, to be chosen
class Tube : public Component {
public:
    static constexpr int mostCells = 10;
    static constexpr float cellWidth = 43, p_height = 50, m_seperator_width = 12;

    Event<Tube&, const MyEventArgs&> MouseDown;  // it was chosen; its number
    void GlasBroken(bool isBroken);
    virtual void Glow() = 0;

    /// For looks at it.
    Vec3 DotPlace(int index) const { return cells[index].dot->object().Position(); }

protected:
    /// What a cell holds. A full ten has a colour of its own.
    enum class Cell { Free, Left, Right, Red, Ten };
    static Cell CellAt(int index, int size, int left, int right, bool fillsWithRed);
    struct Parts {
        Ref<Sprite> hole, dot, glow;
        Ref<Particles> bubbles;
    };

    void Created() override;
    static Vec3 CellPlace(int index, int gapBefore);  // of its middle
    void Arrange(int size, int gapBefore);            // shows so many cells, with the gap before that one
    void Fill(int index, Cell with, bool asDot);
    static Colour PotionOf(int number);  // white ones take it
    void FitGlass(int size);
    void ShowLabel(bool shown, int number, int gapBefore);  // and the bottle around so many cells at the right
    static void ShowDigit(Object& digit, int number, float x);
    void ScatterShards(const std::string& effect, int first, int end);  // over those cells

    std::vector<Parts> cells;
    Colour rightPotion;
    Ref<Object> p_dotMoveGroup;  // holds the dots
    Ref<Sprite> p_sprite_glass, bottle;
    Ref<Object> p_sprite_capL, p_sprite_capR, p_sprite_seperator, p_sprite_numberSquare;
    Ref<Object> firstDigit, secondDigit;  // on a potion

    SCENE_VALUES(Tube, Component, p_dotMoveGroup, p_sprite_glass, bottle, p_sprite_capL, p_sprite_capR,
                 p_sprite_seperator, p_sprite_numberSquare, firstDigit, secondDigit)
};
