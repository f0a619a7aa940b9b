#include "parents/menu_buttons.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "engine/app.h"
#include "engine/interface/widgets.h"
#include "engine/scene/scene_file.h"

COMPONENT(TxButtonClickShowMessagebox)
COMPONENT(VelmorMessageboxButtonSwitchToBox)
COMPONENT(HeldButton)
COMPONENT(TxSettingsMenuOpenAGB)

void TxButtonClickShowMessagebox::Created() {
    object().Show(SceneFile::HasTemplate("tx/boxes/" + EnumName(messagebox)));
    Need<Button>().clicked.Add(this, [this] { VelmorMsgBox::Show(messagebox); });
}

void VelmorMessageboxButtonSwitchToBox::Started() {
    Need<Button>().clicked.Add(this, [this] {
        if (closeSelf) object().GetAbove<VelmorMessageboxCanvas>()->OnEndMessageBox();
        VelmorMsgBox::Show(boxToOpenOnClick);
    });
}

void HeldButton::EveryFrame() {
    constexpr float aMoment = 0.8f;
    float before = std::exchange(heldFor, Need<Button>().IsHeld() ? heldFor + FrameTime() : 0);
    if (before <= aMoment && heldFor > aMoment) Run(held);
}

void TxSettingsMenuOpenAGB::Started() { Need<Button>().clicked.Add(this, &TxSettingsMenuOpenAGB::OnClickOpenAGB); }

void TxSettingsMenuOpenAGB::OnClickOpenAGB() {
    bool isGerman = LocManTextManager::currentLanguageShortPrefix() == "de";
    App::OpenAddress(VelmorSettings::instance()->webHost + "/terms/" + (isGerman ? "" : "?lang=en"));
}
