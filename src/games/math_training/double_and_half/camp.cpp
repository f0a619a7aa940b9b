/*
 * Stages the camp for whoever runs the tasks: spirits, label, four cards and the wood that is
 * earned. Cards are borrowed from Cards at each deal, brought in, marked, taken out of view and at
 * last given back. Marking and moving need dealt cards, since they use the top card without a
 * check. The wood scene runs on as a task of its own after the call returns, and Clear ends it
 * together with the tweens it started.
 */
#include "games/math_training/double_and_half/camp.h"
#include "engine/animation/character.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"

COMPONENT(SpiritCamp)

using math_training::double_and_half::Question;

namespace {

constexpr Vec2 topPlace{600, 570};
constexpr float topScale = 1.25f, answerScale = 0.97f;
// The three answers stand at x = 212, 600 and 988, the middle one right below the top card, and
// rise from y = -130 to 130.
constexpr float firstAnswerX = 212, answerPitch = 388, belowView = -130, answersRise = 260;

constexpr float woodSlides = 1500, woodSeconds = 3;
constexpr float spiritFlies = 2400, carriesAhead = 190;

// Fades only the border and the background; the number or the dots on the card keep their
// strength.
void Pale(boxClass& card, float opacity) {
    card.p_borderColor(card.p_borderColor().WithAlpha(opacity));
    card.p_sprite_background->Alpha(opacity);
}

}  // namespace

void SpiritCamp::Created() {
    // Both homes are read before anything moves. ShowWood and CarryOff move by distances, so they
    // must put things back here first.
    woodHome = allWood->Position();
    spiritHome = multiGeist02->Position();
}

void SpiritCamp::Clear() {
    // Has to come first: a running CarryOff would go on showing and moving the spirit and the
    // logs.
    StopTasks();
    StopSmoke();
    HideLabel();
    ReturnCards();
    for (Object* moved : {allWood.Get(), multiGeist02.Get(), divGeist02.Get()}) {
        Tweens::Stop(*moved);
        moved->Hide();
    }
}

// ---- who asks

void SpiritCamp::HideSpirits() {
    tutGhosts->Hide();
    multiGeisterSprite->Hide();
    divGeisterSprite->Hide();
}

void SpiritCamp::ShowSpirits(bool divide) {
    tutGhosts->Hide();
    multiGeisterSprite->Show(!divide);
    divGeisterSprite->Show(divide);
}

void SpiritCamp::ShowLabel(bool divide) {
    stoneText->Show();
    signMulti->Show(!divide);
    signDivi->Show(divide);
}

// ---- the cards

void SpiritCamp::Deal(const Question& question, CardSet set) {
    // Besides giving back old cards, this has to leave boxesBtm empty, because its size gives the
    // x of the next answer.
    ReturnCards();
    // Tells for one side of the table whether its dots lie in pairs. With PairsAbove the top card
    // gets "box20_02bigger" and the answers "box20bigger". Game_13 recognises dot cards by the
    // "20" in these names.
    auto kind = [&](CardSet inPairs) {
        if (set == CardSet::Digits) return "boxTextBigger";
        return set == inPairs ? "box20_02bigger" : "box20bigger";
    };
    boxTop = Cards::Take(kind(CardSet::PairsAbove), topPlace, question.BoxTop);
    boxTop->object().Scale(0);
    for (int answer : question.answers) {
        Vec2 place{firstAnswerX + answerPitch * boxesBtm.size(), belowView};
        boxesBtm.emplace_back(Cards::Take(kind(CardSet::PairsBelow), place, answer))->object().Scale(answerScale);
    }
}

void SpiritCamp::BringCards(Move top, Move answers) {
    // BackOut swells a little beyond the final size before it settles.
    Tween(ScaleTo(boxTop->object(), topScale), {.time = top.seconds, .delay = top.after, .ease = Ease::BackOut});
    for (auto& box : boxesBtm)
        Tween(MoveYTo(box->object(), belowView + answersRise), {.time = answers.seconds, .delay = answers.after});
}

