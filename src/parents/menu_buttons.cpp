/*
 * Gives menu buttons their effects: clicks open boxes, web pages, the store or a scene, while the
 * held button counts time frame by frame and the info button follows scene changes. Pages of the
 * app's own go through OpenWebPage, which adds the language; store and custom addresses are opened
 * as they are.
 */
#include "parents/menu_buttons.h"
#include "app/settings/build_settings.h"
#include "app/texts/texts.h"
#include "engine/app.h"
#include "engine/interface/widgets.h"
#include "engine/storage/preferences.h"
#include "flow/game_catalogue.h"
#include "flow/game_manager.h"

COMPONENT(TxButtonClickShowMessagebox)
COMPONENT(TxButtonClickGotoLinkTarget)
COMPONENT(AppMenuInfoButton)
COMPONENT(VelmorMessageboxButtonSwitchToBox)
COMPONENT(HeldButton)
COMPONENT(TxSettingsMenuOpenAGB)

void OpenWebPage(std::string address) {
    if (LocManTextManager::currentLanguageShortPrefix() != "de") {
        // Without a '#', find gives the largest number and min turns it into the length. A '?'
        // counts only before that place: "/help?a=1#top" becomes "/help?a=1&lang=en#top", and
        // "/help#top" becomes "/help?lang=en#top".
        size_t end = std::min(address.find('#'), address.size());  // the place within the page comes last
        const char* sign = address.find('?') < end ? "&" : "?";
        address.insert(end, std::string(sign) + "lang=en");
    }
    App::OpenAddress(address);
}

void TxButtonClickShowMessagebox::Created() {
    Need<Button>().clicked.Add(this, [this] { VelmorMsgBox::Show(messagebox); });
}

void TxButtonClickGotoLinkTarget::Created() { Need<Button>().clicked.Add(this, &TxButtonClickGotoLinkTarget::Go); }

void TxButtonClickGotoLinkTarget::Go() {
    switch (urlPresets) {
    case RateUs:
        Preferences().Set("alreadyRatedUs", 1);
        Preferences().Save();
        [[fallthrough]];
    case AppStore: return App::OpenAddress(VelmorSettings::GetStoreUrl());
    case Kelbrin: return OpenWebPage(VelmorSettings::instance()->helpAddress);
    case CustomUrl:
        if (!linkTarget.empty()) App::OpenAddress(linkTarget);
        return;
    case CustomScene:
        if (!linkTarget.empty()) TxGameManager::StartGame({linkTarget});
        return;
    }
}

void AppMenuInfoButton::Created() {
    Scenes::Loaded.Add(this, &AppMenuInfoButton::SceneLoaded);
    // The event tells of scenes still to come, so the one already running is handled here.
    SceneLoaded(Scenes::ActiveName());
}

void AppMenuInfoButton::SceneLoaded(const std::string& scene) { object().Show(!TxGames::IsTest(scene)); }

void VelmorMessageboxButtonSwitchToBox::Started() {
    Need<Button>().clicked.Add(this, [this] {
        if (closeSelf) object().GetAbove<VelmorMessageboxCanvas>()->OnEndMessageBox();
        MixedRow topic;
        if (infoPageToSwitchTo != VelmorMessageBoxInfomenu::None) topic = {int(infoPageToSwitchTo)};
        VelmorMsgBox::Show(boxToOpenOnClick, {}, topic);
    });
}

void HeldButton::EveryFrame() {
    constexpr float aMoment = 0.8f;
    // Runs once for each hold, in the frame that crosses the limit: from 0.79 to 0.81 it fires,
    // from 0.81 to 0.83 not. Letting go starts again from 0.
    float before = std::exchange(heldFor, Need<Button>().IsHeld() ? heldFor + FrameTime() : 0);
    if (before <= aMoment && heldFor > aMoment) Run(held);
}

void TxSettingsMenuOpenAGB::Started() { Need<Button>().clicked.Add(this, OnClickOpenAGB); }

void TxSettingsMenuOpenAGB::OnClickOpenAGB() { OpenWebPage(VelmorSettings::instance()->webHost + "/terms/"); }
