#pragma once
#include "engine/scene/component.h"
#include "engine/scene/scenes.h"

/// How the app's components of which there is one behave: the volumes, the texts, the loader of scenes…
///
/// They come from scene data or, where a scene brings none, are made by whoever asks first. Loading the scene that
/// brings them a second time changes nothing.
struct ServicePolicy {
    /// The object made for it: a copy of the template of that name where there is one, which may hold more than this
    /// one, else an empty one. None: "(singleton) " and its class.
    const char* object = nullptr;
    bool survives = true;                                                                // scene changes
    enum Second { ItsObjectGoes, ItGoes, ItStays, ItTakesOver } second = ItsObjectGoes;  // what happens to a second one
};

/// Base of such a component:
///
///     class TxWatchdog : public TxSingleton<TxWatchdog> {
///     public:
///         static constexpr ServicePolicy policy{.object = "TxWatchdog"};
///     private:
///         void Began() override;
///         SCENE_VALUES(TxWatchdog, Component, seconds)
///     };
template <class T> class TxSingleton : public Component {
public:
    /// Finds it, or makes it.
    static T& instance();
    /// None when there is none yet or any more.
    static T* IfThere() { return current.Get(); }

protected:
    /// In place of `Created` and `Destroyed`. One that has to go at once never gets them, nor any other call.
    virtual void Began() {}
    virtual void Ended() {}

private:
    void Created() final;
    void Destroyed() final {
        if (began) Ended();
    }

    bool began = false;

    static inline Ref<T> current;
};

namespace Services {
/// Does with a new one what the policy says; `there` is the one in charge, or none. Tells whether it stays.
bool Admit(Component& newOne, const Component* there, const ServicePolicy& policy);
Object& MakeObjectFor(const std::type_info& type, const ServicePolicy& policy);
}  // namespace Services

template <class T> T& TxSingleton<T>::instance() {
    if (!current) current = Scenes::First<T>(Hidden::Included);
    if (!current) {
        Object& made = Services::MakeObjectFor(typeid(T), T::policy);
        if (!current) current = &made.template Add<T>();
    }
    return *current;
}

template <class T> void TxSingleton<T>::Created() {
    T* self = static_cast<T*>(this);
    began = Services::Admit(*this, current.Get(), T::policy);
    if (!began) return;
    if (!current || T::policy.second == ServicePolicy::ItTakesOver) current = self;
    Began();
}
