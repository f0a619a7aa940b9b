#pragma once
#include "engine/animation/character.h"
#include "engine/data/numbers.h"
#include "engine/sound/sound.h"
#include <string>
#include <string_view>
#include <vector>

class CS_Tools;
class TxCutscene;

namespace story::steps {

/// Gives up the command, for a reason that its author will read.
[[noreturn]] void Refuse(const std::string& why);

/// The words of a command, taken from left to right, and what they name in its scene. Whatever is missing or unknown
/// refuses the command.
class Words {
public:
    Words(std::string_view command, TxCutscene& scene);

    TxCutscene& scene;
    CS_Tools& tools;

    bool AreOver() const { return next == words.size(); }
    /// Takes the next word if it is this one.
    bool Take(std::string_view word);
    std::string Text();
    std::string Rest();  // a command of its own
    bool IsNumber() const { return !AreOver() && ReadFloat(words[next]); }
    float Number();
    float Time();                 // "2" or "2 s"
    Vec3 Place(float depth = 0);  // three numbers, or two and that depth

    // what plays along
    Character* Who();  // none, and no word taken, when the next one names nobody
    Object& Thing();
    std::vector<Object*> Things();  // at least one
    std::shared_ptr<const SoundClip> Sound();

private:
    Object* FindThing() const;

    std::vector<std::string> words;
    size_t next = 0;
};

}  // namespace story::steps
