#pragma once
#include "app/message_boxes/message_box.h"
#include "engine/interface/widgets.h"

// The developers' scene "Boxes".

/// Fills a list with all boxes of `VelmorMsgBox`, and shows the one that is chosen.
class VelmorMessageboxTestButton : public Component {
public:
    void OnShowMessagebox(int selected);
    static VelmorMsgBox::TobixMessageboxes StringToMessagebox(const std::string& enumItemName);  // or throws

private:
    void Started() override;

    Ref<DropDown> dropdown;

    SCENE_VALUES(VelmorMessageboxTestButton, Component, dropdown, OnShowMessagebox)
};

/// Shows the boxes of `TxMessageBox` and the gates, and logs their answers; the second mouse button logs the present
/// one.
class TestCanvasScript : public Component {
public:
    void ChangeType(int typeId) { currentType = typeId; }
    void OnShow();
    void OnShowGateway();
    void OnShowLocks();

private:
    void EveryFrame() override;
    static Task TestMessage(TaskHandle box);

    int currentType = 0;  // the row of the scene's list

    SCENE_VALUES(TestCanvasScript, Component, ChangeType, OnShow, OnShowGateway, OnShowLocks)
};
