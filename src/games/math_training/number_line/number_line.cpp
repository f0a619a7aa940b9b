#include "games/math_training/number_line/number_line.h"
#include "app/sound/voice.h"
#include "backend/children/subusers.h"
#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/data/rounding.h"
#include "engine/input/input.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/player.h"
#include "framework/tutorial/tutorial_hand_cursor.h"

COMPONENT(Game_1_ZS1)

namespace {

/// What the sixteen cards of a block show. Calculations go over a ten or they don't.
struct Level {
    int numbers, quantities, plus, plusOverTen, minus, minusOverTen;
    float seconds;
    int tolerance, line;  // in numbers; where the line ends
};
constexpr Level levels[] = {
    {4, 12, 0, 0, 0, 0, 15, 3, 20},    {8, 8, 0, 0, 0, 0, 10, 2, 20},     {6, 8, 2, 0, 0, 0, 10, 2, 20},
    {4, 8, 4, 0, 0, 0, 10, 1, 20},     {4, 12, 0, 0, 0, 0, 15, 5, 100},   {8, 8, 0, 0, 0, 0, 10, 5, 100},
    {4, 8, 2, 0, 2, 0, 10, 5, 100},    {4, 8, 2, 0, 2, 0, 10, 4, 100},    {6, 6, 4, 0, 0, 0, 10, 4, 100},
    {6, 4, 4, 2, 0, 0, 10, 4, 100},    {6, 2, 4, 2, 2, 0, 10, 4, 100},    {6, 0, 2, 4, 4, 0, 10, 4, 100},
    {4, 0, 2, 4, 4, 2, 10, 3, 100},    {4, 0, 0, 4, 4, 4, 10, 3, 100},    {16, 0, 0, 0, 0, 0, 15, 40, 1000},
    {12, 0, 4, 0, 0, 0, 15, 30, 1000}, {12, 0, 2, 0, 2, 0, 10, 25, 1000}, {10, 0, 0, 3, 0, 3, 10, 20, 1000},
};

constexpr int bringsFish = 8;  // right answers

/// Any whole number from `first` to below `end` but the one that stands below the middle of the line.
int Draw(int first, int end, int line) {
    return DrawAgainWhile([=](int number) { return number == line / 2; },
                          [=] { return Random().Exclusive(first, end); });
}

std::string Calculation(int first, const char* sign, int second) {
    return fmt::format("{} {} {}", first, sign, second);
}

}  // namespace

void Game_1_ZS1::Begin() {
    p_script_strahl->MouseDown.Add(this, &Game_1_ZS1::TouchLine);
    Input::Swiped.Add(this, [this](Input::Direction direction, float length) {
        if (direction == Input::Direction::Down && length > 150) m_strahlClick = true;
    });
    Input::Released.Add(this, &Game_1_ZS1::LetGoAt);

    constexpr int experienced = 28, boost = 8;
    Subuser* child = Subusers::ActiveChild();
    if (child && !child->developer && child->Settings.Ravolin().completedGamesCount > experienced &&
        m_block->m_level() < boost)
        m_block->m_level(boost);
}

// ---- the tutorial

Task Game_1_ZS1::TutorialSteps() {
    p_script_strahl->p_maxValue(20);
    co_await Mark();
    Ref<boxClass> number = Example("boxText", {250, 500}, 12);
    co_await Mark();
    card = Example("box20HD", {600, 500}, 5);
    co_await Mark();
    Ref<boxClass> calculation = Example("boxTriangle", {950, 500}, 5, "3 + 2");
    co_await Mark();
    Tween(ScaleTo(p_script_strahl->object(), 1.2f), {.time = 1, .loops = 2});

    co_await Mark();
    Cards::Shrink(*number);
    Cards::Shrink(*calculation);
    p_script_strahl->p_trackedBoxes = {card};
    p_script_strahl->invites = true;
    card->ShowArrows();
    TutorialHandCursor& hand = *TutorialHandCursor::instance;
    hand.MoveToTransform(card->object(), 1);
    co_await Seconds(1);
    hand.ClickAndHoldAnimation(true);
    for (float x : {800.f, p_script_strahl->GetPositionFromStrahl(5)}) {
        constexpr float seconds = 2.5f;
        hand.MoveToTransform(card->object(), seconds, int(x - card->Middle().x));
        co_await Tween(MoveXTo(card->object(), x), {.time = seconds});
    }
    hand.ClickAndHoldAnimation(false);

    card->HideArrows();
    Object& line = p_script_strahl->object();
    hand.MoveToTransformAndStartClickLoop(line, 1, int(card->Middle().x - line.Position().x));
    TaskHandle practice = Start(Practise());

    co_await Mark();
    LocalizationManager::Pause();
    co_await Until([practice] { return !practice.IsRunning(); });
    LocalizationManager::Resume();
    p_script_strahl->ShowCorrectPositions(9.5f, 2);
    co_await Mark();
}

