/*
 * Runs a number line game: a card sinks towards the line, the child moves it sideways or lets it
 * fall, and the place where it lands is the answer. Round() takes a Drop from the block, brings
 * its card, waits for Sink() or the clock, and then scores and reports the landing place. Line,
 * tolerance and seconds come from the row at taskLevel, which is set when a block is generated.
 * Right answers send food to a chest, and enough of them bring a fish that eats it.
 */
#include "games/game_1_zs1.h"
#include "backend/subusers.h"
#include "engine/animation/character.h"
#include "engine/data/rounding.h"
#include "engine/input/input.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"

COMPONENT(Game_1_ZS1)

namespace {

/// What the sixteen cards of a block show. Calculations go over a ten or they don't.
struct Level {
    // How many cards of each kind a block gets; every row adds up to sixteen.
    int numbers, quantities, plus, plusOverTen, minus, minusOverTen;
    float seconds;
    int tolerance, line;                // in numbers; where the line ends
};
// The block's level is used as the index, so the order of the rows matters. Levels 0 to 3 have the
// line to 20, 4 to 13 the one to 100, and 14 to 17 the one to 1000.
constexpr Level levels[] = {
    {4, 12, 0, 0, 0, 0, 15, 3, 20},
    {8, 8, 0, 0, 0, 0, 10, 2, 20},
    {6, 8, 2, 0, 0, 0, 10, 2, 20},
    {4, 8, 4, 0, 0, 0, 10, 1, 20},
    {4, 12, 0, 0, 0, 0, 15, 5, 100},
    {8, 8, 0, 0, 0, 0, 10, 5, 100},
    {4, 8, 2, 0, 2, 0, 10, 5, 100},
    {4, 8, 2, 0, 2, 0, 10, 4, 100},
    {6, 6, 4, 0, 0, 0, 10, 4, 100},
    {6, 4, 4, 2, 0, 0, 10, 4, 100},
    {6, 2, 4, 2, 2, 0, 10, 4, 100},
    {6, 0, 2, 4, 4, 0, 10, 4, 100},
    {4, 0, 2, 4, 4, 2, 10, 3, 100},
    {4, 0, 0, 4, 4, 4, 10, 3, 100},
    {16, 0, 0, 0, 0, 0, 15, 40, 1000},
    {12, 0, 4, 0, 0, 0, 15, 30, 1000},
    {12, 0, 2, 0, 2, 0, 10, 25, 1000},
    {10, 0, 0, 3, 0, 3, 10, 20, 1000},
};

constexpr int bringsFish = 8;           // right answers
constexpr float top = 650;              // where the middle of a card begins to sink

/// Any whole number from `first` to below `end` but the one that stands below the middle of the line.
int Draw(int first, int end, int line) {
    // The range must hold some number besides the middle one, or there is nothing to accept.
    return DrawAgainWhile([=](int number) { return number == line / 2; }, [=] { return Random().Exclusive(first, end); });
}

std::string Calculation(int first, const char* sign, int second) { return fmt::format("{} {} {}", first, sign, second); }

bool IsQuantity(const boxClass& card) { return card.p_boxName().ends_with("0er"); }

} // namespace

void Game_1_ZS1::Begin() {
    // The tap and the swipe only set a flag. Sink() reads it while the card sinks, and Round()
    // clears it before that.
    p_script_strahl->MouseDown.Add(this, [this] { m_strahlClick = true; });
    Input::Swiped.Add(this, [this](Input::Direction direction, float length) {
        if (direction == Input::Direction::Down && length > 150) m_strahlClick = true;
    });

    constexpr int experienced = 28, boost = 8;
    Subuser* child = Subusers::ActiveChild();
    // After more than 28 completed games a child starts at level 8 or higher, which means the line
    // to 100. Developers keep their level.
    if (child && !child->developer && child->Settings.Ravolin().completedGamesCount > experienced && m_block->m_level() < boost)
        m_block->m_level(boost);
    // Has to come after the boost: a child lifted from 0 to 8 goes through whole blocks instead of
    // changing level with each card.
    useComfortLevelling = m_block->m_level() == 0;
    Log("COMFORT LEVELLING ({}): {}", m_block->m_level(), useComfortLevelling ? "ON" : "OFF");
}

