/*
 * Describes what a tween changes, without changing it yet. Each public function joins a target, a
 * shared property, a mask of axes, up to four numbers and a path into one `Change`, by way of `Of`
 * or the helpers above it. The values of the target are touched only when the property's `read` or
 * `write` is called later. `From`, `Reversed` and `Whole` then refine a finished change before it
 * is handed on.
 */
#include "engine/tweens/changes.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"

// The words that say what a tween changes. A property reads and writes up to four numbers; what is written is laid over
// what is there, so that two tweens can share a place, one its x and one its y.

namespace {

using Values = Change::Values;
using Property = Change::Property;
using SharedProperty = std::shared_ptr<const Property>;

// Bit n of the mask goes with number n of `Values`. W is used for alpha alone; values that are a
// single number, such as an opacity, go under X.
constexpr uint8_t X = 1, Y = 2, Z = 4, W = 8;

Values Numbers(Vec3 v) { return {v.x, v.y, v.z, 0}; }
Values Numbers(Vec2 v) { return {v.x, v.y, 0, 0}; }

// Axes outside the mask keep what is there: with (1, 2, 3) there, the values {9, 8, 7, 0} and the
// mask X | Z, the result is (9, 2, 7).
Vec3 Over(Vec3 there, const Values& values, uint8_t axes) {
    return {axes & X ? values[0] : there.x, axes & Y ? values[1] : there.y, axes & Z ? values[2] : there.z};
}
Vec2 Over(Vec2 there, const Values& values, uint8_t axes) {
    return {axes & X ? values[0] : there.x, axes & Y ? values[1] : there.y};
}

// The cast is unchecked, so a property may only be paired with a target of its own type. The
// functions below see to that by choosing target and property together.
template <class T> T& As(Referable& target) { return static_cast<T&>(target); }

// Getter and setter share one name, and the signatures in the template parameters pick the right
// overload of each.
template <class T, class Vector, Vector (T::*get)() const, void (T::*set)(Vector)>
SharedProperty Make(Property::Group group) {
    return std::make_shared<Property>(Property{group, [](Referable& target) { return Numbers((As<T>(target).*get)()); },
                                               [](Referable& target, const Values& values, uint8_t axes) {
                                                   // The present value is read again at each write, so
                                                   // an axis outside the mask keeps what another tween
                                                   // or the game has put there in the meantime.
                                                   T& it = As<T>(target);
                                                   (it.*set)(Over((it.*get)(), values, axes));
                                               }});
}

// These properties are built once at program start and shared by pointer. A change must not be
// built in a static initializer of another file, which could run before them.
const auto place = Make<Object, Vec3, &Object::Position, &Object::Position>(Property::Place);
const auto localPlace = Make<Object, Vec3, &Object::LocalPosition, &Object::LocalPosition>(Property::Place);
const auto anchored = Make<Rectangle, Vec2, &Rectangle::Anchored, &Rectangle::Anchored>(Property::Place);
const auto angles = Make<Object, Vec3, &Object::LocalAngles, &Object::LocalAngles>(Property::Angles);
const auto scale = Make<Object, Vec3, &Object::Scale, &Object::Scale>(Property::Scale);
const auto rectangleSize = Make<Rectangle, Vec2, &Rectangle::Size, &Rectangle::Size>(Property::Size);
const auto spriteSize = Make<Sprite, Vec2, &Sprite::Size, &Sprite::Size>(Property::Size);

const auto paint = std::make_shared<Property>(Property{Property::Paint,
                                                       [](Referable& target) {
                                                           Colour c = As<Drawable>(target).ColourOf();
                                                           return Values{c.r, c.g, c.b, c.a};
                                                       },
                                                       [](Referable& target, const Values& v, uint8_t axes) {
                                                           // Only a mask of exactly W leaves the colour alone.
                                                           // Any other mask writes all four numbers, unlike the
                                                           // properties from `Make`, so a change of red alone
                                                           // would need its own branch here.
                                                           if (axes == W) As<Drawable>(target).Alpha(v[3]);
                                                           else As<Drawable>(target).ColourOf({v[0], v[1], v[2], v[3]});
                                                       }});
// There is one number only, so the mask is ignored and `v[0]` is written.
const auto opacity = std::make_shared<Property>(
    Property{Property::Opacity, [](Referable& target) { return Values{As<CanvasGroup>(target).Opacity()}; },
             [](Referable& target, const Values& v, uint8_t) { As<CanvasGroup>(target).Opacity(v[0]); }});

Change Of(Object& object, const SharedProperty& property, uint8_t axes, Values value,
          Change::Path path = Change::Path::To) {
    Change change;
    change.target = &object;
    change.object = &object;
    change.property = property;
    change.axes = axes;
    change.path = path;
    change.value = value;
    return change;
}

Change Of(Component& component, const SharedProperty& property, uint8_t axes, Values value,
          Change::Path path = Change::Path::To) {
    Change change = Of(component.object(), property, axes, value, path);
    // The property casts its target to the component's type, so the object set by the other `Of`
    // has to be replaced here. `object` still names the object the component belongs to.
    change.target = &component;
    return change;
}

/// Only the axes that an amount changes.
uint8_t Changed(Vec3 amount) { return (amount.x ? X : 0) | (amount.y ? Y : 0) | (amount.z ? Z : 0); }
// An amount of (0, 5, 0) gives the mask Y, which leaves x and z free for other tweens. An amount
// of zero on all axes gives an empty mask, and a write then puts back what it has just read.
Change By(Object& object, const SharedProperty& property, Vec3 amount) {
    return Of(object, property, Changed(amount), Numbers(amount), Change::Path::By);
}

// Punches and shakes differ only in path and elasticity. The strength travels in `value`, and an
// axis with strength 0 is left out of the mask.
Change Swing(Object& object, const SharedProperty& property, Vec3 strength, int swings, float elasticity,
             Change::Path path) {
    Change change = Of(object, property, Changed(strength), Numbers(strength), path);
    change.count = swings;
    change.elasticity = elasticity;
    return change;
}

// All three axes are in the mask even where the number is 0, unlike in `By`: a `JumpBy` of (3, 0,
// 0) still covers y and z.
Change Jump(Object& object, Vec3 place, float height, int jumps, Change::Path path) {
    Change change = Of(object, localPlace, X | Y | Z, Numbers(place), path);
    change.height = height;
    change.count = jumps;
    return change;
}

}  // namespace

