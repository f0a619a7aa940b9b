/*
 * Fetches texts with a GET and turns any failure into none; the two public functions differ in the
 * address and the time limit.
 */
#include "app/settings/file_server.h"
#include "app/settings/build_settings.h"
#include "engine/net/http.h"

// The path is taken by value because the coroutine may outlive the caller's string. It is appended
// as it stands, so a slash between address and path must come from one of them.
static TaskOf<std::optional<std::string>> Get(std::string VelmorSettings::*server, std::string path, double timeLimit) {
    const VelmorSettings* settings = VelmorSettings::instance();
    if (!settings || (settings->*server).empty()) co_return std::nullopt;
    WebRequest request("GET", settings->*server + path);
    request.timeLimit = timeLimit;
    request.Send();
    co_await request;
    if (request.Status() != 200) co_return std::nullopt;
    co_return request.Text();
}

TaskOf<std::optional<std::string>> FileServer::Read(std::string path) {
    return Get(&VelmorSettings::fileServerAddress, std::move(path), 5);
}
TaskOf<std::optional<std::string>> FileServer::ReadFromStorage(std::string path) {
    return Get(&VelmorSettings::fileStorageAddress, std::move(path), 30);
}
