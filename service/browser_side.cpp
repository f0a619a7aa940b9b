#include "browser_side.h"
#include "test_controls.h"
#include <fmt/core.h>

constexpr struct Route {
    std::string_view method, path;
    Answer (*answer)(Call&);
} routes[] = {
    {"GET", "/test/requests", ShowRequests},
    {"DELETE", "/test/requests", ForgetRequests},
    {"PUT", "/test/behaviour", SetBehaviour},
    {"PUT", "/test/time", SetTime},
    {"PUT", "/test/account", MakeAccount},
    {"GET", "/test/account/{}", ShowAccount},
    {"PUT", "/test/child/{}", ChangeChild},
};

Answer AnswerBrowser(Call& call) {
    for (auto& route : routes)
        if (route.method == call.method && Matches(route.path, call.path, call.places)) return route.answer(call);
    throw WrongCall(404, fmt::format("there is no {} {}", call.method, call.path));
}
