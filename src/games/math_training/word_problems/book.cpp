#include "games/math_training/word_problems/book.h"
#include "engine/data/text.h"
#include "engine/tweens/tween.h"
#include <algorithm>

COMPONENT(book)

/// The letters shrink to the longest line. So each sentence has its own, if three are enough.
void book::SetText(const std::string& text) {
    std::string sentences = Replace(text, ". ", ".\n");
    textMessage->Words(std::ranges::count(sentences, '\n') < 3 ? sentences : text);
}

void book::ShowPaper(bool shown) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight}) part->Alpha(shown ? 1 : 0);
}

void book::FadeIn(float seconds) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight})
        Tween(FadeTo(*part, 1), {.time = seconds});
}