/// The child lets the first card fall itself.
Task Game_1_ZS1::Practise() {
    isWaiting = true;
    m_strahlClick = false;
    invitation->Show();
    co_await Until([this] { return IsLetGo(); });
    invitation->Hide();
    isWaiting = false;
    TutorialHandCursor::instance->HideCursorToBottomOfScreen();
    co_await Fall();
}

void Game_1_ZS1::ResetTutorialView() {
    StopTask("Practise");
    invitation->Hide();
    isWaiting = false;
    TrainingGame::ResetTutorialView();
    p_script_strahl->HideResultStuffIfSkippedInTutorial();
    p_script_strahl->p_trackedBoxes.clear();
}

// ---- the tasks

void Game_1_ZS1::GenerateRandomBlock() {
    taskLevel = m_block->m_level();
    const Level& level = levels[taskLevel];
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
    add(level.plus, [&] {
        auto isFullTen = [](int sum) { return sum % 10 == 0; };
        int sum = DrawAgainWhile(isFullTen, [&] { return Random().Exclusive(std::max(first, 2), line); });
        int a = std::max(Random().Exclusive(sum / 10 * 10, sum), 1);
        return written(sum, Calculation(a, "+", sum - a));
    });
    add(level.plusOverTen, [&] {
        int sum = Draw(first, line, line), ten = sum / 10 * 10, a = std::max(Random().Exclusive(ten - 10, ten), 1);
        return written(sum, Calculation(a, "+", sum - a));
    });
    add(level.minus, [&] {
        int left = Draw(first, line - 1, line), from = Random().Exclusive(left + 1, left / 10 * 10 + 11);
        return written(left, Calculation(from, "-", from - left));
    });
    add(level.minusOverTen, [&] {
        int left = Draw(first, line, line), from = left / 10 * 10 + Random().Exclusive(10, 20);
        return written(left, Calculation(from, "-", from - left));
    });
    Random().Shuffle(m_rounds);
}

Game_1_ZS1::Drop Game_1_ZS1::NextDrop() {
    if (ComfortLevelling() || m_rounds.empty() || taskLevel != m_block->m_level()) GenerateRandomBlock();
    Drop next = m_rounds.back();
    m_rounds.pop_back();
    return next;
}

Task Game_1_ZS1::Round() {
    Drop drop = NextDrop();
    co_await BringCard(drop);

    const Level& level = levels[taskLevel];
    card->ShowArrows();
    isWaiting = true;
    invitation->Show(!knowsHow);
    StartClock(level.seconds);
    co_await AnswerOrTimeUp([this] {
        Sink();
        return IsLetGo();
    });
    knowsHow = knowsHow || !gameUi->p_clock_timeisup();
    invitation->Hide();
    isWaiting = card->p_draggable = false;
    card->HideArrows();
    co_await Fall();

    card->ShowNotificationCounter(true);
    m_chosenNumber = RoundToEven(p_script_strahl->GetBoxPositions()[0]);
    m_player_correct = p_script_strahl->ShowCorrectPositions(3, level.tolerance)[0];
    ShowVerdict();
    Report({{"stimulus", card->p_boxText()},
            {"number", card->p_value()},
            {"modus", card->p_boxName()},
            {"response", m_chosenNumber}});
    co_await Seconds(3);

    if (m_player_correct) {
        Start(SpawnFoodToChest());
        co_await Seconds(3);
        if (int(food.size()) == bringsFish) {
            card->object().Hide();
            co_await FeedFishAllTheFoods();
        }
    }
    p_script_strahl->p_trackedBoxes.clear();
    Cards::Return(*card);
}

