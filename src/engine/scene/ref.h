#pragma once
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <typeinfo>

/// Something that scene data and code can refer to: an object or a component.
/// It owns a slot in a table of generations; destroying it raises the generation, and every `Ref` to it reads none.
class Referable {
public:
    Referable& operator=(const Referable&) = delete;

protected:
    Referable() = default;
    Referable(const Referable&) {}  // a copy is somebody else
    virtual ~Referable() = default;

private:
    friend struct References;
    uint32_t slot = 0;  // 0 until it stands in the scene, and again once it is destroyed
};

/// What using a missing object throws; the text names what was missing: "Hud 'UI_CONTROL' was destroyed".
struct MissingReference : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The name of a type as it is written in the code.
std::string ReadableName(const std::type_info& type);

/// The table behind all references. See ref.cpp for how slots are given and taken.
struct References {
    static uint32_t SlotOf(const Referable& target) { return target.slot; }
    /// How many objects and components there are, in the scene or elsewhere.
    static size_t Count();
    /// How many have been destroyed so far: as long as it stays, no reference has lost its target.
    static uint64_t Drops() { return drops; }
    static uint32_t GenerationOf(uint32_t slot) { return generations[slot]; }
    [[noreturn]] static void ThrowMissing(uint32_t slot, uint32_t generation, const std::type_info& type);

    // ---- for the scene tree
    static void Register(Referable& target);
    /// From now on all references to the target read none. The name is for those who use one nevertheless.
    static void Drop(Referable& target, std::string name);

    // ---- for copies: while a tree is copied, a copied reference into the source tree becomes one into the new tree
    struct Copy {
        ptrdiff_t distance = 0;  // from the source's memory to the copy's
        uint32_t slot = 0;
    };
    static uint32_t Reserve();  // a slot for a copy that is not made yet
    static void Register(Referable& target, uint32_t reserved);
    static void BeginCopying(uint32_t source, Copy copy);
    static void EndCopying();
    static const Copy* CopyOf(uint32_t slot, uint32_t generation);
    static inline bool copying = false;

private:
    static inline uint64_t drops = 0;
    static inline uint32_t none[1] = {1};
    static inline uint32_t* generations = none;
};

/// A reference to an object or component that reads as none once its target is destroyed, everywhere.
/// Keep these in fields, never plain pointers. Using a missing one throws `MissingReference`.
///
/// Plain pointers and C++ references are good until the next frame begins, even to what was destroyed meanwhile.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* to) : target(to) {
        if (to) slot = References::SlotOf(*to);
        if (slot) generation = References::GenerationOf(slot);
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}
    Ref(const Ref& other) : target(other.target), slot(other.slot), generation(other.generation) {
        if (!References::copying) return;
        if (const References::Copy* copy = References::CopyOf(slot, generation)) {
            target = reinterpret_cast<T*>(reinterpret_cast<intptr_t>(target) + copy->distance);
            slot = copy->slot;
            generation = References::GenerationOf(slot);
        }
    }
    Ref& operator=(const Ref&) = default;

    /// The target, or nullptr when there is none (any more).
    T* Get() const { return References::GenerationOf(slot) == generation ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* there = Get()) return *there;
        References::ThrowMissing(slot, generation, typeid(T));
    }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    T* target = nullptr;
    uint32_t slot = 0, generation = 0;
};