// ---- the tutorial

Task Game_1_ZS1::TutorialSteps() {
    p_script_strahl->p_maxValue(20);
    co_await Mark();
    Ref<boxClass> number = Example("boxText", {250, 500}, 12);
    co_await Mark();
    // This example is kept in the member, since Fall() and Ground() work on the card there. The
    // other two are only shown and hidden again.
    card = Example("box20HD", {600, 500}, 5);
    co_await Mark();
    Ref<boxClass> calculation = Example("boxTriangle", {950, 500}, 5, "3 + 2");
    co_await Mark();
    Tween(ScaleTo(p_script_strahl->object(), 1.2f), {.time = 1, .loops = 2});

    co_await Mark();
    number->object().Hide();
    calculation->object().Hide();
    p_script_strahl->p_trackedBoxes = {card};
    card->ShowArrows();
    Tween(MoveXTo(card->object(), 800), {.time = 2, .loops = 2});
    // Two loops of two seconds are over by then, so the next tween doesn't pull at the same x.
    co_await Seconds(4);
    Tween(MoveXTo(card->object(), p_script_strahl->GetPositionFromStrahl(5)), {.time = 3});

    co_await Mark();
    card->HideArrows();
    co_await Fall();
    p_script_strahl->ShowCorrectPositions(9.5f, 2);
    co_await Mark();
}

void Game_1_ZS1::ResetTutorialView() {
    TrainingGame::ResetTutorialView();
    p_script_strahl->HideResultStuffIfSkippedInTutorial();
    p_script_strahl->p_trackedBoxes.clear();
}

// ---- the tasks

void Game_1_ZS1::GenerateRandomBlock() {
    // The level is remembered because the block's own one may change while a card is in play. The
    // card is judged by the level it was made for, and NextDrop() sees the difference.
    taskLevel = m_block->m_level();
    const Level& level = levels[taskLevel];
    // The line to 100 starts at 21 and the one to 1000 at 101, so numbers that fit on the next
    // shorter line are left out. The end of the line itself isn't drawn either.
    int line = level.line, first = line == 20 ? 1 : line == 100 ? 21 : 101;
    m_rounds.clear();
    auto add = [&](int count, auto make) {
        while (count-- > 0) m_rounds.push_back(make());
    };
    auto written = [](int number, std::string text) {
        constexpr const char* shapes[] = {"boxText", "boxTriangle", "boxCircle"};
        return Drop{number, std::move(text), shapes[Random().Index(3)]};
    };
    add(level.numbers, [&] {
        int number = Draw(first, line, line);
        return written(number, std::to_string(number));
    });
    add(level.quantities, [&] {
        int number = Draw(first, line, line);
        return Drop{number, std::to_string(number), line == 20 ? "box20HD" : "box100HD"};
    });
    // The result is drawn first and split afterwards, so the number of the card lies on the line.
    // For 47 the first number comes from 40 to 46, as in 43 + 4, and the tens stay the same. A sum
    // of at least 2 leaves room for 1 + 1.
    add(level.plus, [&] {
        int sum = Draw(std::max(first, 2), line, line), a = std::max(Random().Exclusive(sum / 10 * 10, sum), 1);
        return written(sum, Calculation(a, "+", sum - a));
    });
    // For 47, ten is 40 and the first number comes from 30 to 39, so the way to the sum reaches or
    // crosses 40, as in 38 + 9. The second number may be above ten, as in 30 + 17.
    add(level.plusOverTen, [&] {
        int sum = Draw(first, line, line), ten = sum / 10 * 10, a = std::max(Random().Exclusive(ten - 10, ten), 1);
        return written(sum, Calculation(a, "+", sum - a));
    });
    // For a result of 47 the first number comes from 48 to 50, as in 49 - 2, so nothing below the
    // ten is touched.
    add(level.minus, [&] {
        int left = Draw(first, line - 1, line), from = Random().Exclusive(left + 1, left / 10 * 10 + 11);
        return written(left, Calculation(from, "-", from - left));
    });
    // For a result of 47 the first number comes from 50 to 59, as in 52 - 5. It may lie beyond the
    // end of the line, as in 104 - 9, since only the result has to be found there.
    add(level.minusOverTen, [&] {
        int left = Draw(first, line, line), from = left / 10 * 10 + Random().Exclusive(10, 20);
        return written(left, Calculation(from, "-", from - left));
    });
    Random().Shuffle(m_rounds);
}