Task Game_1_ZS1::BringCard(Drop drop) {
    Zahlenstrahl& line = *p_script_strahl;
    const Level& level = levels[taskLevel];
    ShowLine(level.line);
    card = Cards::Take(drop.box, {}, drop.number, drop.text);
    float left = line.p_limitXposLeft(), place = line.GetPositionFromStrahl(drop.number);
    float reach = line.GetPositionFromStrahl(level.tolerance) - left;
    auto isRight = [=](float x) { return std::abs(x - place) <= reach; };  // who does nothing shall not be
    float rim = std::max(50.f, card->p_width() / 2 + 60 - left);           // it is seen whole on narrow screens, too
    cameAt = DrawAgainWhile(isRight, [&] { return Random().Float(left + rim, line.p_limitXposRight() - rim); });
    card->Middle({cameAt, Top()});
    card->p_draggable = true;
    m_strahlClick = false;
    card->p_dragLeftLimit = int(line.p_limitXposLeft());
    card->p_dragRightLimit = int(line.p_limitXposRight());
    card->p_prefab_movingarrows(Pool::Take("txr/boxes/MovingArrows")->Need<MovingArrows>());
    line.p_trackedBoxes = {card};
    line.invites = false;

    constexpr float aboveTheSea = 400;
    Tween(MoveYTo(card->object(), card->object().Position().y).From(card->object().Position() + Vec3(0, aboveTheSea)),
          {.time = 2, .ease = Ease::CircOut});
    Sound::PlayOnce(p_audio_waterSplash);
    Loan bubbles = Pool::Take("txr/number_line/Bubbles");
    bubbles->Parent(&card->object(), Keep::Local);
    DestroyAfter(&*bubbles, 5);
    co_await Seconds(2.5f);
}

/// When the line goes further than before, one sees and hears it.
void Game_1_ZS1::ShowLine(int greatest) {
    Zahlenstrahl& line = *p_script_strahl;
    if (line.p_maxValue() == greatest) return;
    line.p_maxValue(greatest);
    LocalizationManager::PlayOneShot("txr/games/line_to_" + std::to_string(greatest));
    Tween(PunchScale(*line.object().Child("right"), {0.5f, 0.5f, 0}, 4), {.time = 2});
}

/// The card goes to where the line is touched. After it was moved, a finger that comes down at its arrow leaves it
/// there.
void Game_1_ZS1::TouchLine(float x) {
    m_strahlClick = true;
    if (!card || !card->p_draggable) return;
    constexpr float finger = 50;
    float at = card->Middle().x;
    if (WasMoved() && std::abs(x - at) < finger) return;
    Tween(MoveXTo(card->object(), card->object().Position().x + Inside(x) - at), {.time = 0.25f});
}

/// A card can also be pulled down to its place. One that the finger has missed comes there.
void Game_1_ZS1::LetGoAt(const Press& press) {
    Object& line = p_script_strahl->object();
    Vec2 end = Input::PlaceFor(line, press.pixels);
    constexpr float close = 60;
    if (end.y > line.Position().y + close) return;
    if (isHeld) m_strahlClick = true;
    else TouchLine(end.x);
}

void Game_1_ZS1::LateFrame() { isHeld = card && Input::Held() == &card->object(); }

/// At the very end a card would not lie on the line any more.
float Game_1_ZS1::Inside(float x) const {
    constexpr float rim = 5;
    return std::clamp(x, p_script_strahl->p_limitXposLeft() + rim, p_script_strahl->p_limitXposRight() - rim);
}

bool Game_1_ZS1::IsLetGo() const {
    return m_strahlClick || Input::WentDown(Key::Space) || Input::WentDown(Key::DownArrow);
}

/// The card sinks with the clock and follows the keys.
void Game_1_ZS1::Sink() {
    constexpr float keySpeed = 500;
    auto held = [](Key one, Key other) { return Input::IsDown(one) || Input::IsDown(other); };
    int direction = held(Key::RightArrow, Key::J) - held(Key::LeftArrow, Key::F);
    float x = card->Middle().x + direction * keySpeed * FrameTime();
    float part = gameUi->Clock_GetTimer() / levels[taskLevel].seconds;
    card->Middle({Inside(x), Ground() + (Top() - Ground()) * part});
    p_script_strahl->invites = WasMoved();  // before, the light would seem to tell the answer
}

float Game_1_ZS1::Top() const {
    constexpr float faces = 765;  // so far down they hang; a large card begins below them
    return std::min(650.f, faces - card->p_height() / 2.f);
}

float Game_1_ZS1::Ground() const {
    constexpr float aboveLine = 36;  // the mark of the answer stays in sight
    return p_script_strahl->object().Position().y + aboveLine + card->p_height() / 2.f;
}

