#pragma once
#include "app/texts/text_asset.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/interface/widgets.h"

class Subuser;

/// A child's card: its animal, its name, and a large button that begins its day. The rest is for those who can read.
class TxChildData : public Component {
public:
    int index = 0;  // in the account's list of children
    Subuser& Child() const;
    void ShowChild();  // as it is now
    void UnrollFlag();
    void Play();
    void OnShowKidDashboard();
    void StartBadgeBook();

private:
    void Created() override;
    bool MayOpen() const;
    Task BeginDay();
    void ShowDay();
    std::string SeenBadgeKey() const;  // of the preference with its newest badge when it last opened its book here

    Ref<Text> childName, childDay, childCoins;
    Ref<Sprite> childIcon, dayPicture;  // the sun, or the moon after the day's games
    Ref<Object> childDayContainer;
    Ref<Button> childPlay, pencil, dashboardButton;
    Ref<Object> isSchoolKidBlocker;  // a sign in place of pencil and results: those are the school's business
    Ref<Object> flagAndBadge;
    Ref<Object> badgeParticles;            // there is a new badge in the book
    Ref<Sprite> progressBar, badgeSprite;  // how near the next badge is; the latest one
    Ref<LocManTextAsset> badgeTitle;
    Colour nameColour, dayColour;  // as the card has them
    std::uint64_t childId = 0;     // whom the card shows
    double shown = 0;              // when the card was filled, by real time

    SCENE_VALUES(TxChildData, Component, childName, childDay, childCoins, childIcon, dayPicture, childDayContainer,
                 pencil, childPlay, dashboardButton, isSchoolKidBlocker, flagAndBadge, progressBar, badgeSprite,
                 badgeTitle, badgeParticles, Play)
};

/// The cards of the account's children, as many at once as there are slots; buttons and swipes turn to the others.
class TxChildPage : public Component, public PressHandler {
public:
    void SetupPage(int page);  // behind the last page comes the first one
    void NextPage() { Turn(1); }
    void PreviousPage() { Turn(-1); }

    TaskHandle day;  // of the child whose card was tapped first: it begins, and no card opens anything meanwhile

private:
    void Started() override;
    bool TakesDrag() const override { return true; }
    bool FillsRectangle() const override { return true; }
    void DragBegan(const Press& press) override;
    void DragEnded(const Press& press) override;
    int Pages() const;
    void Turn(int by);

    Ref<Object> cards;  // moves out and in
    std::vector<Ref<TxChildData>> childItems;
    Ref<Object> hello, whoIsNext,
        goodNight;                   // until a child has played all its games of today, until all have, and then
    Ref<Object> pageIndicatorGroup;  // a point for each page; the first one is the model
    std::vector<Ref<Object>> pageNavigation;
    int currentPage = 0;

    SCENE_VALUES(TxChildPage, Component, cards, childItems, hello, whoIsNext, goodNight, pageIndicatorGroup,
                 pageNavigation, NextPage, PreviousPage)
};
