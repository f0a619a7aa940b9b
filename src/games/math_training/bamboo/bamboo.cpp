#include "games/math_training/bamboo/bamboo.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"
#include "framework/tutorial/tutorial_hand_cursor.h"
#include <algorithm>

COMPONENT(Game_12)

namespace {

struct Level {
    int first, last, step;  // quantities of the card above
    float seconds;
};
constexpr Level levels[] = {
    {4, 10, 2, 15}, {4, 10, 2, 10}, {3, 10, 1, 10}, {3, 10, 1, 8}, {4, 18, 2, 7},
    {4, 18, 2, 6},  {3, 18, 1, 5},  {3, 18, 1, 5},  {3, 18, 1, 3},
};

constexpr Vec2 topPlace{600, 600};
constexpr float bottomHeight = 165, belowView = -110;
constexpr float pandaHidden = 158, pandaShown = 230;  // its feet; one always sees its face

}  // namespace

// ---- the tutorial

Task Game_12::TutorialSteps() {
    co_await Mark();
    MovePanda(pandaShown);
    co_await Mark();
    MovePanda(pandaHidden);
    Example("box20bigger", topPlace, 12);
    Ref<boxClass> inPairs = Example("box20_02bigger", topPlace - Vec2{0, 140}, 12);
    co_await Mark();
    Cards::Shrink(*inPairs);
    co_await Mark();
    Example("box20_02bigger", topPlace - Vec2{0, 140}, 12);
    co_await Mark();
    TrainingGame::ResetTutorialView();
    co_await Mark();
    ShowTop(14);
    co_await Mark();
    ShowBottom({10, 14, 16});
    co_await Mark();
    co_await TutorialHandCursor::instance->MoveToTransformAndStartClickLoopEnum(&boxesBtm[1]->object(), 1, 0, 0, false);
    co_await Seconds(0.5f);
    MarkBoxes();
    boxTop->ShowGoodBorder();
    co_await Mark();
    MoveBoxesAway();
}

void Game_12::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    ReturnBoxes();
    MovePanda(pandaHidden);
}

// ---- the tasks

void Game_12::GenerateBlock() {
    taskLevel = m_block->m_level();
    const Level& level = levels[taskLevel];
    Log("Level: {}  Time: {}  Nums: {}", taskLevel, level.seconds, (level.last - level.first) / level.step + 1);
    int top = -1;
    while (int(lstTasks.size()) < m_block->m_blockSize) {
        auto draw = [&] {
            return level.first + level.step * Random().Inclusive(0, (level.last - level.first) / level.step);
        };
        top = DrawAgainWhile([former = top](int drawn) { return drawn == former; }, draw);
        int near = top == level.last || Random().Index(2) ? top - 1 : top + 1;
        int other = DrawAgainWhile([&](int drawn) { return drawn == near || drawn == top; },
                                   [&] { return Random().Exclusive(2, level.last); });
        Quantities task{top, {top, near, other}};
        Random().Shuffle(task.bottom);
        lstTasks.push_back(task);
    }
}

Task Game_12::Round() {
    if (lstTasks.empty()) GenerateBlock();
    Quantities task = lstTasks.back();
    lstTasks.pop_back();
    ShowTop(task.top);
    co_await Seconds(1);
    ShowBottom(task.bottom);
    co_await Seconds(1.2f);

    Ref<boxClass> chosen = co_await Choice(boxesBtm, levels[taskLevel].seconds);
    userClickedNumber = chosen ? chosen->p_value() : -1;
    m_player_correct = chosen && IsRight(*chosen);
    MarkBoxes();
    if (chosen) {
        Sound::PlayOnce(cSound);
        if (m_player_correct) boxTop->ShowGoodBorder();
        else boxTop->ShowBadBorder();
        boxTop->p_transparent(false);  // one looks at it once more
        ShowVerdict();
        co_await Seconds(4);
    }
    MoveBoxesAway();
    co_await Seconds(2.1f);

    if (!chosen) ShowVerdict();
    if (m_player_correct) {
        correctCount++;
        Start(ThrowBamboo());
    }
    Report({{"stimulus", task.top},
            {"answer1", task.bottom[0]},
            {"answer2", task.bottom[1]},
            {"answer3", task.bottom[2]},
            {"response", userClickedNumber}});
    co_await Seconds(m_player_correct ? 2.1f : 1.1f);
    ReturnBoxes();
    if (lstTasks.empty()) co_await Reward();
}

