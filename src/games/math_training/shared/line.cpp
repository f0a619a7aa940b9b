/*
 * Turns places over the line into numbers and back, marks where the tracked cards lie and judges
 * them. Created makes one coloured marker for each possible card, and LateFrame moves these under
 * the cards in every frame. ShowCorrectPositions reads the numbers from GetBoxPositions, compares
 * them with the values of the cards and puts up a copy of `answer` for each card over the line; a
 * task removes these copies later. Markers, colours and results all use the index of the card in
 * p_trackedBoxes.
 */
#include "games/math_training/shared/line.h"
#include "engine/scene/pool.h"
#include "engine/tweens/tween.h"
#include "framework/numbers/place_values.h"
#include <algorithm>
#include <cmath>

COMPONENT(Zahlenstrahl)

constexpr Colour colours[] = {{0.93f, 0.88f, 0.6f}, {0.93f, 0.72f, 0.6f}, {0.4f, 0.9f, 1}};  // one for each card

void Zahlenstrahl::Created() {
    strahl = object().Child("strahl")->Get<Sprite>();
    marker = object().Child("marker");
    answer = object().Child("answer");
    for (int i = 0; i < int(std::size(colours)); i++) markers.push_back(&CopyOf(*marker, StrongColourOfCard(i)));
    p_maxValue(m_maxValue);
}

Object& Zahlenstrahl::CopyOf(Object& part, Colour colour) {
    Object& copy = Copy(part, &object());
    // The marker and the answer have different parts, so names that are not there are passed over.
    // Each part takes the colour but keeps its own alpha.
    for (const char* name : {"line", "arrow", "tick", "area"})
        if (Object* coloured = copy.Child(name))
            coloured->Need<Sprite>().ColourOf(colour.WithAlpha(coloured->Need<Sprite>().Alpha()));
    return copy;
}

void Zahlenstrahl::p_maxValue(int value) {
    m_maxValue = value;
    for (auto [label, number] : {std::pair{"left", 0}, {"center", value / 2}, {"right", value}})
        object().Child(label)->Need<Text>().Words(TextToInlineTobixGradient(std::to_string(number)));
}

void Zahlenstrahl::Follow(std::vector<Ref<boxClass>> cards) {
    p_trackedBoxes = std::move(cards);
    for (auto& card : p_trackedBoxes) {
        card->p_dragLeftLimit = int(p_limitXposLeft());
        card->p_dragRightLimit = int(p_limitXposRight());
        card->p_prefab_movingarrows(Pool::Take("txr/boxes/MovingArrows")->Need<MovingArrows>());
    }
}

Colour Zahlenstrahl::StrongColourOfCard(int index) {
    Colour pale = colours[index];
    float lightest = std::max({pale.r, pale.g, pale.b});
    // The lightest part becomes 1 and the others fall off steeply: {0.4, 0.9, 1} turns into about
    // {0.03, 0.66, 1}.
    auto deepen = [lightest](float part) { return std::pow(part / lightest, 4.f); };
    return {deepen(pale.r), deepen(pale.g), deepen(pale.b)};
}

// ---- places

float Zahlenstrahl::GetPositionFromStrahl(float number) const {
    return p_limitXposLeft() + (p_limitXposRight() - p_limitXposLeft()) / m_maxValue * number;
}

bool Zahlenstrahl::BoxIsOnTopOfZahlenstrahl(const boxClass& box) const {
    // The ends themselves do not count, so a number found for a card is always above 0 and cannot
    // be mistaken for the -1 of GetBoxPositions.
    return box.Middle().x > p_limitXposLeft() && box.Middle().x < p_limitXposRight();
}

bool Zahlenstrahl::AllBoxesHaveValidPositions() const {
    return std::ranges::all_of(p_trackedBoxes, [&](auto& box) { return BoxIsOnTopOfZahlenstrahl(*box); });
}

std::vector<float> Zahlenstrahl::GetBoxPositions() const {
    std::vector<float> positions;
    for (auto& box : p_trackedBoxes) {
        float fromZero = box->Middle().x - p_limitXposLeft(), length = p_limitXposRight() - p_limitXposLeft();
        positions.push_back(BoxIsOnTopOfZahlenstrahl(*box) ? fromZero * m_maxValue / length : -1);
    }
    return positions;
}

