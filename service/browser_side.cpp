/*
 * Answers a request by looking up its method and path in a fixed table and handing the call to the
 * function found there. The first row that fits wins, and Matches leaves the variable parts of the
 * path in call.places for that function. A request that fits no row ends with status 404.
 */
#include "browser_side.h"
#include "overview.h"
#include "pages.h"
#include "report.h"
#include "test_controls.h"
#include <fmt/core.h>

constexpr struct Route {
    std::string_view method, path;
    Answer (*answer)(Call&);
} routes[] = {
    {"GET", "/", ShowOverview},
    {"GET", "/terms/", ShowTerms},
    {"GET", "/privacy/", ShowPrivacy},
    {"GET", "/help/", ShowHelp},
    {"GET", "/mail/", ShowMails},
    {"GET", "/mail/{}", OpenMail},
    {"GET", "/tickets/", ShowTickets},
    {"GET", "/pdf/{}/{}/{}", ShowReport},

    {"GET", "/test/requests", ShowRequests},
    {"DELETE", "/test/requests", ForgetRequests},
    {"PUT", "/test/behaviour", SetBehaviour},
    {"PUT", "/test/time", SetTime},
    {"PUT", "/test/account", MakeAccount},
    {"GET", "/test/account/{}", ShowAccount},
    {"PUT", "/test/child/{}", ChangeChild},
    {"PUT", "/test/mail", OpenNewestMail},
};

Answer AnswerBrowser(Call& call) {
    for (auto& route : routes)
        if (route.method == call.method && Matches(route.path, call.path, call.places)) return route.answer(call);
    throw WrongCall(404, fmt::format("there is no {} {}", call.method, call.path));
}
