#pragma once
#include "app/services.h"
#include "engine/drawing/text.h"

/// What developers see over the scenes of the math assessment: title, grade, test, and the keys N and S that skip.
/// Without it, the calls do nothing.
class DebugControl : public TxSingleton<DebugControl> {
public:
    static constexpr ServicePolicy policy{};

    static void SetText(const std::string& title) { Set(&DebugControl::titleText, title); }
    static void SetGrade(const std::string& grade) { Set(&DebugControl::gradeText, grade); }
    static void SetTest(const std::string& test) { Set(&DebugControl::testText, test); }
    static std::string GetGrade() { return WordsOf(&DebugControl::gradeText, "2-1"); }
    static std::string GetTest() { return WordsOf(&DebugControl::testText, "1"); }

    static void Remove();

private:
    using Label = Ref<Text> DebugControl::*;
    static void Set(Label label, const std::string& words);
    static std::string WordsOf(Label label, const std::string& otherwise);

    void Began() override;
    void SceneLoaded(const std::string& scene);

    Ref<Text> titleText, gradeText, testText;

    SCENE_VALUES(DebugControl, Component, titleText, gradeText, testText)
};