// ---- where the cards lie

void Zahlenstrahl::LateFrame() {
    // Goes through the markers rather than the cards, so that those without a card are hidden too.
    for (size_t i = 0; i < markers.size(); i++) {
        boxClass* box = i < p_trackedBoxes.size() ? p_trackedBoxes[i].Get() : nullptr;
        bool isActive = box && box->IsActive(), isOver = isActive && BoxIsOnTopOfZahlenstrahl(*box);
        if (isActive && !box->p_showBorder()) {
            box->p_borderColor(colours[i]);
            box->p_showBorder(true);
        }
        markers[i]->Show(isOver);
        markers[i]->Child("glow")->Show(invites);
        if (!isOver) continue;
        Vec3 foot = object().Position();
        markers[i]->Position({box->Middle().x, foot.y, markers[i]->Position().z});
        Sprite& line = markers[i]->Child("line")->Need<Sprite>();
        // Reaches from the line to the lower edge of the card: with its middle at 200, a height of
        // 80 and the line at 50, that is 110. A card lying lower gives 0 instead of a negative
        // size.
        line.Size({line.Size().x, std::max(box->Middle().y - box->p_height() / 2 - foot.y, 0.f)});
    }
}

// ---- where they should lie

std::vector<bool> Zahlenstrahl::ShowCorrectPositions(float seconds, int Konfidenzintervall) {
    HideResultStuffIfSkippedInTutorial();
    std::vector<bool> judged;
    std::vector<float> positions = GetBoxPositions();
    for (size_t i = 0; i < positions.size(); i++) {
        boxClass& card = *p_trackedBoxes[i];
        // The first test is needed because -1 could fall within the tolerance: for a card of value
        // 1 and a tolerance of 2 the distance would be just 2.
        judged.push_back(positions[i] >= 0 && std::abs(positions[i] - card.p_value()) <= Konfidenzintervall);
        if (positions[i] >= 0) ShowAnswer(int(i), Konfidenzintervall, judged.back());
    }
    // This runs on by itself, so the caller gets the verdicts at once while the answers are still
    // to be seen.
    Start(RemoveAnswers(seconds));
    return judged;
}

void Zahlenstrahl::ShowAnswer(int index, int tolerance, bool right) {
    const boxClass& card = *p_trackedBoxes[index];
    Object& shown = CopyOf(*answer, colours[index]);
    answers.push_back(&shown);
    shown.Show();
    float place = GetPositionFromStrahl(card.p_value());
    // The area is cut off at the ends of the line. For 1 with a tolerance of 2 it goes from 0 to
    // 3, so its middle is at 1.5 while the arrow points at 1.
    float left = GetPositionFromStrahl(std::max(card.p_value() - tolerance, 0));
    float end = GetPositionFromStrahl(std::min(card.p_value() + tolerance, m_maxValue));

    auto put = [&](const char* part, float x) -> Object& {
        Object& object = *shown.Child(part);
        object.Show();
        object.Position({x, object.Position().y, object.Position().z});
        return object;
    };
    Sprite& area = put("area", (left + end) / 2).Need<Sprite>();
    constexpr float lowerBy = 15;  // than the one before, and before it: areas that overlap can be told apart
    area.Size({end - left, area.Size().y - lowerBy * index});
    area.object().Position(area.object().Position() - Vec3(0, 0, index * 0.5f));
    put("glow", place);
    // The arrow stands at the right place, but the verdict stands where the child laid the card.
    // Both grow from nothing to the scale they have in the scene.
    for (Object* grows : {&put("arrow", place), &put(right ? "ok" : "bad", card.Middle().x)})
        Tween(ScaleTo(*grows, grows->Scale()).From(0.f), {.time = 0.75f, .ease = Ease::BackOut});
}

Task Zahlenstrahl::RemoveAnswers(float seconds) {
    co_await Seconds(seconds);
    ClearAnswers();
}

void Zahlenstrahl::ClearAnswers() {
    for (auto& shown : answers) Destroy(shown.Get());
    answers.clear();
}

void Zahlenstrahl::HideResultStuffIfSkippedInTutorial() {
    StopTask<&Zahlenstrahl::RemoveAnswers>();  // it would take away the next ones
    ClearAnswers();
}
