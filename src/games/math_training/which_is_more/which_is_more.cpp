#include "games/math_training/which_is_more/which_is_more.h"
#include "app/sound/voice.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>

COMPONENT(Game_3_MVA)

namespace {

enum CardType { Zahl, Menge, Addition, Subtraktion };

struct Level {
    int min, max;          // values of the cards
    int diffMin, diffMax;  // from the first card to the second; always below diffMax
    int cards[4];          // by `CardType`; twenty in all
    int mixed, overTen;    // pairs of two types; calculations that go over a ten
    float seconds;
};
constexpr Level levels[] = {
    {4, 20, 3, 5, {10, 10, 0, 0}, 4, 0, 15},   {4, 20, 3, 5, {10, 10, 0, 0}, 6, 0, 10},
    {4, 20, 3, 5, {10, 8, 2, 0}, 4, 0, 10},    {4, 20, 1, 3, {10, 6, 4, 0}, 4, 0, 10},
    {4, 20, 1, 3, {10, 4, 4, 2}, 6, 2, 10},    {4, 20, 1, 3, {10, 2, 4, 4}, 6, 2, 10},
    {10, 30, 5, 15, {10, 10, 0, 0}, 4, 0, 10}, {10, 30, 5, 15, {10, 10, 0, 0}, 4, 0, 10},
    {10, 30, 5, 15, {10, 8, 2, 0}, 4, 0, 7},   {10, 30, 5, 15, {10, 6, 4, 0}, 4, 0, 7},
    {10, 30, 3, 10, {10, 4, 4, 2}, 4, 0, 7},   {10, 30, 3, 10, {10, 2, 4, 4}, 4, 0, 7},
    {15, 75, 3, 10, {10, 8, 2, 0}, 6, 2, 10},  {15, 75, 3, 5, {10, 6, 4, 0}, 6, 2, 10},
    {15, 75, 3, 5, {10, 4, 4, 2}, 4, 2, 10},   {15, 75, 3, 5, {10, 2, 6, 2}, 4, 2, 10},
    {25, 95, 1, 3, {8, 2, 8, 2}, 6, 5, 10},    {25, 95, 1, 3, {8, 2, 6, 4}, 6, 5, 10},
    {25, 95, 1, 3, {6, 2, 8, 4}, 6, 5, 10},    {25, 95, 1, 3, {4, 2, 8, 6}, 6, 5, 10},
    {105, 995, 3, 5, {12, 0, 6, 2}, 4, 2, 10}, {105, 995, 1, 3, {10, 0, 8, 2}, 6, 5, 10},
    {105, 995, 1, 3, {10, 0, 6, 4}, 6, 5, 10}, {105, 995, 1, 3, {8, 0, 8, 4}, 6, 5, 10},
    {105, 995, 1, 3, {6, 0, 8, 6}, 6, 5, 10},
};

int DrawFirst(const Level& level, bool overTen) {
    return DrawAgainWhile([=](int value) { return overTen && value == 10; },
                          [&] { return Random().Exclusive(level.min, level.max); });
}

int DrawSecond(const Level& level, int first) {
    return DrawAgainWhile([&](int value) { return value < level.min || value > level.max; },
                          [&] {
                              int distance = Random().Exclusive(level.diffMin, level.diffMax);
                              return Random().Index(2) ? first - distance : first + distance;
                          });
}

/// What a card of that value says.
std::string GetCalculation(int value, CardType type, bool overTen) {
    int ones = value % 10;
    if (type == Addition) {
        int second = overTen && value > 10 ? Random().Exclusive(ones + 1, 10) : Random().Exclusive(1, ones);
        return fmt::format("{} + {}", value - second, second);
    }
    if (type == Subtraktion) {
        int second = overTen ? Random().Exclusive(11 - ones, 10) : Random().Exclusive(1, 11 - ones);
        return fmt::format("{} - {}", value + second, second);
    }
    return std::to_string(value);
}

bool IsCalculation(CardType type) { return type >= Addition; }

/// The types of ten pairs. Most are two of a kind, some are mixed.
std::vector<std::pair<CardType, CardType>> DrawTypes(const Level& level) {
    int pairs[4], kinds = 0;
    for (int type = 0; type < 4; type++) kinds += (pairs[type] = level.cards[type] / 2) > 0;

    std::vector<CardType> mixed;
    auto take = [&](int type) {
        if (!pairs[type]) return false;
        pairs[type]--;
        mixed.insert(mixed.end(), 2, CardType(type));
        return true;
    };
    for (int pass = 0; pass < level.mixed / kinds; pass++)
        for (int type = 0; type < 4; type++) take(type);
    for (int type = 0, rest = level.mixed % kinds; type < 4 && rest; type++) rest -= take(type);
    Random().Shuffle(mixed);
    for (size_t i = 0; i < mixed.size(); i += 2)
        for (size_t j = 0; j < mixed.size() && mixed[i] == mixed[i + 1]; j += 2)
            if (mixed[j] != mixed[i] && mixed[j + 1] != mixed[i]) std::swap(mixed[i], mixed[j]);

    std::vector<std::pair<CardType, CardType>> types;
    for (int type = 0; type < 4; type++) types.insert(types.end(), pairs[type], {CardType(type), CardType(type)});
    for (size_t i = 0; i < mixed.size(); i += 2) types.push_back({mixed[i], mixed[i + 1]});
    Random().Shuffle(types);
    return types;
}

constexpr float leftX = 310, rightX = 890, cardsY = 590;

}  // namespace

