/*
 * Puts the hunt's tasks, coins, time bar and tutorial pictures on screen and keeps the little
 * state that belongs to them. A calculation is shown with gaps that the typed digits fill one by
 * one, and the hunt asks `HasGap` to learn when it is complete. Calculation and row share the
 * place of the task: showing one hides the other, and the hunt tells the kind of task by the panel
 * that is shown.
 */
#include "assessment/coin_hunt/coin_hunt_view.h"
#include "engine/data/text.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include <algorithm>
#include <cmath>

COMPONENT(LerntestUiController)

void LerntestUiController::HideAll() {
    HideAllCalculations();
    panelCoins->Hide();
    ShowSkipButton(false);
}

void LerntestUiController::HideAllCalculations() {
    panelCalculation->Hide();
    panelNumRow->Hide();
}

void LerntestUiController::ShowTobixKugel(TobixKugelState state) {
    tobixKugel->Show(state == ShowCenterIdle || state == ShowCenterTalk);
    tobixKugelTopLeft->Show(state == ShowTopLeftIdle || state == ShowTopLeftTalk);
    if (state == Hide) return;
    bool talks = state == ShowCenterTalk || state == ShowTopLeftTalk;
    // Relies on the two `Show` calls above, which leave one ball visible at most.
    Object& ball = tobixKugel->IsShown() ? *tobixKugel : *tobixKugelTopLeft;
    ball.GetBelow<Character>()->Play(talks ? "char_c_talk_neutral" : "char_c_idle_01_neutral");
}

/// By its anchors, so that a gallery still fills a window that changes its size.
void LerntestUiController::MoveBgImageForward() {
    auto read = [this] { return backgroundImage->AnchorLow().x; };
    auto write = [this](float x) { backgroundImage->Anchors({x, 0}, {x + 1, 1}); };
    // One whole width to the left of where the picture stands now: its low anchor goes from 0 to
    // -1, then to -2.
    Tween(ValueTo(*this, read, write, read() - 1), {.time = 2});
    cart->Play("rolls");
}

void LerntestUiController::Announce(const std::string& task) {
    announced->Words(task);
    // Empty words also hide the board around them.
    announced->object().Parent()->Show(!task.empty());
}

void LerntestUiController::FillWaggon(int coins) {
    // Only the change flies: from 10 to 13 coins, 3 are won. An unchanged total, such as a loss at
    // 0, shows nothing.
    int more = coins - std::exchange(coinsInWaggon, coins);
    if (more == 0) return;
    Particles& flying = more > 0 ? *won : *lost;
    flying.burst = std::abs(more);
    // Hidden first, so that the burst starts anew even if the object is still shown from the last
    // one.
    flying.object().Hide();
    flying.object().Show();
    cart->Play("shakes");

    constexpr float hidden = 13, firstCoins = 42, highest = 100;  // places of the heap
    constexpr float halfFull = 40;                                // coins
    // The heap rises ever more slowly and never quite reaches the top: 40 coins give 0.5 and a
    // height of 71, 120 give 0.75 and 85.5.
    float filled = coins / (coins + halfFull);
    Tween(AnchoredMoveYTo(*heap, coins == 0 ? hidden : std::lerp(firstCoins, highest, filled)),
          {.time = 0.6f, .delay = 0.35f});
}

void LerntestUiController::PlayClickSound() {
    clickSounds->pitch = Random().Float(0.7f, 1.3f);
    clickSounds->Play(clickedButton);
}

// ---- a task

void LerntestUiController::ShowSum(std::string first, std::string sign, std::string second, std::string result) {
    panelCalculation->Show();
    panelNumRow->Hide();
    Num1->Words(std::move(first));
    Sign->Words(std::move(sign));
    Num2->Words(std::move(second));
    Equals->Words("=");
    Num3->Words(std::move(result));
}

std::string LerntestUiController::ShowCalculation(int num1, int num2, int num3, CalcSign sign) {
    constexpr const char* signs[] = {"+", "-", ""};
    std::string result = std::to_string(num3);
    // One underscore for each digit of the result, so 12 leaves two gaps. The text returned has
    // the number itself in their place.
    ShowSum(std::to_string(num1), signs[int(sign)], std::to_string(num2), std::string(result.size(), '_'));
    textToFillForCalculation = Num3;
    return Join(std::vector<std::string>{Num1->Words(), Sign->Words(), Num2->Words(), "=", result}, " ");
}

