/*
 * Opens message boxes from a small template and follows them through fading, answering, turning
 * pages and closing. `BoxTest` freezes the scene's clock, so whatever moves here has to run on
 * real time. It also writes the box events into `told`, in their order, while the handle from
 * `Show` tells whether the caller is still waiting.
 */
#include "app/message_boxes/message_box.h"
#include "app_test.h"
#include "engine/interface/widgets.h"

namespace {

/// A box with two pages and all the buttons that a box can have; the scene behind it is frozen.
struct BoxTest : AppTest {
    BoxTest() {
        // Both names get the same template. A box of another name has none and fails to load,
        // which the last case uses.
        for (const char* name : {"AddChild", "RateUs"})
            SceneFile::GiveTemplate(std::string("tx/boxes/") + name, R"box({
            "name": "box", "Canvas": {}, "VelmorMessageboxCanvas": { "startingPanel": "first", "fadeOutBg": "dim" },
            "children": [
                { "name": "dim", "Sprite": { "colour": "#00000080" } },
                { "name": "first", "CanvasGroup": {}, "VelmorMessageboxPanel": {}, "children": [
                    { "name": "yes", "Button": { "click": ["box/VelmorMessageboxCanvas.OnResponseOkYes", "box/VelmorMessageboxCanvas.OnEndMessageBox"] } },
                    { "name": "no", "Button": { "click": "box/VelmorMessageboxCanvas.OnResponseNoCancel" } },
                    { "name": "next", "Button": { "click": "box/VelmorMessageboxCanvas.OnShowPanel(second)" } } ] },
                { "name": "second", "active": false, "CanvasGroup": {}, "VelmorMessageboxPanel": {} },
                { "name": "on all pages", "Rectangle": {} } ] })box");
        VelmorMessagebox::OnShowMessagebox.Add(nullptr, [this](auto& name) { told += "shown " + name + ", "; });
        VelmorMessageboxCanvas::OnSwitchPanel.Add(nullptr, [this](auto& name) { told += "page " + name + ", "; });
        VelmorMessageboxCanvas::OnCloseMessagebox.Add(nullptr, [this](auto& name) { told += "closed " + name + ", "; });
        Clock::Scale(0);
    }
    // The event lists are static and would outlive the test, while their listeners point to it.
    ~BoxTest() override {
        VelmorMessagebox::OnShowMessagebox.Clear();
        VelmorMessageboxCanvas::OnSwitchPanel.Clear();
        VelmorMessageboxCanvas::OnCloseMessagebox.Clear();
    }

    VelmorMessageboxCanvas& Last() { return *VelmorMessagebox::lastSpawnedMessageboxGameobject; }
    void Click(const char* button) {
        // Searches below the newest box, so a button of the same name in an older one is not
        // pressed.
        for (Button* each : Last().object().AllBelow<Button>())
            if (each->object().name == button) each->Click();
    }
    /// Seconds until the box is gone.
    float Wait(const TaskHandle& box) {
        // Real time, because the scaled clock stands still.
        double since = Clock::RealSeconds();
        Until([&] { return !box.IsRunning(); });
        return float(Clock::RealSeconds() - since);
    }

    std::string told;
};

}  // namespace

TEST_CASE("a box over a frozen game is answered and goes; the wait ends with it") {
    BoxTest test;
    TaskHandle box = VelmorMsgBox::Show(VelmorMsgBox::AddChild, {}, {7, "Mia"});
    CHECK(test.Last().parametersFromMessageboxShow == MixedRow{7, "Mia"});
    auto& dim = test.Find<Sprite>("dim");
    CHECK(dim.Alpha() == 0);  // the frame that opens a box may draw it before it starts
    // "on all pages" has no `CanvasGroup` in the template, so the box must have given it one in
    // order to fade it.
    for (const char* part : {"first", "on all pages"}) CHECK(test.Find<CanvasGroup>(part).Opacity() == 0);
    test.Run(0.25f);
    // The picture's own colour has an alpha of 0x80, about 0.5. After a quarter of a second it is
    // halfway there, at 0.25.
    CHECK(dim.Alpha() == doctest::Approx(0.25f).epsilon(0.1));
    test.Run(0.5f);
    for (const char* part : {"first", "on all pages"}) CHECK(test.Find<CanvasGroup>(part).Opacity() == 1);

    test.Click("no");
    CHECK(VelmorMessagebox::response == VelmorMessagebox::Cancel);
    test.Run(1);
    CHECK(box.IsRunning());  // an answer alone closes nothing
    test.Click("yes");
    // The second press must neither start the closing again nor report it twice: `told` below has
    // a single "closed".
    test.Click("yes");  // a hasty finger
    CHECK(test.Wait(box) == doctest::Approx(0.36f).epsilon(0.1));
    CHECK(VelmorMessagebox::response == VelmorMessagebox::Ok);
    CHECK_FALSE(Scenes::Find("dim"));
    CHECK(test.told == "shown AddChild, closed (VelmorMessageBox) AddChild, ");
}

