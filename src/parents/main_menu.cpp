/*
 * Opens the menu scene: sends anyone not signed in back to the start scene, starts the sounds,
 * sets up the children's cards and then shows the boxes that this account needs. Two more
 * components run by themselves: one moves the land in endless laps of a minute, the other picks
 * the logo and flies it to its corner and back.
 */
#include "parents/main_menu.h"
#include "app/message_boxes/message_box.h"
#include "app/resources/resource.h"
#include "app/settings/build_settings.h"
#include "backend/children/child_rules.h"
#include "backend/transport/client.h"
#include "engine/tweens/tween.h"
#include "flow/game_manager.h"
#include "parents/child_cards.h"
#include "parents/school/pin_box.h"

COMPONENT(TxMainMenu)
COMPONENT(TxMenuBackgroundCycler)
COMPONENT(TxLogoAnimator)

using Module = VelmorSettings::GameModule;

// ---- the menu

void TxMainMenu::Started() {
    TarnukAPI& client = TarnukAPI::Instance();
    if (!client.LoggedIn()) return TxAssetBundle::LoadScene("TxStartup");
    TxGameManager::PlayMusic(TxResource::Load<SoundClip>("tx/sfx/treasure_ambient", true), true, 0.35f);
    ShowChildren();
    harpSound->group = SoundSource::Group::Music;
    harpSound->Play();
    if (TarnukApiExtensions::HasEmail(client.User.Get()) && !client.User->acceptedTermsAndPrivacy)
        VelmorMsgBox::Show(VelmorMsgBox::AcceptAgbs);
    if (!TxSchool::userIsSchoolAccount()) return;
    if (VelmorMessageBoxSchoolPin::lastPinWasAccessCode) VelmorMessageBoxSchoolPin::OpenChoiceOfGames();
    else VelmorMsgBox::Show(VelmorMsgBox::SchoolMainMenuPin);
}

void TxMainMenu::ShowChildren() {
    After(20, [] { TxAssetBundle::LoadScene("TxStartup"); });  // signs in and loads everything again, should this fail
    TarnukAPI::Instance().Subusers->UnselectActive();
    childPage->SetupPage(0);
    // Takes back the reload once the cards are set up; left waiting, it would leave the menu again
    // after 20 seconds.
    CancelCalls();
}

// ---- the land

static constexpr Vec2 landPicture{1365, 768};

void TxMenuBackgroundCycler::Started() {
    IncrementSprites();
    After(3, [this] { AnimationLoop(); });
}

void TxMenuBackgroundCycler::EveryFrame() {
    Vec2 view = object().Parent()->Need<Rectangle>().Size();
    // The larger ratio wins, so the picture covers the view and overflows one way at most: a view
    // of 2730 by 768 gives 2 and 1, hence scale 2.
    object().Scale(std::max(view.x / landPicture.x, view.y / landPicture.y));
}

void TxMenuBackgroundCycler::IncrementSprites() {
    // Needs at least one picture, as the index wraps by their count: with three it goes 1, 2, 0.
    spriteIndex = (spriteIndex + 1) % int(sprites.size());
    // Has to come before the right one changes, or its old picture would be lost.
    imageLeft->Show(imageRight->Shown());
    imageRight->Show(sprites[spriteIndex]);
    strip->Place({});
}

void TxMenuBackgroundCycler::AnimationLoop() {
    Tween(AnchoredMoveXTo(*strip, -landPicture.x), {.time = 60, .ease = Ease::Linear, .owner = this, .onEnd = [this] {
                                                        IncrementSprites();
                                                        AnimationLoop();
                                                    }});
}

// ---- the name

void TxLogoAnimator::Started() {
    User* account = TarnukAPI::Instance().User.Get();
    bool isTherapist = account && account->accountSettings.therapist;
    Module edition = TxGameModuleManager::gameModule();
    logoRavolin->Show(edition == Module::Ravolin && !isTherapist);
    logoSipuna->Show(edition == Module::Sipuna && !isTherapist);
    logoPartner->Show(isTherapist);
    logoDefault->Show(!logoRavolin->IsShown() && !logoSipuna->IsShown() && !isTherapist);
    MoveToCorner();
}

void TxLogoAnimator::MoveToCorner() {
    fromPosition = object().LocalPosition();
    fromScale = object().Scale();
    auto& corner = targetTransform->Need<Rectangle>();
    Need<Rectangle>().Anchors(corner.AnchorLow(), corner.AnchorHigh());  // and goes along with it
    // New anchors can shift the object, so the place noted before is set again and the flight
    // starts where the logo was seen.
    object().LocalPosition(fromPosition);
    Tween({LocalMoveTo(object(), targetTransform->LocalPosition()), ScaleTo(object(), targetTransform->Scale())},
          {.time = 2, .ease = Ease::QuadInOut});
}

void TxLogoAnimator::MoveBack() {
    // The flight to the corner may still be on, and two tweens would pull at the same place and
    // scale.
    Tweens::Stop(object());
    Tween({LocalMoveTo(object(), fromPosition), ScaleTo(object(), fromScale)}, {.time = 1, .ease = Ease::QuadInOut});
}
