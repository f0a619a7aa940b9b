/*
 * Splits a line at its gap and sets left text, box and right text side by side, centred as a whole
 * on x 0.
 */
#include "assessment/shared/gap_line.h"

COMPONENT(GapLine)

static void MoveTo(Component& part, float x) {
    Vec3 place = part.object().LocalPosition();
    part.object().LocalPosition({x, place.y, place.z});
}

void GapLine::Show(const std::string& line, const std::string& answer) {
    size_t gap = line.find('X');
    left->Words(line.substr(0, gap));
    right->Words(line.substr(gap + 1));
    float leftWidth = left->Measure(left->Words()).x, rightWidth = right->Measure(right->Words()).x;
    float boxWidth = padding + inputText->Measure(answer + "00").x;
    inputField->Size({boxWidth, inputField->Size().y});
    MoveTo(*inputText, boxWidth / 2);

    // With 40 for the left text, 30 for the box, 20 for the right text and spaces of 5, the whole
    // is 100 wide: it begins at -50, the box at -5 and the right text at 30.
    float begin = -(leftWidth + beforeBox + boxWidth + afterBox + rightWidth) / 2, box = begin + leftWidth + beforeBox;
    MoveTo(*left, begin);
    MoveTo(*inputField, box);
    MoveTo(*right, box + boxWidth + afterBox);
}
