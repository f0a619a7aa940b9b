#pragma once

class SoundSource;

namespace Sound {

/// The scene is being left: but for `music` it falls silent, until the next one is entered. What runs without the time
/// scale is heard on: the click that has led away, menus and boxes.
void LeaveScene(const SoundSource* music = nullptr);
void EnterScene();

}  // namespace Sound
