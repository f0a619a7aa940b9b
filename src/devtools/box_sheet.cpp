/*
 * Lays out copies of a number box in rows, from the top left of the camera's view, with the values
 * counting up. The field first carries the state between pages: the value that begins the next
 * one, or -1 once a kind has shown its greatest.
 */
#include "devtools/box_sheet.h"
#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "framework/boxes/dot_box.h"

COMPONENT(BoxSheet)

void BoxSheet::EveryFrame() {
    if (!Input::AnythingWentDown() || kinds.empty()) return;
    // This kind is through, so the next begins at 0; after the last the first returns: with 3
    // kinds, 2 leads to 0.
    if (first < 0) {
        first = 0;
        kind = (kind + 1) % int(kinds.size());
    }
    ShowPage();
}

void BoxSheet::ShowPage() {
    if (kinds.empty()) return;
    for (Object* child : object().Children()) Destroy(child);
    Rect view = Camera::Main()->View();
    Vec2 place{view.left, view.Top()};
    for (int value = first;; value++) {
        Object& copy = CopyTemplate(kinds[kind], &object());
        auto& box = copy.Need<boxClass>();
        Vec2 cell = Vec2{float(box.p_width()), float(box.p_height())} + Vec2{40, 40};
        if (place.x + cell.x > view.Right()) place = {view.left, place.y - cell.y};
        // This copy no longer fits, so it goes, and its value begins the next page.
        if (place.y - cell.y < view.bottom) {
            first = value;
            return Destroy(&copy);
        }
        copy.Position(Vec3(place + (box.hdMode ? Vec2{cell.x / 2, -cell.y / 2} : Vec2{20, -20})));
        copy.Show();
        box.p_boxText(std::to_string(value));
        box.p_value(value);
        if (auto* dots = copy.Get<DotBox>()) {
            dots->p_showSeperator = true;
            dots->seperatorPos = value / 2;
        }
        place.x += cell.x;
        if (value == box.p_maxValue()) {
            first = -1;
            return;
        }
    }
}