void Game_3_MVA::Begin() { gameUi->p_hide_portraits(true); }

// ---- the tutorial

Task Game_3_MVA::TutorialSteps() {
    birds->Play();
    co_await Mark();
    left = ShowCard({"box20", 7, "7"}, leftX);
    right = ShowCard({"box20", 12, "12"}, rightX);
    co_await Mark();
    Ref<boxClass> number = Example("boxText", {600, 300}, 6);
    co_await Mark();
    Cards::Shrink(*number);
    Ref<boxClass> points = Example("box100", {600, 300}, 66);
    co_await Mark();
    Cards::Shrink(*points);
    Example("boxText", {600, 300}, 12, "6 + 6");
    co_await Mark();
    TrainingGame::ResetTutorialView();
    LocalizationManager::Pause();
    TutorialHandCursor::instance->MoveToTransformAndStartClickLoop(*right->object().Child("card"), 1);
    question->Show();
    co_await Choice({right}, 0);
    question->Hide();
    LocalizationManager::Resume();
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    DropCards();
    co_await Mark();
    p_script_scale->SetScaleStatus(Scale::Right, 1);
    co_await Mark();
}

void Game_3_MVA::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    question->Hide();
    p_script_scale->SetScaleStatus(Scale::Neutral, 0);
    ReturnCards();
}

// ---- the tasks

void Game_3_MVA::GenerateRandomBlock() {
    taskLevel = m_block->m_level();
    const Level& level = levels[taskLevel];
    auto types = DrawTypes(level);
    int overTen = level.overTen;
    for (int i = 0; i < m_block->m_blockSize; i++) {
        auto [first, second] = types.at(i);
        bool wanted = overTen > 0 && (Random().Index(2) || i + overTen >= m_block->m_blockSize);
        bool inFirst = wanted && IsCalculation(first), inSecond = wanted && !inFirst && IsCalculation(second);
        overTen -= inFirst || inSecond;
        auto card = [&](CardType type, int value, bool over) {
            const char* kind = type != Menge ? "boxText" : level.max <= 20 ? "box20" : "box100";
            return Card{kind, value, GetCalculation(value, type, over)};
        };
        int value = DrawFirst(level, inFirst);
        m_rounds.push_back({card(first, value, inFirst), card(second, DrawSecond(level, value), inSecond)});
    }
}

