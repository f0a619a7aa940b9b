#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// A text that must not be seen: it can't be logged or formatted by mistake, and its memory is wiped.
class Secret {
public:
    Secret() = default;
    explicit Secret(std::string text) : text(std::move(text)) {}
    Secret(const Secret&) = default;
    Secret(Secret&&) noexcept = default;
    Secret& operator=(const Secret&) = default;
    Secret& operator=(Secret&&) noexcept = default;
    ~Secret();

    const std::string& Reveal() const { return text; }
    bool IsEmpty() const { return text.empty(); }

private:
    std::string text;
};

/// Logins, each belonging to the persistent folder. They lie encrypted in a file there, whose key is kept elsewhere.
namespace Credentials {

/// There may be a login, but the disk doesn't give it just now.
struct Unreadable : std::runtime_error {
    using runtime_error::runtime_error;
};

/// None when nothing is stored. Throws `Unreadable`.
std::optional<Secret> Load(std::string_view name);
/// False, with a line in the log, when it could not be kept.
bool Store(std::string_view name, const Secret& secret);
void Delete(std::string_view name);

}  // namespace Credentials
