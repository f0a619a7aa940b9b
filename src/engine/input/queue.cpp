#include "engine/input/queue.h"
#include <algorithm>

using E = InputEvent;

/// Who types hears of them with the key that they belong to, and the letters of many languages have no key.
static bool WaitsForNobody(Key key) { return key == Key::None || (key >= Key::RightShift && key <= Key::LeftAlt); }

static bool LeadsOn(Key key) {
    return key == Key::Tab || key == Key::Return || key == Key::KeypadEnter || key == Key::Escape;
}

std::vector<E> InputQueue::TakeFrame(bool pointersRest, bool hasField) {
    std::vector<E> now, later;
    std::vector<int> changed, held;  // keys and pointers (below 0) that went down or up; those that have to wait
    bool repeats = false;            // the latest key, by being held
    bool isTyped = false;            // something, up to here
    bool typingWaits = false;        // and so does what is typed from here on

    auto has = [](const std::vector<int>& list, int who) { return std::ranges::find(list, who) != list.end(); };
    auto wentDownAgain = [this](E& release) {
        return std::any_of(&release, waiting.data() + waiting.size(),
                           [&](E& later) { return later.kind == E::PointerDown && later.pointer == release.pointer; });
    };
    for (auto& event : waiting) {
        bool isPointer = event.IsPointer(), isPress = event.kind == E::PointerDown || event.kind == E::PointerUp;
        bool isStroke = !isPointer && event.kind != E::KeyUp;
        bool waits = false;
        if (isStroke && event.kind != E::Typed) repeats = event.kind == E::KeyRepeated;
        if (event.kind == E::WheelTurned) {
            waits = pointersRest;
        } else if (event.kind == E::Typed || isPointer || !WaitsForNobody(event.key)) {
            int who = isPointer ? -1 - event.pointer : int(event.key);
            bool changes = isPress || event.kind == E::KeyDown || event.kind == E::KeyUp;
            bool leadsOn = hasField && (isPress || (event.kind == E::KeyDown && LeadsOn(event.key)));
            bool keepsOrder = event.kind == E::Typed || (hasField && isStroke);
            waits = (isPointer && pointersRest) || has(held, who) || (keepsOrder && typingWaits) ||
                    (leadsOn && isTyped) ||
                    (changes && has(changed, who) && !(event.kind == E::PointerUp && wentDownAgain(event)));
            if (waits) held.push_back(who);
            if (changes && (isPointer || !hasField)) changed.push_back(who);
            isTyped |= isStroke && !repeats;
            typingWaits |= leadsOn || (isStroke && waits);
        }
        (waits ? later : now).push_back(std::move(event));
    }
    waiting = std::move(later);
    return now;
}
