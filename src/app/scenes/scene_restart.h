#pragma once

/// How the menus begin the running scene anew. Most scenes don't mind. Where something is measured or earned only once,
/// a component has a say in it:
///
///     class LerntestNeu : public Component, public SceneRestart {
///         bool MayRestart() const override { return !isCredited; }
class SceneRestart {
public:
    static bool IsOffered();
    static void Begin();  // nothing, where it isn't offered

protected:
    ~SceneRestart() = default;

private:
    virtual bool MayRestart() const = 0;
    virtual void Restart() { LoadAgain(); }
    static void LoadAgain();
};
