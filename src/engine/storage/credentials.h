#pragma once

#include <optional>
#include <string>
#include <string_view>

/// A text that must not be seen: it can't be logged or formatted by mistake, and its memory is wiped.
class Secret {
public:
    Secret() = default;
    explicit Secret(std::string text) : m_text(std::move(text)) {}
    Secret(const Secret&) = default;
    Secret(Secret&&) noexcept = default;
    Secret& operator=(const Secret&) = default;
    Secret& operator=(Secret&&) noexcept = default;
    ~Secret();

    const std::string& Reveal() const { return m_text; }
    bool IsEmpty() const { return m_text.empty(); }

private:
    std::string m_text;
};

/// Logins, each belonging to the persistent folder. They lie in the desktop's secret service where one answers
/// at once, otherwise encrypted in a file of the folder, whose key is kept elsewhere.
class Credentials {
public:
    static std::optional<Secret> Load(std::string_view name);
    static void Store(std::string_view name, const Secret& secret);
    static void Delete(std::string_view name);
};
