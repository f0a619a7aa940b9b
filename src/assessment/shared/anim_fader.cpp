/*
 * Sorts the figure's clips by the words in their names, then fades to a random one of the fitting
 * list when the mood changes. Talk() combines a forced start with a delayed forced stop, and
 * `_forced` keeps ordinary stops from ending it early.
 */
#include "assessment/shared/anim_fader.h"
#include "engine/random.h"

COMPONENT(AnimFader)

static bool Holds(const std::string& name, std::string_view word) { return name.find(word) != name.npos; }

void AnimFader::Created() {
    for (const std::string& clip : _anim->Clips()) {
        // A clip named for both idle and sad counts as idle, but it may still join the happy and
        // talk lists.
        if (Holds(clip, "idle")) _idleAnims.push_back(clip);
        else if (Holds(clip, "sad")) _sadAnims.push_back(clip);
        if (Holds(clip, "happy")) _happyAnims.push_back(clip);
        if (Holds(clip, "talk")) _talkAnims.push_back(clip);
    }
}

void AnimFader::PlayOneOf(const std::vector<std::string>& clips) {
    if (!clips.empty()) _anim->Fade(clips[Random().Index(int(clips.size()))], 0.15f);
}

void AnimFader::ToNormal() {
    if (!Holds(_anim->Playing(), "idle")) PlayOneOf(_idleAnims);
}

void AnimFader::StartTalking(bool force) {
    PlayOneOf(_talkAnims);
    _forced |= force;
}

void AnimFader::StopTalking(bool force) {
    if (_forced && !force) return;
    // Drops a stop still pending from Talk(), which could otherwise cut off later speech.
    CancelCalls();
    ToNormal();
    _forced = false;
}

void AnimFader::Talk(float seconds) {
    StartTalking(true);
    After(seconds, [this] { StopTalking(true); });
}
