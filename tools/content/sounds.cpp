/// The recipe for sounds and music.
#include "recipes.h"
#include "synthesizer.h"

#include <fmt/format.h>

namespace {

constexpr std::string_view rules = "sound 2";
constexpr double quality = 0.5, ceiling = -2;

/// One gain for both channels; loops get no limiter, whose memory would be heard where they begin anew.
void Level(Stereo& sound, const Score& score) {
    Samples both = sound.left;
    for (size_t i = 0; i < sound.right.size(); ++i) both[i] = (both[i] + sound.right[i]) * 0.7071f;
    double gain = score.loudness - Loudness(both, soundRate);
    gain = std::min(gain, ceiling - std::max(Peak(sound.left), Peak(sound.right)));
    Amplify(sound.left, gain), Amplify(sound.right, gain);
}

}  // namespace

Items Sound(const Source& source, const Content& content) {
    if (content.tree.Beside(source, ".ogg")) return {};  // somebody has recorded it
    std::string text = ReadFile(source.file), file = source.name + ".ogg";
    return {{source.bundle + "/" + file, Digest(fmt::format("{} {}", rules, text)), [=, &source](const fs::path& made) {
                 Score score(text, source.file);
                 Stereo sound = Play(score, source.file);
                 Level(sound, score);
                 WriteFile(made / source.bundle / file, Ogg(sound.left, sound.right, soundRate, quality));
                 double length = double(sound.left.size()) / soundRate;
                 return Product{
                     {source.bundle + "/" + file},
                     {{{"type", "sound"}, {"name", source.name}, {"file", file}, {"length", Number(length)}}}};
             }}};
}
