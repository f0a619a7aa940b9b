#include "engine/input/queue.h"
#include <algorithm>

std::vector<InputEvent> InputQueue::TakeFrame(bool pointersRest) {
    using E = InputEvent;
    std::vector<InputEvent> now, later;
    std::vector<int> changed, held;  // keys and pointers (below 0) that went down or up; those that have to wait
    bool textWaits = false;          // characters wait with the key that typed them

    auto has = [](const std::vector<int>& list, int who) { return std::ranges::find(list, who) != list.end(); };
    auto wentDownAgain = [this](E& release) {
        return std::any_of(&release, waiting.data() + waiting.size(),
                           [&](E& later) { return later.kind == E::PointerDown && later.pointer == release.pointer; });
    };
    for (auto& event : waiting) {
        bool waits = false;
        if (event.kind == E::Typed) {
            waits = textWaits;
        } else if (pointersRest && event.IsPointer()) {
            waits = true;
        } else if (event.kind != E::WheelTurned) {
            bool isKey = !event.IsPointer();
            int who = isKey ? int(event.key) : -1 - event.pointer;
            bool changes =
                event.kind != E::PointerMoved && event.kind != E::PointerGone && event.kind != E::KeyRepeated;
            waits = has(held, who) ||
                    (changes && has(changed, who) && !(event.kind == E::PointerUp && wentDownAgain(event)));
            if (waits) held.push_back(who);
            if (changes) changed.push_back(who);
            if (event.kind == E::KeyDown || event.kind == E::KeyRepeated) textWaits = waits;
        }
        (waits ? later : now).push_back(std::move(event));
    }
    waiting = std::move(later);
    return now;
}
