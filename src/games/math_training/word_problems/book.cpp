#include "games/math_training/word_problems/book.h"
#include "engine/tweens/tween.h"

COMPONENT(book)

void book::ShowPaper(bool shown) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight}) part->Alpha(shown ? 1 : 0);
}

void book::FadeIn(float seconds) {
    for (auto& part : {spriteBackground, spriteEmblem, spriteEndLeft, spriteEndRight})
        Tween(FadeTo(*part, 1), {.time = seconds});
}