void Game_12::CheckForCoachingTrigger() {
    if (!SendCommonTriggers()) return;
    auto distance = [&](int quantity) { return std::abs(quantity - boxTop->p_value()); };
    int close = 100;
    for (auto& box : boxesBtm)
        if (!IsRight(*box) && distance(box->p_value()) < distance(close)) close = box->p_value();
    if (userClickedNumber == close) TxCoachingManager::SendTrigger(Trigger::ga01_close);
}

// ---- the cards

void Game_12::ShowTop(int quantity) {
    boxTop = Cards::Take("box20bigger", topPlace, quantity);
    boxTop->object().Scale(1.25f);
    Cards::Grow(*boxTop);
}

void Game_12::ShowBottom(const std::vector<int>& quantities) {
    for (int quantity : quantities) {
        Ref<boxClass> box = Cards::Take("box20_02bigger", {212 + 388.f * boxesBtm.size(), belowView}, quantity);
        box->object().Scale(0.97f);  // room to breathe
        Tween(MoveYTo(box->object(), bottomHeight), {.time = 1.2f, .ease = Ease::BackOut});
        boxesBtm.push_back(box);
    }
}

void Game_12::MarkBoxes() {
    for (auto& box : boxesBtm) {
        if (IsRight(*box)) box->ShowGoodBorder();
        else box->ShowBadBorder();
        box->ShowNotificationCounter(true);
    }
    boxTop->ShowNotificationCounter(true);
}

void Game_12::MoveBoxesAway() {
    Cards::Shrink(*boxTop, 1);
    for (auto& box : boxesBtm)
        Tween(MoveYTo(box->object(), belowView), {.time = 1.5f, .delay = 0.5f, .ease = Ease::SineIn});
}

void Game_12::ReturnBoxes() {
    if (boxTop) Cards::Return(*boxTop);
    for (auto& box : boxesBtm) Cards::Return(*box);
    boxesBtm.clear();
}

// ---- the panda and its bamboo

void Game_12::MovePanda(float height) {
    TarnukAnimation->Play("eat");
    Tween(MoveYTo(TarnukAnimation->object(), height), {.time = 1.5f, .ease = Ease::SineInOut});
    if (height == pandaShown) Sound::PlayOnce(tarnukEat);
}

/// A stick flies behind the hedge.
Task Game_12::ThrowBamboo() {
    Loan stick = Pool::Take("txr/bamboo/BambooStick");
    stick->Position({600, 480, -10});
    Tween({MoveTo(*stick, {600, 270, -10}), ScaleTo(*stick, 0).From(1), TurnBy(*stick, 720)},
          {.time = 1, .ease = Ease::SineIn});
    co_await Seconds(0.5f);
    Sound::PlayOnce(bambooWoosh);
    co_await Seconds(0.5f);
    Pool::Return(stick);
}

/// Where a piece of the heap lies: four below, then three, two and one.
static Vec3 HeapPlace(int piece) {
    int row = 4, height = 0;
    for (; piece >= row; height++) piece -= row--;
    return {600 + 105 * (piece - (row - 1) / 2.f), 130 + 44.f * height, -10};
}

/// A piece for every right answer, counted aloud; then the panda eats them all.
Task Game_12::Reward() {
    std::vector<Loan> heap;
    for (int i = 0; i < std::min(correctCount, 10); i++) {
        Loan piece = heap.emplace_back(Pool::Take("txr/bamboo/BambooPiece"));
        piece->Position({600, 300, -10});
        Tween({JumpTo(*piece, HeapPlace(i), 160), ScaleTo(*piece, 1).From(0)}, {.time = 1, .ease = Ease::Linear});
        counting->PlayNumberAsAudio(i + 1);
        co_await Seconds(1.5f);
    }
    correctCount = 0;
    MovePanda(pandaShown);
    co_await Seconds(2);
    for (; !heap.empty(); heap.pop_back()) {
        co_await Tween({MoveTo(*heap.back(), TarnukAnimation->PartPlace("mouth")), ScaleTo(*heap.back(), 0.3f)},
                       {.time = 0.4f});
        Pool::Return(heap.back());
        Sound::PlayOnce(tarnukEat);
    }
    co_await Seconds(2);
    MovePanda(pandaHidden);
}

// ---- who plays it in trial runs

class Game_12_Player : public Player {
    Task Play() override {
        auto& game = Need<Game_12>();
        if (game.boxesBtm.empty() || !game.boxesBtm[0]->p_clickable) co_return;
        co_await Seconds(2.4f);
        bool right = AnswersRight();
        auto chosen = std::ranges::find_if(game.boxesBtm, [&](auto& box) { return game.IsRight(*box) == right; });
        co_await Tap(&(*chosen)->object());
    }
    SCENE_VALUES(Game_12_Player, Player)
};
COMPONENT(Game_12_Player)
