/*
 * Plays one clip drawn at random to its end while the button is hidden, so the child can go on
 * only after the explanation.
 */
#include "framework/tutorial/tutorial_instruction.h"
#include "app/resources/resource.h"
#include "engine/random.h"
#include "engine/sound/sound.h"

COMPONENT(TutorialInstruction)

Task TutorialInstruction::StartInstruction() {
    BTN->Hide();
    object().Show();
    const std::string& clip = tutorialInstruction[Random().Index(int(tutorialInstruction.size()))];
    Need<SoundSource>().Play(TxResource::Load<SoundClip>(clip));
    co_await Until([this] { return !Need<SoundSource>().IsPlaying(); });
    BTN->Show();
    co_await NextFrame();
}