// With comfort levelling each card follows the last answers: the level moves by the tendency, a
// whole block is made, and one card of it is used. Otherwise a block lasts until it is empty or
// the level has changed.
Game_1_ZS1::Drop Game_1_ZS1::NextDrop() {
    if (useComfortLevelling) {
        m_block->m_level(m_block->m_level() + lastAnswerTendency);
        GenerateRandomBlock();
    } else if (m_rounds.empty() || taskLevel != m_block->m_level()) {
        GenerateRandomBlock();
    }
    Drop next = m_rounds.back();
    m_rounds.pop_back();
    return next;
}

Task Game_1_ZS1::Round() {
    Drop drop = NextDrop();
    co_await BringCard(drop);

    const Level& level = levels[taskLevel];
    card->ShowArrows();
    card->p_draggable = true;
    // Cleared only now, so that a tap made while the card was coming doesn't let it fall at once.
    m_strahlClick = false;
    // The clock has to run before Sink() is asked, as the height of the card is derived from it.
    StartClock(level.seconds);
    co_await AnswerOrTimeUp([this] { return Sink(); });
    card->p_draggable = false;
    card->HideArrows();
    co_await Fall();

    card->ShowNotificationCounter(true);
    // Index 0 is the card in play, the one box that BringCard() gave to the line.
    m_chosenNumber = RoundToEven(p_script_strahl->GetBoxPositions()[0]);
    // The verdict comes from the line and not from the rounded m_chosenNumber, which serves the
    // report and the coaching.
    m_player_correct = p_script_strahl->ShowCorrectPositions(3, level.tolerance)[0];
    // Stays from -1 to 1. A right answer after a wrong one takes it from -1 to 0, so the level
    // rests for one card before it rises.
    lastAnswerTendency = std::clamp(lastAnswerTendency + (m_player_correct ? 1 : -1), -1, 1);
    ShowVerdict();
    Report({{"stimulus", card->p_boxText()}, {"number", card->p_value()}, {"modus", card->p_boxName()}, {"response", m_chosenNumber}});
    co_await Seconds(3);

    if (m_player_correct) {
        // Takes about 4.1 seconds and isn't awaited, so the food is still on its way when the
        // round goes on.
        Start(SpawnFoodToChest());
        co_await Seconds(3);
        // A wrong answer doesn't reset the count: the right ones need not come in a row.
        if (++m_wins == bringsFish) {
            m_wins = 0;
            // The card goes back to the pool only at the end of the round and would otherwise be
            // in view during the meal.
            card->object().Hide();
            Start(FeedFishAllTheFoods());
            co_await Seconds(7);
        }
    }
    // The line lets go of the card before it is returned, so it doesn't go on tracking a box from
    // the pool.
    p_script_strahl->p_trackedBoxes.clear();
    Return(*card);
}