void SpiritCamp::TakeCardsAway(Move top, Move answers) {
    Tween(ScaleTo(boxTop->object(), 0), {.time = top.seconds, .delay = top.after, .ease = Ease::BackIn});
    for (auto& box : boxesBtm)
        Tween(MoveYTo(box->object(), belowView), {.time = answers.seconds, .delay = answers.after});
}

void SpiritCamp::ReturnCards() {
    // Moves the top card in with the answers and leaves boxTop null, so a second call, or one
    // before the first deal, finds no top card to give back.
    if (boxTop) boxesBtm.push_back(std::exchange(boxTop, nullptr));
    for (auto& box : boxesBtm) {
        Tweens::Stop(box->object());
        // MarkAnswers may have paled the card, and it must not come back like that in a later
        // deal.
        Pale(*box, 1);
    }
    Cards::ReturnAll(boxesBtm);
}

// ---- the answer

void SpiritCamp::ShowCounters() {
    boxTop->ShowNotificationCounter(true);
    for (auto& box : boxesBtm) box->ShowNotificationCounter(true);
}

void SpiritCamp::MarkTop(bool right) {
    if (right) boxTop->ShowGoodBorder();
    else boxTop->ShowBadBorder();
    // After the border is chosen, because Pale changes the alpha of the border colour the card has
    // at that moment.
    Pale(*boxTop, 1);
}

void SpiritCamp::MarkAnswers(int right) {
    for (auto& box : boxesBtm) {
        if (box->p_value() == right) {
            box->ShowGoodBorder();
        } else {
            box->ShowBadBorder();
            Pale(*box, 0.5f);
        }
    }
}

void SpiritCamp::HideMarks() {
    boxTop->HideBorder();
    for (auto& box : boxesBtm) {
        Pale(*box, 1);
        box->HideBorder();
    }
}

void SpiritCamp::Cheer() {
    smoke->object().Show();
    smoke->Restart();
    // Both groups hop, also the hidden one, so nobody needs to know here who has asked.
    for (Object* group : {multiGeisterSprite.Get(), divGeisterSprite.Get()})
        for (Character* spirit : group->AllBelow<Character>()) spirit->Play("happy");
}

// ---- the wood

void SpiritCamp::ShowWood(int count, float seconds) {
    HideSpirits();
    // Shows the first `count` logs; with 0 the counter and the spirit still come.
    for (Object* log : logs->Children()) log->Show(log->Index() < count);
    // The last spirit has pushed the pile away to the left, so it is set back.
    logs->Place({});
    woodCounter->Words(TextToInlineTobixGradient(std::to_string(count)));
    allWood->Position(woodHome);
    allWood->Show();
    Tween(MoveBy(*allWood, {woodSlides, 0, 0}), {.time = woodSeconds});
    // An odd count brings divGeist02, an even one, 0 included, multiGeist02.
    Start(CarryOff(count % 2 == 1 ? divGeist02 : multiGeist02, seconds));
}

Task SpiritCamp::CarryOff(Ref<Object> spirit, float seconds) {
    // Waits exactly as long as the wood slides in.
    co_await Seconds(woodSeconds);
    spirit->Position(spiritHome);
    spirit->Show();
    auto flight = Tween(MoveBy(*spirit, {-spiritFlies, 0, 0}), {.time = seconds, .ease = Ease::SineOut});
    for (; flight.IsRunning(); co_await NextFrame()) {
        Vec3 pile = logs->Position();
        // The pile rests until the spirit is near, then stays 190 ahead of it. With the pile at x
        // = 0, a spirit at 300 leaves it there, and one at 100 pushes it to -90.
        logs->Position({std::min(pile.x, spirit->Position().x - carriesAhead), pile.y, pile.z});
    }
}
