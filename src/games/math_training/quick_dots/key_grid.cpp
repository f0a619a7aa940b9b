/*
 * Builds a grid of keys from a list of texts and passes the clicks of each key on through one
 * event of its own. ShowNumbers turns a range into texts for ShowCustom, which throws the old keys
 * away and makes new ones from the template. The order in m_keys is that of the texts, and it
 * decides both a key's place and when it grows or shrinks.
 */
#include "games/math_training/quick_dots/key_grid.h"
#include "engine/data/numbers.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"

COMPONENT(OSKeyboard_Key)
COMPONENT(OSKeyboard)

constexpr float keyGrows = 0.5f, keyToKey = 0.05f;  // seconds

void OSKeyboard_Key::p_text(std::string to) {
    text = std::move(to);
    // Only the display gets the gradient; text keeps the plain characters.
    p_textmesh_keytext->Words(ReadInt(text) ? TextToInlineTobixGradient(text) : text);
}

void OSKeyboard_Key::ShowBorder(bool shown, Colour colour) {
    p_slicedsprite_border->ColourOf(colour);
    p_slicedsprite_border->object().Show(shown);
}

// ---- the grid

void OSKeyboard::ShowNumbers(int min, int max) {
    std::vector<std::string> texts;
    // Both ends are included: 1 to 3 gives three keys, and a max below min gives none.
    for (int number = min; number <= max; number++) texts.push_back(std::to_string(number));
    ShowCustom(std::move(texts));
}

void OSKeyboard::ShowCustom(std::vector<std::string> texts) {
    p_stringsToShow = std::move(texts);
    // The objects are destroyed while m_keys still leads to them.
    for (auto& key : m_keys) Destroy(&key->object());
    m_keys.clear();
    GenerateKeys();
}

void OSKeyboard::GenerateKeys() {
    object().Scale({1.5f, 1.5f, 1});
    p_keysPerRow = std::min(p_keysPerRow, int(p_stringsToShow.size()));
    // PlaceOf divides by this number, so a grid without texts ends here.
    if (p_keysPerRow <= 0) return;
    for (const std::string& text : p_stringsToShow) {
        int index = int(m_keys.size());
        Object& made = CopyTemplate(p_prefab_key, &object());
        made.name = text;
        made.LocalPosition(Vec3(PlaceOf(index, made.Need<Sprite>().Size())));
        // The keys grow one after another: the tenth has index 9, starts after 0.45 seconds and is
        // full at 0.95.
        Tween(ScaleTo(made, 1).From({0, 0, 1}), {.time = keyGrows, .delay = keyToKey * index, .ease = Ease::SineOut});

        auto& key = m_keys.emplace_back(&made.Need<OSKeyboard_Key>());
        key->p_text(text);
        // A new key takes on the border setting made before it existed.
        key->ShowBorder(_showborder, p_color_border);
        key->UserClicked.Add(this, [this](const MyEventArgs& pressed) { UserClicked.Raise(pressed); });
    }
}

Vec2 OSKeyboard::PlaceOf(int key, Vec2 size) const {
    // The middle of the first key. With keys 100 wide and four in a row, it lies at 50; alignment
    // 0 moves it to 50 - 200 = -150, so the row is centred on 0, and alignment 1 to 50 - 400 =
    // -350, so the row ends at 0.
    int width = int(size.x), height = int(size.y), first = width / 2;
    if (p_align == 0) first -= p_keysPerRow * width / 2;
    if (p_align == 1) first -= p_keysPerRow * width;
    // With four in a row, key 5 is in row 1 and column 1; rows go downwards, hence the minus
    // below.
    int row = key / p_keysPerRow, column = key % p_keysPerRow;
    return {float(first + column * width), float(-row * height)};
}

void OSKeyboard::Hide() {
    for (size_t i = 0; i < m_keys.size(); i++) {
        Object& key = m_keys[i]->object();
        // A key may still be growing, and two tweens would work against each other on its scale.
        Tweens::Stop(key);
        Tween(ScaleTo(key, {0, 0, 1}), {.time = keyGrows, .delay = keyToKey * i, .ease = Ease::SineIn});
    }
}

void OSKeyboard::Show() {
    for (auto& key : m_keys) key->object().Show();
}

void OSKeyboard::p_showborder(bool shown) {
    _showborder = shown;
    for (auto& key : m_keys) key->ShowBorder(shown, p_color_border);
}
