#include "games/math_training/clouds/clouds_tasks.h"
#include "engine/random.h"

namespace math_training::clouds {

namespace {

constexpr int mostPasses = 30;

/// A block in the making. Changing one flash can change two targets: itself, and the one that looks back to it.
struct Draft {
    const Block& before;
    Block flashes;
    int n, clouds;

    int Size() const { return int(flashes.size()); }
    int Earlier(int position) const { return position < n ? before[Size() + position - n] : flashes[position - n]; }
    bool IsTarget(int position) const { return position < Size() && flashes[position] == Earlier(position); }

    std::vector<int> Positions(auto isWanted) const {
        std::vector<int> positions;
        for (int position = 0; position < Size(); position++)
            if (isWanted(position)) positions.push_back(position);
        return positions;
    }
    std::vector<int> Targets() const {
        return Positions([this](int position) { return IsTarget(position); });
    }

    /// Spoils no other one. While fewer than half are targets, there is such a place.
    void AddTarget() {
        auto free = Positions([this](int position) { return !IsTarget(position) && !IsTarget(position + n); });
        int position = Random().Take(free);
        flashes[position] = Earlier(position);
    }
    void RemoveTarget() {
        auto targets = Targets();
        int position = Random().Take(targets);
        flashes[position] = (Earlier(position) + Random().Exclusive(1, clouds)) % clouds;
    }
};

}  // namespace

Block DrawAnyBlock(int size, int clouds) {
    Block block(size);
    for (int& flash : block) flash = Random().Index(clouds);
    return block;
}

Block DrawBlock(const Block& before, int n, int clouds) {
    Draft draft{before, DrawAnyBlock(int(before.size()), clouds), n, clouds};
    size_t wanted = before.size() / 2;
    for (int pass = 0; pass < mostPasses && draft.Targets().size() != wanted; pass++) {
        while (draft.Targets().size() < wanted) draft.AddTarget();
        while (draft.Targets().size() > wanted) draft.RemoveTarget();
    }
    return draft.flashes;
}

}  // namespace math_training::clouds
