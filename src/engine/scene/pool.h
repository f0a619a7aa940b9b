#pragma once
#include "engine/scene/object.h"

/// Something taken from the pool, with the number of this one loan: giving it back twice does no harm.
struct Loan {
    Ref<Object> object;
    uint32_t number = 0;

    explicit operator bool() const { return bool(object); }
    Object* operator->() const { return &*object; }
    Object& operator*() const { return *object; }
};

/// Things that a scene uses again and again, by template path: number cards, effects, stars. The pool goes with its
/// scene.
namespace Pool {

/// An active object whose `Created` has run: a parked one or a new copy; none for an unknown name. Place and angles are
/// the template's, everything else is as it was left. It stands at the top of the active scene.
Loan Take(std::string_view templateName);

/// Completes its finite tweens without callbacks, detaches, hides and parks it. Does nothing for none, a destroyed
/// object, and one that is already back or lent out anew. What was taken may also be destroyed instead.
void Return(const Loan& loan);

/// The present loan of an object, for components that give their own object back: they note it when they are enabled.
/// None for an object that is not lent out.
Loan LoanOf(const Object& object);

}  // namespace Pool