// The number is put at index 0 and again at index 3, because `FadeTo` of a canvas group works on X
// and `FadeTo` of a drawable on W.
Change Change::From(Vec3 value) && {
    from = Values{value.x, value.y, value.z, value.x};  // an alpha is told as one number
    return std::move(*this);
}
// Like its neighbours it takes a temporary and gives it back by value, so that calls can be
// chained; a change that has a name must be passed through `std::move` first.
Change Change::Reversed() && {
    reversed = true;
    return std::move(*this);
}
Change Change::Whole() && {
    whole = true;
    return std::move(*this);
}

Change MoveTo(Object& object, Vec3 world) { return Of(object, place, X | Y | Z, Numbers(world)); }
Change MoveXTo(Object& object, float x) { return Of(object, place, X, {x}); }
// A number has to lie at the index of its axis: `Over` takes y from `values[1]`, and the mask
// keeps the leading 0 from being used.
Change MoveYTo(Object& object, float y) { return Of(object, place, Y, {0, y}); }
Change MoveBy(Object& object, Vec3 amount) { return By(object, place, amount); }
Change LocalMoveTo(Object& object, Vec3 to) { return Of(object, localPlace, X | Y | Z, Numbers(to)); }
Change LocalMoveXTo(Object& object, float x) { return Of(object, localPlace, X, {x}); }
Change LocalMoveYTo(Object& object, float y) { return Of(object, localPlace, Y, {0, y}); }
Change LocalMoveBy(Object& object, Vec3 amount) { return By(object, localPlace, amount); }

