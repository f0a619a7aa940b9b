#pragma once
#include "../scene_test.h"
#include <map>

/// Writes down what it is told, as "name.Call", and does what a test wants it to do then:
///
///     Recorder::when["card.Enabled"] = [&] { scene.Find("card").Hide(); };
class Recorder : public Component {
public:
    static inline std::string calls;
    static inline std::map<std::string, std::function<void()>> when;

    /// What was written down since the last time.
    static std::string Calls() {
        std::string told = std::exchange(calls, "");
        if (!told.empty()) told.pop_back();
        return told;
    }
    void Note(const std::string& what) {
        std::string call = object().name + "." + what;
        calls += call + " ";
        if (auto found = when.find(call); found != when.end())
            std::function(found->second)();  // it may take itself out
    }

    Ref<Object> other;
    Ref<Recorder> friendly;
    std::vector<Ref<Object>> others;
    std::function<Object*()> told;  // copies find the new targets in what it holds
    Event<> happens;
    bool everyFrame = false;

    Task Wait(float seconds) {
        co_await Seconds(seconds);
        Note("Waited");
    }

private:
    void Created() override { Note("Created"); }
    void Enabled() override { Note("Enabled"); }
    void Started() override { Note("Started"); }
    void Disabled() override { Note("Disabled"); }
    void Destroyed() override { Note("Destroyed"); }
    void EveryFrame() override {
        if (everyFrame) Note("EveryFrame");
    }
    void LateFrame() override {
        if (everyFrame) Note("LateFrame");
    }

    SCENE_VALUES(Recorder, Component, other, friendly, others, everyFrame)
};

/// A scene of recorders, from names alone: "a(b(c) d) e-" has two roots, a and e; e is hidden.
class RecorderScene : public SceneTest {
public:
    explicit RecorderScene(const std::string& objects) : SceneTest() {
        Recorder::when.clear();
        LoadObjects("recorders", objects);
    }
    ~RecorderScene() override {
        Recorder::when.clear();
        App::End();
        Recorder::calls.clear();
    }
    void LoadObjects(const std::string& name, const std::string& objects) {
        Load(name, R"({ "objects": [)" + Text(objects) + "] }");
    }

    Recorder& operator[](std::string_view name) { return Find<Recorder>(name); }

private:
    static std::string Text(const std::string& objects) {
        std::string text;
        for (size_t i = 0; i < objects.size(); i++) {
            char sign = objects[i];
            if (sign == '(') text += R"(, "children": [)";
            else if (sign == ')') text += "] }";
            else if (sign == '-') text += R"(, "active": false)";
            else if (sign != ' ') text += std::string(R"({ "name": ")") + sign + R"(", "Recorder": {})";
            bool ends = std::isalpha(sign) || sign == '-';
            char next = i + 1 < objects.size() ? objects[i + 1] : ' ';
            if (ends && next != '(' && next != '-') text += " }";
            if (sign == ' ') text += ", ";
        }
        return text;
    }
};
