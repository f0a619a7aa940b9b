#include "framework/hud/tablet_pause.h"
#include "app/asset_bundle.h"
#include "app/utility.h"
#include "engine/app.h"
#include "engine/input/input.h"

COMPONENT(TabletPause)

void TabletPause::Created() {
    App::WentToBackground.Add(this, [this] { SetPaused(true); });
    App::CameBack.Add(this, [this] { SetPaused(false); });
}

void TabletPause::EveryFrame() {
    if (Input::WentDown(Key::Escape)) SetPaused(!menu->IsShown());
}

void TabletPause::OnRestart() {
    GoOnAtFullSpeed();
    Scenes::Load(Scenes::ActiveName());
}
void TabletPause::OnMainMenu() {
    GoOnAtFullSpeed();
    TxAssetBundle::LoadScene("TxMainMenu");
}

void TabletPause::GoOnAtFullSpeed() {
    SetPaused(false);
    TxUtility::SetTimeScaleAndAudioPitches(1);
}
