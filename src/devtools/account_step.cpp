#include "app/build_settings.h"
#include "engine/input/script.h"
#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/storage/preferences.h"
#include <boost/json.hpp>

/// A step for scripts against the local service, which stands before all others: the device begins with such an account.
///
///     account {"children": [{"name": "Mia", "gold": 100}]}
///
/// What an account can hold: "PUT /test/account" in service/README.md.
static Scripts::Work BeginWithAccount(const std::string& account) {
    boost::json::parse(account);    // says now what makes no sense
    return [=]() -> std::string {
        WebRequest request("PUT", VelmorSettings::instance()->webHost + "/test/account");
        request.body = account;
        request.Send();
        while (!request.IsDone()) Http::Poll(0.01);
        if (request.Status() != 200) throw std::runtime_error("the service refuses it: " + request.Text() + request.Failure());
        Preferences().Set("TarnukAPI_DeviceToken", boost::json::serialize(boost::json::parse(request.Text()).at("deviceToken")));
        return "";
    };
}
[[maybe_unused]] static const bool taught = (Scripts::Teach("account", BeginWithAccount), true);
