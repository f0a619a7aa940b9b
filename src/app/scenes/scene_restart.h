#pragma once

/// How the menus begin the running scene anew. Most scenes don't mind; one in which something is measured or earned
/// only once has a component with a rule of its own:
///
///     class GuidedScene : public Component, SceneRestart {
///         bool MayRestart() const override { return !wasExplainedAgain; }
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