Task Game_1_ZS1::BringCard(Drop drop) {
    Zahlenstrahl& line = *p_script_strahl;
    line.p_maxValue(levels[taskLevel].line);
    float x = Random().Float(line.p_limitXposLeft() + 50, line.p_limitXposRight() - 50);
    card = TakeCard(drop.box, {x, top}, drop.number, drop.text);
    card->p_dragLeftLimit = int(line.p_limitXposLeft());
    card->p_dragRightLimit = int(line.p_limitXposRight());
    card->p_prefab_movingarrows(Pool::Take("MovingArrows")->Need<MovingArrows>());
    line.p_trackedBoxes = {card};

    constexpr float aboveTheSea = 400;
    // Comes down from 400 above its place in 2 seconds. The 2.5 seconds waited below cover that,
    // so the tween and Sink() don't both set the height.
    Tween(MoveYTo(card->object(), card->object().Position().y).From(card->object().Position() + Vec3(0, aboveTheSea)),
          {.time = 2, .ease = Ease::CircOut});
    Sound::PlayOnce(p_audio_waterSplash);
    Loan bubbles = Pool::Take("Bubbles");
    bubbles->Parent(&card->object(), Keep::Local);
    DestroyAfter(&*bubbles, 5);
    co_await Seconds(2.5f);
}

/// The card sinks with the clock and follows the keys. Tells whether the child lets it fall.
bool Game_1_ZS1::Sink() {
    constexpr float keySpeed = 500;
    auto held = [](Key one, Key other) { return Input::IsDown(one) || Input::IsDown(other); };
    // The difference is -1, 0 or 1; keys held on both sides cancel each other out.
    int direction = held(Key::RightArrow, Key::J) - held(Key::LeftArrow, Key::F);
    Zahlenstrahl& line = *p_script_strahl;
    float x = card->Middle().x + direction * keySpeed * FrameTime();
    // The part of the time that is left: 1 puts the middle of the card at `top`, 0.5 halfway down
    // and 0 on the ground.
    float part = gameUi->Clock_GetTimer() / levels[taskLevel].seconds;
    // Only the height is dictated by the clock. The x starts from where the card is now, so
    // dragging and keys work side by side, and both are kept 5 inside the limits.
    card->Middle({std::clamp(x, line.p_limitXposLeft() + 5, line.p_limitXposRight() - 5), Ground() + (top - Ground()) * part});
    return m_strahlClick || Input::WentDown(Key::Space) || Input::WentDown(Key::DownArrow);
}

// The height of the card's middle when it has landed. It depends on the height of the present
// card, so `card` must be set.
float Game_1_ZS1::Ground() const { return p_script_strahl->object().Position().y + 36 + card->p_height() / 2.f; }

Task Game_1_ZS1::Fall() {
    Vec3 place = card->object().Position();
    // The tween moves the position, while the ground is given for the middle. Adding the way the
    // middle still has to go works wherever the two lie to each other.
    place.y += Ground() - card->Middle().y;
    co_await Tween(MoveTo(card->object(), place), {.time = 0.25f, .ease = Ease::QuadIn});
}

void Game_1_ZS1::CheckForCoachingTrigger() {
    constexpr float never = 0;
    bool isWrong = SendCommonTriggers(never);
    if (m_player_correct) TxCoachingManager::SendTrigger(Trigger::All_AnswerCorrectNoTrigger);
    if (!isWrong) return;
    const Level& level = levels[taskLevel];
    // How far the answer lies outside the tolerance. On the line to 100 with a tolerance of 4, 70
    // instead of 63 gives 3; up to 10 counts as close, so up to 14 beside the number.
    int beside = std::abs(m_chosenNumber - card->p_value()) - level.tolerance;
    // The numbers are above zero, so a sign in the text means a calculation.
    if (card->p_boxText().find_first_of("+-") != std::string::npos) TxCoachingManager::SendTrigger(Trigger::ga05_CalculationWrong);
    if (level.line == 20 && IsQuantity(*card)) TxCoachingManager::SendTrigger(Trigger::i1a_Game_1_MengenAuf20erFalsch);
    if (beside <= level.line / 10) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (level.line == 20) TxCoachingManager::SendTrigger(Trigger::i1b_Game_1_20erFalsch);
    if (level.line == 100) TxCoachingManager::SendTrigger(Trigger::i1c_Game_1_100erFalsch);
}

// ---- the reward