Change AnchoredMoveTo(Object& object, Vec2 to) { return Of(object.Need<Rectangle>(), anchored, X | Y, Numbers(to)); }
Change AnchoredMoveXTo(Object& object, float x) { return Of(object.Need<Rectangle>(), anchored, X, {x}); }
Change AnchoredMoveYTo(Object& object, float y) { return Of(object.Need<Rectangle>(), anchored, Y, {0, y}); }
Change AnchoredMoveBy(Object& object, Vec2 amount) {
    // `By` would make the object the target, but `anchored` casts to a `Rectangle`; hence the mask
    // is worked out here.
    return Of(object.Need<Rectangle>(), anchored, Changed(Vec3(amount)), Numbers(amount), Change::Path::By);
}

Change JumpTo(Object& object, Vec3 local, float height, int jumps) {
    return Jump(object, local, height, jumps, Change::Path::Jump);
}
Change JumpBy(Object& object, Vec3 amount, float height, int jumps) {
    return Jump(object, amount, height, jumps, Change::Path::JumpBy);
}

Change ScaleTo(Object& object, Vec3 to) { return Of(object, scale, X | Y | Z, Numbers(to)); }
Change ScaleTo(Object& object, float all) { return ScaleTo(object, Vec3(all, all, all)); }
Change ScaleXTo(Object& object, float x) { return Of(object, scale, X, {x}); }
Change ScaleYTo(Object& object, float y) { return Of(object, scale, Y, {0, y}); }
Change TurnTo(Object& object, Vec3 localAngles) { return Of(object, angles, X | Y | Z, Numbers(localAngles)); }
// A single angle turns about z and leaves x and y as they are.
Change TurnTo(Object& object, float angle) { return Of(object, angles, Z, {0, 0, angle}); }
Change TurnBy(Object& object, Vec3 amount) { return By(object, angles, amount); }
Change TurnBy(Object& object, float angle) { return By(object, angles, {0, 0, angle}); }

Change SizeTo(Object& object, Vec2 size) {
    // The rectangle comes first: an object with both a rectangle and a sprite has its rectangle
    // resized.
    if (auto* rectangle = object.Get<Rectangle>()) return Of(*rectangle, rectangleSize, X | Y, Numbers(size));
    return Of(object.Need<Sprite>(), spriteSize, X | Y, Numbers(size));
}

Change ColourTo(Drawable& drawable, Colour c) { return Of(drawable, paint, X | Y | Z | W, {c.r, c.g, c.b, c.a}); }
// The mask W leads to the alpha branch of `paint`, so the three zeros never reach the colour.
Change FadeTo(Drawable& drawable, float alpha) { return Of(drawable, paint, W, {0, 0, 0, alpha}); }
Change FadeTo(CanvasGroup& group, float to) { return Of(group, opacity, X, {to}); }

Change PunchScale(Object& object, Vec3 strength, int swings, float elasticity) {
    return Swing(object, scale, strength, swings, elasticity, Change::Path::Punch);
}
Change PunchTurn(Object& object, Vec3 strength, int swings, float elasticity) {
    return Swing(object, angles, strength, swings, elasticity, Change::Path::Punch);
}
Change PunchPlace(Object& object, Vec3 strength, int swings, float elasticity) {
    return Swing(object, localPlace, strength, swings, elasticity, Change::Path::Punch);
}
// Shakes take no elasticity from the caller; it is fixed at 1.
Change ShakeScale(Object& object, Vec3 strength, int swings) {
    return Swing(object, scale, strength, swings, 1, Change::Path::Shake);
}
Change ShakeTurn(Object& object, Vec3 strength, int swings) {
    return Swing(object, angles, strength, swings, 1, Change::Path::Shake);
}
Change ShakePlace(Object& object, Vec3 strength, int swings) {
    return Swing(object, localPlace, strength, swings, 1, Change::Path::Shake);
}

// Each call makes a property of its own, because the callbacks live in it. They ignore the target
// they are given, and whatever they capture must last as long as the change may be read or
// written. An empty `read` or `write` throws when it is called, not here.
Change ValueTo(Component& owner, std::function<float()> read, std::function<void(float)> write, float to) {
    auto property = std::make_shared<Property>(
        Property{Property::Own, [read = std::move(read)](Referable&) { return Values{read()}; },
                 [write = std::move(write)](Referable&, const Values& values, uint8_t) { write(values[0]); }});
    return Of(owner, property, X, {to});
}