bool LerntestUiController::HasGap() const {
    return textToFillForCalculation && textToFillForCalculation->Words().find('_') != std::string::npos;
}

void LerntestUiController::ShowCalculationNumberEntered(int digit) {
    if (!HasGap()) return;
    std::string typed = textToFillForCalculation->Words();
    // Fills from the left, so digits have to be typed in the order in which they are written.
    typed[typed.find('_')] = char('0' + digit);
    textToFillForCalculation->Words(typed);
}

std::string LerntestUiController::ShowNumRow(const std::vector<int>& numbers) {
    panelNumRow->Show();
    panelCalculation->Hide();
    // The texts are rebuilt only if their number differs. One always stays, as the model for the
    // copies.
    if (textObjects.size() != numbers.size()) {
        for (; textObjects.size() > 1; textObjects.pop_back()) DestroyNow(&textObjects.back()->object());
        Object& model = textObjects[0]->object();
        while (textObjects.size() < numbers.size()) {
            Object& copy = Copy(model, model.Parent());
            // The model may be in the middle of a pulse, whose size the copy would otherwise keep.
            copy.Scale(1);
            textObjects.push_back(&copy.Need<Text>());
        }
    }
    std::vector<std::string> words;
    for (size_t i = 0; i < numbers.size(); i++) textObjects[i]->Words(words.emplace_back(std::to_string(numbers[i])));
    return Join(words, " ");
}

void LerntestUiController::SetBonusCoins(int coins) {
    int places = int(coinImages.size());
    // Checked before the images change: if the coin just above the bonus is still shown, it is
    // being lost now. On the next frame it is hidden, so the sound comes once per coin.
    if (coins >= 1 && coins < places && coinImages[coins]->IsShown()) Sound::PlayOnce(coinMissed, 0.5f);
    for (int place = 0; place < places; place++) coinImages[place]->Show(place == 0 || place < coins);
}

void LerntestUiController::SetLernTestTimeBar(float percent) {
    Rectangle& bar = timeBar->Need<Rectangle>();
    // The full width is taken at the first call, before the bar has ever been shortened.
    if (initialTimeBarSize == 0) initialTimeBarSize = int(bar.Size().x);
    // The hunt passes values below 0 once the bonus time is over; the bar then stays empty. Its
    // colour goes from green to red as it shrinks.
    float left = std::clamp(percent / 100, 0.f, 1.f);
    timeBar->ColourOf({1 - left, left, 0});
    bar.Width(left * initialTimeBarSize);
}

void LerntestUiController::ShowResponse(bool correctAnswer) {
    constexpr int fading = 2;
    // The fade starts after 3 seconds and reaches into the next round, so an earlier one is
    // brought to its end before a new one begins.
    Tweens::Complete(fading);
    if (correctAnswer) Sound::PlayOnce(winSound, 0.5f);
    else Sound::PlayOnce(failSound);
    Tween(FadeTo(correctAnswer ? *win : *fail, 0).From(1), {.time = 1.5f, .delay = 3, .id = fading});
}

// ---- the tutorials

void LerntestUiController::ShowCalculationForTutorial(std::string first, std::string second, std::string result) {
    ShowSum(std::move(first), "+", std::move(second), std::move(result));
}

void LerntestUiController::HideExamples() {
    for (auto& example : {panelAdditionExample, panelSubtractionExample, panelRowExample}) example->Hide();
}

void LerntestUiController::ClearTutorial() {
    HideAll();
    HideExamples();
    panelEndTutorial->Hide();
    cursor->Hide();
    // The tutorials hide both sets of buttons for a while, and the hunt needs them whatever the
    // moment of the skip.
    panelButtonNumbers->Show();
    panelButtonYesNo->Show();
}

// Exactly one flag goes up; `WantsItAgain` waits for either and takes them down.
void LerntestUiController::OnTutorialButton(bool end) {
    panelEndTutorial->Hide();
    endTutorial = end;
    repeatTutorial = !end;
}
