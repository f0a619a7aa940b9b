#pragma once
#include "app/services.h"
#include "engine/log.h"
#include "framework/player.h"

struct Picture;

/// A trial run through all that the edition has, one scene after the other, many times as fast as usual. Each is played
/// by its `Player`; one without a player ends after a while. What is logged as an error on the way is kept with a
/// picture of the screen.
///
///     first child ─ story, day by day ─ games with their treasure ─ tests ─ garden ─ all else ─ results
///
/// It plays for the selected child, so use one that may get levels and coins.
class TxAutopilot : public TxSingleton<TxAutopilot> {
public:
    static constexpr ServicePolicy policy{.object = "Autopilot"};

    float autoPlaySpeed = 1;
    int correctAnswerPercentage = 100;
    void StartAutopilot();
    bool IsRunning() const { return log != nullptr; }
    static void AddLogData(const std::string& scene, const std::string& logData);  // a player's result

    struct Entry {
        std::string text;
        bool wantsPicture = false;                 // gets it at the end of the frame
        std::shared_ptr<const Picture> picture{};  // of the screen; only with errors
    };
    struct SceneLog {
        std::string scene;
        std::vector<Entry> entries;
    };
    int Errors() const { return errors; }

private:
    void Began() override;
    std::vector<std::string> ScenesToPlay() const;
    void SceneLoaded(const std::string& scene);
    Task PlayScene();
    Task KeepWatch();
    Task ShowResult();
    void AddEntry(const std::string& scene, Entry entry);
    void AddError(const char* kind, std::string_view context, const std::string& text);
    void TakePicture();

    std::vector<std::string> excludedScenes, scenes;
    Ref<Player> player;  // of the running scene
    std::vector<SceneLog> sceneLogs;
    int errors = 0;
    bool wantsPicture = false;  // an entry does

    struct ErrorLog;
    std::shared_ptr<ErrorLog> log;  // during a run

    SCENE_VALUES(TxAutopilot, Component, autoPlaySpeed, correctAnswerPercentage, excludedScenes, StartAutopilot)
};