Task Game_3_MVA::Round() {
    birds->Stop();
    if (ComfortLevelling()) m_rounds.clear();
    if (m_rounds.empty()) GenerateRandomBlock();
    left = ShowCard(m_rounds.front().first, leftX);
    right = ShowCard(m_rounds.front().second, rightX);
    m_rounds.pop_front();
    co_await Seconds(1);

    Ref<boxClass> chosen = co_await Choice({left, right}, levels[taskLevel].seconds);
    Sound::PlayOnce(p_audio_clickBox);
    if (chosen) DropCards();
    left->ShowNotificationCounter(true);
    right->ShowNotificationCounter(true);
    co_await Seconds(0.8f);

    bool leftIsGreater = left->p_value() > right->p_value();
    m_player_correct = chosen && chosen == (leftIsGreater ? left : right);
    p_script_scale->SetScaleStatus(!chosen         ? Scale::Neutral
                                   : leftIsGreater ? Scale::Left
                                                   : Scale::Right,
                                   m_player_correct ? 1 : -1);
    if (chosen) Sound::PlayOnce(p_audio_impact, 0.3f);
    ShowVerdict();
    if (m_player_correct) {
        Tween(JumpBy(*dragon, {}, 50, 3), {.time = 1.5f});
        p_script_scale->ShowFire();
        Sound::PlayOnce(p_audio_dragonBreath, 0.5f);
    } else {
        p_script_scale->ShowSmoke();
        Sound::PlayOnce(p_audio_dragonSmoke);
    }
    co_await Seconds(3.5f);

    Report({{"stimulus_left", left->p_boxText()},
            {"stimulus_right", right->p_boxText()},
            {"number_left", left->p_value()},
            {"number_right", right->p_value()},
            {"modus_left", left->p_boxName()},
            {"modus_right", right->p_boxName()},
            {"response", chosen ? chosen->p_value() : -1}});
    co_await Seconds(1.2f);
    Cards::Shrink(*left, 1);
    Cards::Shrink(*right, 1);
    p_script_scale->SetScaleStatus(Scale::Neutral, 0);
    co_await Seconds(1.5f);
    ReturnCards();
}

void Game_3_MVA::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    if ((left->p_boxText() + right->p_boxText()).find_first_of("+-") != std::string::npos)
        TxCoachingManager::SendTrigger(Trigger::ga05_CalculationWrong);
}

// ---- the cards

Ref<boxClass> Game_3_MVA::ShowCard(const Card& shown, float x) {
    Ref<boxClass> card = Cards::Take(shown.kind, {x, cardsY}, shown.value, shown.text);
    constexpr float side = 270,
                    bowl =
                        470;  // each card is as large as such a square: a few points on a great board don't seem more
    card->object().Scale(std::min(side / std::sqrt(float(card->p_width() * card->p_height())), bowl / card->p_width()));
    card->Middle({x, cardsY});
    Cards::Grow(*card);
    return card;
}

void Game_3_MVA::DropCards() {
    for (auto [card, bowl] :
         {std::pair{left, &p_script_scale->p_sprite_bowlL()}, {right, &p_script_scale->p_sprite_bowlR()}}) {
        card->object().Parent(bowl);
        constexpr float rim = -30;  // of the bowl, from its middle
        float aim = bowl->Position().y + rim + card->p_height() / 2.f;
        Tween(MoveBy(card->object(), {0, aim - card->Middle().y}), {.time = 0.8f, .ease = Ease::CubicIn});
    }
}

void Game_3_MVA::ReturnCards() {
    for (auto& card : {left, right})
        if (card) Cards::Return(*card);
    left = right = nullptr;
}

// ---- who plays it in trial runs

class Game_3_Player : public Player {
    Task Play() override {
        std::vector<boxClass*> cards = Scenes::All<boxClass>();
        std::erase_if(cards, [](boxClass* card) { return !card->p_clickable; });
        if (cards.empty()) co_return;
        auto value = [](boxClass* card) { return card->p_value(); };
        Ref<boxClass> card = AnswersRight() ? std::ranges::max(cards, {}, value) : std::ranges::min(cards, {}, value);
        co_await Seconds(2.5f);
        if (card) co_await Tap(&card->object());
    }
    SCENE_VALUES(Game_3_Player, Player)
};
COMPONENT(Game_3_Player)
