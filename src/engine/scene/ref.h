#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>

/// Something that scene data and code can refer to: an object or a component.
/// It owns a slot in a table of generations; destroying it raises the generation, and every `Ref` to it reads none.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

protected:
    Referable() = default;
    virtual ~Referable() = default;

private:
    template <class T> friend class Ref;
    friend struct References;
    uint32_t slot = 0;
};

/// What using a missing object throws; the text names what was missing: "Hud 'UI_CONTROL' was destroyed".
struct MissingReference : std::runtime_error {
    using runtime_error::runtime_error;
};

/// The table behind all references. See ref.cpp for how slots are given and taken.
struct References {
    static uint32_t GenerationOf(uint32_t slot) { return generations[slot]; }
    static uint32_t SlotOf(const Referable* target) { return target->slot; }
    [[noreturn]] static void ThrowMissing(uint32_t slot, uint32_t generation, const char* type);

    /// While a tree is copied, a reference into the source tree becomes one into the copy.
    static Referable* CopyOf(Referable* target, uint32_t slot, uint32_t generation);
    static inline bool copying = false;

    static uint32_t* generations;
};

/// A reference to an object or component that reads as none once its target is destroyed, everywhere.
/// Keep these in fields, never plain pointers. Using a missing one throws `MissingReference`.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) { Set(target); }
    template <class U> requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}
    Ref(const Ref& other) : target(other.target), slot(other.slot), generation(other.generation) {
        if (References::copying) AdoptCopy();
    }
    Ref& operator=(const Ref&) = default;

    /// The target, or nullptr when there is none (any more).
    T* Get() const { return target && References::GenerationOf(slot) == generation ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* there = Get()) return *there;
        References::ThrowMissing(slot, generation, TypeName());
    }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }

private:
    void Set(T* to);
    void AdoptCopy();
    static const char* TypeName();

    T* target = nullptr;
    uint32_t slot = 0, generation = 0;
};
