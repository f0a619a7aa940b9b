#pragma once
#include "engine/clock.h"
#include "engine/tweens/changes.h"

// What goes on behind the words of tween.h. A tween is a time line of legs; a plain one has a single leg.
//
//     RunningTween   delay | leg | leg | …     id, owner, loops
//       TweenLeg     |--way--|--way--|         time, ease, callbacks
//         Track      what it writes: target, property, start, end

/// One change on its way.
struct Track {
    Change change;
    Change::Values start{}, end{};

    void Prepare();  // writes what is to be seen at once, even before a delay
    void Begin();
    void Show(float linear, float eased, float time) const;
    void Write(const Change::Values& values) const;

private:
    Change::Values Read() const { return change.property->read(*change.target); }
    Change::Values Aim(const Change::Values& from) const;
};

struct TweenLeg {
    std::vector<Track> tracks;
    double begin = 0;  // on the time line, its own delay included
    float way = 0;     // seconds of one way
    int ways = 1;      // -1 = endless
    bool restart = false;
    bool begun = false, announced = false, ended = false;
    Ease ease;
    std::function<void()> onStart, onEnd;

    double End() const;
    void Begin();
    void Show(double time) const;
    void ShowStart() const;
    void ShowEnd() const;
};

class RunningTween {
public:
    std::vector<TweenLeg> legs;
    double length = 0, time = 0;  // `time` is below 0 while a delay runs
    float delay = 0;
    int loops = 1;         // of the whole time line
    bool started = false;  // its delay is over
    bool rests = false, over = false;
    bool hasOwner = false, keep = false;
    uint64_t madeIn = 0;     // the frame, whose time does not count
    uint64_t dropsSeen = 0;  // so many were destroyed when it last looked after its targets
    Ref<Component> owner;
    std::optional<int> id;

    /// False once it has ended, was stopped, or has lost its owner or all its targets.
    bool IsThere();
    bool Writes(const Referable& target) const;
    bool WritesBelow(const Object& top) const;

    void Begin();  // takes over what others write, where that is switched on
    void Step();
    void Complete(bool callbacks);
    void Rewind();
    void Rest();

private:
    float FrameTime() const;
    void Advance(bool callbacks);
    void End(bool callbacks);
    bool Tell(const std::function<void()>& callback);
    void LoseNumbersOf(const Change& change);
    template <class Test> void RemoveTracks(Test test);
};

/// All tweens in the order in which they were made: so of two that write one value, the later one has the last word.
struct TweenList {
    static TweenHandle Add(std::shared_ptr<RunningTween> tween);
    template <class Test> static std::vector<std::shared_ptr<RunningTween>> Those(Test test) {
        std::vector<std::shared_ptr<RunningTween>> found;
        for (auto& tween : all)
            if (!tween->over && test(*tween)) found.push_back(tween);
        return found;
    }

    static inline std::vector<std::shared_ptr<RunningTween>> all;
    static inline std::vector<Ref<Object>> replacingTops;
    static inline bool replacesInScene = false;
};