Task Game_1_ZS1::SpawnFoodToChest() {
    co_await Seconds(1);
    Loan food = Pool::Take("Food");
    Vec3 chest = m_go_foodTarget->Position();
    food->Position({card->Middle().x, 275, 150});
    // x and y have tweens of their own, which makes an arc. The rise ends after 1 second and the
    // drop starts at 2.1, so they don't meet; the way across is done at 2.5, before the drop ends.
    Tween(MoveXTo(*food, chest.x), {.time = 2.5f, .ease = Ease::CubicOut});
    Tween(MoveYTo(*food, 440), {.time = 1});
    Sound::PlayOnce(p_audio_foodMove);
    co_await Seconds(2.1f);
    co_await Tween(MoveYTo(*food, chest.y), {.time = 1, .ease = Ease::CubicIn});
    Pool::Return(food);
}

Task Game_1_ZS1::FeedFishAllTheFoods() {
    std::vector<Loan> meal;
    for (int i = 0; i < bringsFish; i++) {
        Loan food = Pool::Take("Food");
        food->Position(m_go_foodTarget->Position());
        // The foods line up from x 400 to 750. The last one starts after 1.4 seconds and arrives
        // after 3.9, just before the fish's mouth gets there.
        Tween(MoveTo(*food, {400.f + 50 * i, 400}), {.time = 2.5f, .delay = 0.2f * i, .ease = Ease::CircInOut});
        meal.push_back(food);
    }
    Sound::PlayOnce(p_audio_foodSpawn);
    co_await Seconds(2.5f);

    Loan fish = Pool::Take(Random().Index(2) ? "Fish1" : "Fish2");
    Character& character = fish->Need<Character>();
    character.Play("still");
    fish->Position({1800, 300});
    Sound::PlayOnce(p_audio_fischswim);
    co_await Tween(MoveTo(*fish, {950, 300}), {.time = 1.2f, .ease = Ease::SineOut});
    // Has to end below 520, or the mouth wouldn't reach the food at 400 and the wait below
    // wouldn't end.
    Tween(MoveXTo(*fish, 500), {.time = 1.6f, .ease = Ease::Linear});
    // The fish comes from the right, so it eats from the back of the list, where the food at 750
    // is.
    for (; !meal.empty(); meal.pop_back()) {
        constexpr float mouth = 120;    // before its middle
        co_await Until([&] { return fish->Position().x - mouth < meal.back()->Position().x; });
        Pool::Return(meal.back());
        // The eaten food still counts here, so one hears it at 8, 5 and 2.
        if (meal.size() % 3 == 2) Sound::PlayOnce(p_audio_munch);
    }
    character.Fade("happy");
    Loan heart = Pool::Take("Hearts");
    heart->Position(fish->Position() + Vec3(0, 240, -20));
    co_await Seconds(0.6f);
    co_await Tween(MoveTo(*fish, {-700, 450}), {.time = 1.5f, .ease = Ease::SineIn});
    Pool::Return(heart);
    Pool::Return(fish);
}

// ---- who plays it in trial runs

/// Lets each card fall where its number lies, or as far as possible from there.
class Game_1_Player : public Player {
    Task Play() override {
        auto& game = Need<Game_1_ZS1>();
        Ref<boxClass> card = game.WaitingCard();
        if (!card) co_return;
        co_await Seconds(1.5f);
        Zahlenstrahl& line = *game.p_script_strahl;
        // A wrong answer goes to the far end: 20 for a 5 on the line to 20, and 0 for a 15. That
        // is at least half the line away, beyond the tolerance of any level.
        int right = card->p_value(), wrong = right < line.p_maxValue() / 2 ? line.p_maxValue() : 0;
        co_await Drag(&card->object(), {line.GetPositionFromStrahl(AnswersRight() ? right : wrong), card->Middle().y});
        // The tap sets the flag that Sink() reads, so the card falls without waiting for the
        // clock.
        co_await Tap(&game.p_script_strahl->object());
    }
    SCENE_VALUES(Game_1_Player, Player)
};
COMPONENT(Game_1_Player)