TEST_CASE("only the page that is turned to can be seen and pressed") {
    BoxTest test;
    VelmorMsgBox::Show(VelmorMsgBox::AddChild);
    test.Run(1);
    test.told.clear();
    test.Click("next");
    test.Run(1);
    // Opacity alone would not do: a page that cannot be seen must also refuse presses, or it would
    // catch those meant for the other.
    for (auto [name, shown] : {std::pair("first", false), std::pair("second", true)}) {
        CAPTURE(name);
        auto& group = test.Find<CanvasGroup>(name);
        CHECK(group.Opacity() == float(shown));
        CHECK(group.interactable == shown);
        CHECK(group.takesPresses == shown);
    }
    CHECK(test.told == "page second, ");
}

TEST_CASE("a box over another one is drawn above it") {
    BoxTest test;
    VelmorMsgBox::Show(VelmorMsgBox::AddChild);
    CHECK(test.Last().MyCanvas().Order() == 10);
    auto& first = test.Last();
    // The first box is answered but stays open. Opening the second sets the shared response back
    // to `None`, and closing the first at the end brings its own `Ok` back.
    first.OnResponseOkYes();
    TaskHandle second = VelmorMsgBox::Show(VelmorMsgBox::RateUs);
    CHECK(test.Last().MyCanvas().Order() == 20);
    CHECK(VelmorMessagebox::response == VelmorMessagebox::None);
    test.Run(1);
    test.Last().OnEndMessageBoxInstant();
    test.Wait(second);
    VelmorMsgBox::Show(VelmorMsgBox::RateUs);
    // The order follows the boxes still open: with the second one gone, the third gets 20 again
    // and not 30.
    CHECK(test.Last().MyCanvas().Order() == 20);
    first.OnEndMessageBox();
    CHECK(VelmorMessagebox::response == VelmorMessagebox::Ok);  // each keeps its own answer
}

TEST_CASE("a box closes from outside, with its scene, or is not there at all: nobody waits for ever") {
    BoxTest test;
    bool isOver = false;
    // The function is a condition that ends the wait from outside. One frame after it turns true
    // the caller is free, although the box needs a little longer to fade.
    TaskHandle box = VelmorMsgBox::Show(VelmorMsgBox::AddChild, [&] { return isOver; });
    test.Run(1);
    CHECK(box.IsRunning());
    isOver = true;
    test.Frame();
    CHECK_FALSE(box.IsRunning());  // while the box still fades
    CHECK(Scenes::Find("dim"));
    test.Run(0.5f);
    CHECK_FALSE(Scenes::Find("dim"));

    // A condition that already holds leaves no box behind and nothing to wait for.
    CHECK_FALSE(VelmorMsgBox::Show(VelmorMsgBox::AddChild, [] { return true; }).IsRunning());
    test.Frame();
    CHECK_FALSE(Scenes::Find("dim"));

    box = VelmorMsgBox::Show(VelmorMsgBox::AddChild);
    // The box goes with its scene before anybody has answered, so the wait ends and the response
    // stays `None`.
    test.Load("next", R"({ "objects": [] })");
    test.Frame(2);
    CHECK_FALSE(box.IsRunning());
    CHECK(VelmorMessagebox::response == VelmorMessagebox::None);

    // Without a template there is a line in the log and a handle that is already finished, so a
    // caller goes straight on.
    CHECK_FALSE(VelmorMsgBox::Show(VelmorMsgBox::Migration).IsRunning());
    CHECK(test.log == "Could not load box(Migration) from assetbundle:resourcestx\n");
}