Task Game_1_ZS1::Fall() {
    float y = card->object().Position().y + Ground() - card->Middle().y;
    co_await Tween(MoveYTo(card->object(), y), {.time = 0.25f, .ease = Ease::QuadIn});
}

void Game_1_ZS1::CheckForCoachingTrigger() {
    constexpr float never = 0;
    bool isWrong = SendCommonTriggers(never);
    if (m_player_correct) TxCoachingManager::SendTrigger(Trigger::All_AnswerCorrectNoTrigger);
    if (!isWrong) return;
    const Level& level = levels[taskLevel];
    int beside = std::abs(m_chosenNumber - card->p_value()) - level.tolerance;
    if (card->p_boxText().find_first_of("+-") != std::string::npos)
        TxCoachingManager::SendTrigger(Trigger::ga05_CalculationWrong);
    if (level.line == 20 && card->p_boxName().ends_with("0er"))
        TxCoachingManager::SendTrigger(Trigger::i1a_Game_1_MengenAuf20erFalsch);
    if (beside <= level.line / 10) TxCoachingManager::SendTrigger(Trigger::ga01_close);
    if (level.line == 20) TxCoachingManager::SendTrigger(Trigger::i1b_Game_1_20erFalsch);
    if (level.line == 100) TxCoachingManager::SendTrigger(Trigger::i1c_Game_1_100erFalsch);
}

// ---- the reward

/// A crumb of food flies onto the heap on the chest.
Task Game_1_ZS1::SpawnFoodToChest() {
    int number = int(food.size());
    Loan crumb = food.emplace_back(Pool::Take("txr/number_line/Food"));
    Particles& trail = *crumb->GetBelow<Particles>();
    trail.emits = true;
    Vec3 from(card->Middle(), 150), chest = m_go_foodTarget->Position();
    Vec3 place = chest + (number < 5 ? Vec3(30.f * (number - 2), 76, -10) : Vec3(30.f * (number - 6), 100, -5));
    Sound::PlayOnce(p_audio_foodMove);
    crumb->Position(from);
    Tween(MoveXTo(*crumb, place.x), {.time = 2.5f, .ease = Ease::CubicOut});
    co_await Tween(MoveYTo(*crumb, 440), {.time = 1});
    co_await Tween(MoveYTo(*crumb, place.y), {.time = 1.5f, .ease = Ease::BounceOut});
    crumb->Position(place);
    trail.emits = false;
}

Task Game_1_ZS1::FeedFishAllTheFoods() {
    Sound::PlayOnce(p_audio_foodSpawn);
    for (int i = 0; i < int(food.size()); i++)
        Tween(MoveTo(*food[i], {400.f + 50 * i, 400}), {.time = 2.5f, .delay = 0.2f * i, .ease = Ease::CircInOut});
    co_await Seconds(2.5f);

    Loan fish = Pool::Take(Random().Index(2) ? "txr/number_line/Fish1" : "txr/number_line/Fish2");
    Character& character = fish->Need<Character>();
    character.Play("still");
    fish->Position({1800, 300});
    Sound::PlayOnce(p_audio_fischswim);
    co_await Tween(MoveTo(*fish, {980, 300}), {.time = 1.5f, .ease = Ease::SineOut});
    Tween(MoveXTo(*fish, 480), {.time = 1.5f, .ease = Ease::Linear});
    for (; !food.empty(); food.pop_back()) {
        constexpr float mouth = 120;  // before its middle
        co_await Until([&] { return fish->Position().x - mouth < food.back()->Position().x; });
        Pool::Return(food.back());
        if (food.size() % 3 == 2) Sound::PlayOnce(p_audio_munch);
    }
    character.Fade("happy");
    Loan hearts = Pool::Take("txr/number_line/Hearts");
    hearts->Position(fish->Position() + Vec3(0, 240, -20));
    co_await Seconds(0.8f);
    co_await Tween(MoveTo(*fish, {-700, 450}), {.time = 1.5f, .ease = Ease::SineIn});
    Pool::Return(hearts);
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
        int right = card->p_value(), wrong = right < line.p_maxValue() / 2 ? line.p_maxValue() : 0;
        if (card->p_draggable)
            co_await Drag(&card->object(),
                          {line.GetPositionFromStrahl(AnswersRight() ? right : wrong), card->Middle().y});
        co_await Press(Key::Space);
    }
    SCENE_VALUES(Game_1_Player, Player)
};
COMPONENT(Game_1_Player)
