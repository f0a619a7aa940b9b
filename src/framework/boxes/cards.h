#pragma once
#include "framework/boxes/number_box.h"

/// Number cards from the pool. A place is always that of the card's middle.
namespace Cards {

/// `kind` is a template of "txr/boxes/", or any other by its whole path. Without a text the card says its value.
Ref<boxClass> Take(const std::string& kind, Vec2 middle, int value, const std::string& text = {});
void Return(boxClass& card);
void ReturnAll(std::vector<Ref<boxClass>>& cards);  // and empties the list

void Grow(boxClass& card, float seconds = 1);  // from nothing, around its middle
void Shrink(boxClass& card, float seconds = 0.5f);

}  // namespace Cards
