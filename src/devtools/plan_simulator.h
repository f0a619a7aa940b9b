#pragma once
#include "backend/transport/client.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

class Subuser;

/// The scene "PlanSimulator": sixty days of the reading plan for a made-up child, as lines and as a page for the
/// browser. No real child changes by it.
class DTTest : public Component {
public:
    void PlayGames();

private:
    void Started() override;
    void Destroyed() override;
    std::optional<int> NumberIn(const InputField& field);
    void CreateSubuser(int startScore);
    void LoadTrainingplan();
    void BeginPage();
    void GetGames();
    void PlayDay(int least, int most);
    void WritePage();

    Ref<Toggle> exportPlanToDesktop;
    Ref<InputField> score, playedGames;
    Ref<InputField> successQuoteMin, successQuoteMax;  // right answers of a hundred
    Ref<DropDown> dropdown;                            // the training mode
    Ref<Text> output;
    std::string htmlTemplate;     // a text with a place for each colour: {0} …
    std::vector<Colour> colours;  // of the games, in the catalogue's order

    Ref<Subuser> subuser;
    std::vector<std::string> games;  // of the day
    std::string page;

    struct DynamicTrainingLogger;
    std::shared_ptr<DynamicTrainingLogger> logger;
    int gamesPerDayBefore = 0;

    SCENE_VALUES(DTTest, Component, exportPlanToDesktop, score, playedGames, successQuoteMin, successQuoteMax, dropdown,
                 output, htmlTemplate, colours, PlayGames)
};
