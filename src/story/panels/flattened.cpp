#include "engine/animation/character.h"
#include "engine/animation/particles.h"
#include "engine/interface/rectangle.h"
#include <algorithm>

/// Lets a place of the story be shown in a panel. It was made for a scene, where depth says what covers what and each
/// picture hangs on its own pivot; on a canvas the tree and the rectangles must say the same.
///
///     { "template": "tx/story/Desert", "Flattened": {} }
class Flattened : public Component {
    void Created() override { Flatten(object(), {0.5f, 0.5f}); }

    static float FarthestDepth(const Object& top) {
        float depth = top.Position().z;
        for (Object* child : top.Children()) depth = std::max(depth, FarthestDepth(*child));
        return depth;
    }

    static void Flatten(Object& top, Vec2 parentsPivot) {
        Vec2 pivot{0.5f, 0.5f};
        if (auto* sprite = top.Get<Sprite>()) pivot = sprite->pivot;
        if (auto* character = top.Get<Character>()) {
            pivot = {0.5f, 0};
            top.Need<Rectangle>().Size(character->Shown()->size);
        }
        if (auto* particles = top.Get<Particles>()) particles->attached = true;  // the page moves
        top.Need<Rectangle>().Pivot(pivot);
        top.Need<Rectangle>().Anchors(parentsPivot, parentsPivot);

        std::vector<Object*> children = top.Children();
        std::ranges::stable_sort(children, std::greater(), [](Object* child) { return FarthestDepth(*child); });
        for (Object* child : children) {
            child->ToFront();
            Flatten(*child, pivot);
        }
    }

    SCENE_VALUES(Flattened, Component)
};
COMPONENT(Flattened)
