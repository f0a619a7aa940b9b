#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/drawing/text.h"
#include "engine/interface/press.h"

class SwipePageSnap;

/// "InfoMainPage": the help, as a picture book. Its main page has a button for each topic; shown with a topic, and
/// perhaps a slide, it opens there:
///
///     VelmorMsgBox::Show(VelmorMsgBox::InfoMainPage, {}, {int(InfoSubPage_Tagesablauf_Slide), 4});
///
/// A slide is a template in "tx/info/", named like its topic with "01", "02" and so on. One that hides itself is left
/// out: so a school reads nothing about cards.
class VelmorMessageBoxInfomenu : public Component {
public:
    enum InfoSubpages {
        InfoSubPage_Email_Slide,
        InfoSubPage_Kosten_Slide,       // what it costs
        InfoSubPage_Lerntest_Slide,     // the coin hunt
        InfoSubPage_Tagesablauf_Slide,  // a child's day
        InfoSubPage_Test_Slide,
        InfoSubPage_Menu_Slide,
        None,
        InfoSubPage_TestSipuna_Slide
    };

    void OnSwitchToSubpanel(int topic);
    void OnCloseButton();  // back to where one came from: the main page, or out of the box

private:
    void Started() override;
    void SwitchToSubpanel(const std::string& topic, int slide);
    void DeleteOldSubslideContent();
    Task WaitFrameAndScrollToPage(int slide);

    Ref<VelmorMessageboxCanvas> msgBox;
    Ref<VelmorMessageboxPanel> overviewPanel, activeSubpagePanel;
    Ref<SwipePageSnap> activeSubpagePanelSwiper;
    Ref<Rectangle> activeSubpageSlideContent;
    Ref<Object> activeSubpageLastSlide;  // the model of the slide that ends every topic
    bool cameFromContextsensitiveButton = false;

    SCENE_VALUES(VelmorMessageBoxInfomenu, Component, msgBox, overviewPanel, activeSubpagePanel,
                 activeSubpagePanelSwiper, activeSubpageSlideContent, activeSubpageLastSlide, OnSwitchToSubpanel,
                 OnCloseButton)
};
BOOST_DESCRIBE_ENUM(VelmorMessageBoxInfomenu::InfoSubpages, InfoSubPage_Email_Slide, InfoSubPage_Kosten_Slide,
                    InfoSubPage_Lerntest_Slide, InfoSubPage_Tagesablauf_Slide, InfoSubPage_Test_Slide,
                    InfoSubPage_Menu_Slide, None, InfoSubPage_TestSipuna_Slide)

/// Beside a `Text`: a tap on its <link=emailLink> begins a mail to the help desk.
class VelmorMessageBoxInfoSubMenuZendeskScript : public Component, public PressHandler {
private:
    bool FillsRectangle() const override { return true; }
    void Clicked(const Press& press) override;

    std::string email, subject;

    SCENE_VALUES(VelmorMessageBoxInfoSubMenuZendeskScript, Component, email, subject)
};
