/*
 * Builds and paints the row of cells that phials and vials share. Created copies ten cells from
 * templates, Arrange shows as many as needed and sets the gap, and Fill paints single cells by the
 * `Cell` that CellAt picks for them. Shorter tubes hide the rest, so indices 0 to 9 are valid at
 * every size. Glass, bottle and press area are measured with the same cell width and gap.
 */
#include "games/math_training/number_pairs/tube.h"
#include "engine/interface/press.h"
#include "engine/scene/pool.h"
#include "framework/numbers/place_values.h"

namespace {

const std::string folder = "txr/number_pairs/";
constexpr float labelWidth = 70, glassBeyond = 15;
constexpr float bottleEnd = 455, bottleHeight = 54, neck = 50;

// The rows must stay in the order of `Cell`, which is their index. `dot` is a whole path, while
// `below` and `bar` get the folder put before them.
constexpr struct {
    const char *dot, *below, *bar;
} looks[] = {
    // by `Cell`: as a dot, what that lies in, and as a potion
    {"", "bg_hole2", ""},
    {"tx/gfx/ui/dot_green", "bar_a", "bar_a"},
    {"tx/gfx/ui/dot_green", "bar_b", "bar_b"},
    {"txr/number_pairs/dot_red", "bg_hole2", "bar_c"},
    {"tx/gfx/ui/dot_blue", "bar_a", "bar_d"},
};

}  // namespace

void Tube::Created() {
    while (cells.size() < mostCells) {
        Object &hole = CopyTemplate(folder + "Hole", &object()), &dot = CopyTemplate(folder + "Dot", &*p_dotMoveGroup);
        cells.push_back({hole.Get<Sprite>(), dot.Get<Sprite>(), dot.Child("glow")->Get<Sprite>(),
                         dot.Child("bubbles")->Get<Particles>()});
    }
}

// With the gap before cell 5, cell 4 lies at 43 * 4.5 = 193.5 and cell 5 at 43 * 5.5 + 12 = 248.5.
Vec3 Tube::CellPlace(int index, int gapBefore) {
    return {cellWidth * (index + 0.5f) + (index >= gapBefore ? m_seperator_width : 0), p_height / 2};
}

void Tube::Arrange(int size, int gapBefore) {
    for (int i = 0; i < mostCells; i++)
        for (Object* part : {&cells[i].hole->object(), &cells[i].dot->object()}) {
            part->Show(i < size);
            part->LocalPosition(CellPlace(i, gapBefore));
        }
    // A gap at either end parts nothing, so five cells with the gap before cell 5 show no
    // separator.
    p_sprite_seperator->Show(gapBefore > 0 && gapBefore < size);
    p_sprite_seperator->LocalPosition(
        {cellWidth * gapBefore + m_seperator_width / 2, p_height / 2, p_sprite_seperator->LocalPosition().z});
}

// Left wins where the two sides overlap. With size 10, left 4 and right 3, cells 0 to 3 are Left,
// 7 to 9 are Right, and 4 to 6 are Red or Free.
Tube::Cell Tube::CellAt(int index, int size, int left, int right, bool fillsWithRed) {
    if (size == mostCells && left + right == mostCells) return Cell::Ten;
    if (index < left) return Cell::Left;
    if (index >= size - right) return Cell::Right;
    return fillsWithRed ? Cell::Red : Cell::Free;
}

Colour Tube::PotionOf(int number) {
    constexpr Colour colours[] = {Colour::Bytes(255, 157, 170), Colour::Bytes(134, 205, 242),
                                  Colour::Bytes(255, 176, 112), Colour::Bytes(201, 166, 238)};
    return colours[number % std::size(colours)];
}

void Tube::Fill(int index, Cell with, bool asDot) {
    Parts& cell = cells[index];
    Colour potion = with == Cell::Right ? rightPotion : Colour::white;
    cell.hole->drawn = asDot;
    cell.hole->Show(folder + (with == Cell::Free && bottle->object().IsShown() ? "dimple" : looks[int(with)].below));
    // The alpha is carried over, so that repainting a cell does not undo a fade or a transparent
    // tube.
    cell.hole->ColourOf(potion.WithAlpha(cell.hole->Alpha()));
    cell.dot->ColourOf((asDot ? Colour::white : potion).WithAlpha(cell.dot->Alpha()));
    cell.dot->drawn = cell.glow->drawn = with != Cell::Free;
    cell.bubbles->object().Show(!asDot && with != Cell::Free && with != Cell::Right);
    if (with == Cell::Free) return;
    cell.dot->Show(asDot ? looks[int(with)].dot : folder + looks[int(with)].bar);
    cell.dot->Size(asDot ? Vec2{38, 38} : Vec2{});
    cell.glow->Show(folder + (asDot ? "dot_glow" : "bar_glow"));
}

void Tube::FitGlass(int size) {
    float width = m_seperator_width + cellWidth * size;
    p_sprite_glass->Size({width + glassBeyond, p_height});
    p_sprite_capR->LocalPosition({width + glassBeyond / 2, p_height / 2, p_sprite_capR->LocalPosition().z});

    PressArea& area = Need<PressArea>();
    // Depends on whether the label is shown, so ShowLabel has to come first. Ten cells give 12 +
    // 430 = 442, or 512 with the label.
    area.size.x = width + (p_sprite_numberSquare->IsShown() ? labelWidth : 0);
    area.centre.x = area.size.x / 2;
}

void Tube::GlasBroken(bool isBroken) { p_sprite_glass->Show(folder + (isBroken ? "glas_broken" : "glas")); }

void Tube::ShowLabel(bool shown, int number, int gapBefore) {
    // Counts back from the end of a ten-cell tube. For number 4 and the gap before cell 5, cell 6
    // starts at 270 and the bottle is 455 - 270 + 50 = 235 wide.
    float firstCell = CellPlace(mostCells - number, gapBefore).x - cellWidth / 2;
    bottle->object().Show(shown);
    bottle->Size({bottleEnd - firstCell + neck, bottleHeight});
    p_sprite_numberSquare->Show(shown);
    p_sprite_numberSquare->GetBelow<Text>(Hidden::Included)->Words(TextToInlineTobixGradient(std::to_string(number)));
}

void Tube::ShowDigit(Object& digit, int number, float x) {
    digit.Show();
    digit.GetBelow<Text>(Hidden::Included)->Words(std::to_string(number));
    digit.LocalPosition({x, p_height / 2, digit.LocalPosition().z});
}

void Tube::ScatterShards(const std::string& effect, int first, int end) {
    for (int i = first; i < end; i++)
        if (Loan shards = Pool::Take(folder + effect)) shards->Position(DotPlace(i) - Vec3(0, 0, 50));
}
