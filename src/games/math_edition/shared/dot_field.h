#pragma once
#include "engine/drawing/sprite.h"
#include "games/math_edition/shared/dots.h"
#include "games/math_edition/shared/elves.h"

/// Groups of dots in beds that slide in and out. Each group begins a bed, with an elf at its head:
///
///     elf      o o o o o  o o  (7)       frames and numbers come with the feedback
///         elf  o o o o o  o o  (7)       until then covers may lie on the dots
///
/// It builds itself from a template and a few pictures. What elves and dots do after an answer is each game's own.
class DotField : public Component {
public:
    void Prepare();  // shown, but still out of sight
    void Reset();    // hidden, whatever it was doing
    Task TweenFieldIn(float duration);
    Task TweenFieldOut(float duration);

    /// From above; a group that is longer than a row goes on in the next one. Full rows of ten are blue.
    void SetGroups(int groups, int dotsEach);
    void ShowCover(bool visible);
    void ShowFrames(bool visible);  // with the number at the end of each group

    Task HappyElves();
    virtual Task SadElves();
    virtual Task TweenDots(bool wasCorrect) = 0;

protected:
    struct Row {
        Ref<Object> object;  // hidden with all its parts while nothing lies there
        Ref<Elf> elf;
        Ref<Sprite> frame;
        Ref<Object> indicator, cover;
        Vec3 elfPlace;
        int count = 0;  // of its dots
        bool endsGroup = false;
    };
    math_edition::DotGrid Grid() const { return {rows, columns, pitch}; }
    Vec3 PlaceOf(int dot) const { return Vec3(Grid().Place(dot), -3); }

    int rows = 5, columns = 10;
    std::vector<Row> lines;
    std::vector<Ref<Sprite>> dots;  // in reading order
    std::shared_ptr<const Picture> blueDot;

private:
    void Created() override;
    void BuildRow(int row);
    void SetRow(int row, int count, bool showElf, bool showIndicator);
    void NeutralElves();

    Vec2 pitch;
    std::string rowTemplate;
    std::shared_ptr<const Picture> bed, hollow, plainDot, coverPiece;  // one piece covers five dots
    std::shared_ptr<const SoundClip> stoneMove;
    std::vector<std::shared_ptr<const SoundClip>> elvesGiggle;

    SCENE_VALUES(DotField, Component, rows, columns, pitch, rowTemplate, bed, hollow, plainDot, blueDot, coverPiece,
                 stoneMove, elvesGiggle)
};
