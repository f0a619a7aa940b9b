/*
 * Looks up the drawable's `Rectangle` anew only when its object's number of components has
 * changed.
 */
#include "engine/drawing/drawable.h"
#include "engine/interface/rectangle.h"

const Rectangle* Drawable::OnCanvas() const {
    size_t count = object().Components().size();
    if (componentsSeen != count) {
        componentsSeen = count;
        rectangle = Get<Rectangle>();
    }
    return rectangle.Get();
}
