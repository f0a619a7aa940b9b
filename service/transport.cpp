/*
 * Listens on two neighbouring ports of this machine, with HTTPS for the app and plain HTTP for
 * browsers, and translates between the library's requests and the service's Call and Answer. A
 * request of the app may first move the clock, is logged, meets a planned behaviour, is answered,
 * and may then be spoilt, delayed or lost. A browser's request goes straight to its answer. The
 * constructor takes both ports, so they are known before Run, which blocks while serving.
 */
#include "transport.h"
#include "app_side.h"
#include "browser_side.h"
#include "call.h"
#include "signing.h"
#include <fmt/core.h>
#include <httplib.h>
#include <thread>

namespace {

constexpr const char* address = "127.0.0.1";

/// Every connection has a thread of its own, so that a slow answer holds up nobody else.
struct ThreadForEach : httplib::TaskQueue {
    // Nobody joins these threads, so the service has to outlive them.
    void enqueue(std::function<void()> task) override { std::thread(std::move(task)).detach(); }
    void shutdown() override {}
};

Call ReadCall(Service& service, const httplib::Request& request) {
    // "/a/b?x=1" is split at 4 into "/a/b" and "x=1". Without "?" the position is npos: the path
    // is then the whole target and the query stays empty.
    std::size_t end = request.target.find('?');
    Call call{service, request.method, request.target.substr(0, end)};
    if (end < request.target.size()) call.query = ReadQuery(std::string_view(request.target).substr(end + 1));
    for (auto& [name, value] : request.headers) {
        // Header names may come in any case; the rest of the code asks for them in small letters.
        std::string lower = name;
        for (char& letter : lower) letter = static_cast<char>(std::tolower(letter));
        call.headers[lower] = value;
    }
    call.body = request.body;
    return call;
}

/// Whatever goes wrong becomes an answer; what the app did wrong is also told on the screen.
Answer Try(Answer (*answer)(Call&), Call& call) {
    auto failed = [&](int status, const char* reason) {
        fmt::print(stderr, "{} {}: {} {}\n", call.method, call.path, status, reason);
        return Answer{status, json::serialize(json::object{{"message", reason}})};
    };
    // WrongCall brings its own status and so has a clause before the general one. Any other
    // exception counts as the service's own failure, 500.
    try {
        return answer(call);
    } catch (const WrongCall& wrong) {
        return failed(wrong.status, wrong.what());
    } catch (const std::exception& error) {
        return failed(500, error.what());
    }
}

constexpr const char* loginPage = "<!DOCTYPE html><title>Hotel</title><form>Room <input name=room></form>";

// Replaces the finished answer: "503" gives that status, a text that begins with "{" becomes the
// body of a 200. An empty wish and "none" change nothing here; AnswerToApp deals with "none".
void Misbehave(const std::string& wish, Answer& answer) {
    if (wish == "garbage") answer = {200, "\x1f\x8b{\"success\":tru", "application/json;charset=utf-8"};
    else if (wish == "login page") answer = {200, loginPage, "text/html"};
    else if (wish.starts_with('{')) answer = {200, wish};
    else if (!wish.empty() && wish != "none") answer = {std::stoi(wish), "{\"message\":\"as the test wished\"}"};
}

void Send(const Service& service, const Answer& answer, httplib::Response& response) {
    response.status = answer.status;
    // The service's clock and not the machine's, so the app sees the time that the service works
    // with.
    response.set_header("Date", DateText(service.clock.Now(), httpDate));
    response.set_content(answer.body, answer.type);
}

/// A simulated run brings its own time, if it is one of ours and between the years 1970 and 9999.
void FollowSimulatedTime(Service& service, const httplib::Request& request) {
    // A missing or unreadable header gives 0 and is ignored below, as are "nan" and "inf", which
    // strtod reads too.
    double seconds = std::strtod(request.get_header_value("x-simulated-time").c_str(), nullptr);
    bool isKnown = request.get_header_value("x-api-key") == service.keys.at("backendApiKey");
    if (isKnown && seconds > 0 && seconds < 253'402'300'800) service.clock.FollowCaller(seconds);
}

void AnswerToApp(Service& service, const httplib::Request& request, httplib::Response& response) {
    // Comes first so that the log, the behaviours and the answer all go by the new time.
    FollowSimulatedTime(service, request);
    Call call = ReadCall(service, request);
    std::size_t end = std::min(request.target.size(), request.target.find('?'));
    // Noted before the answer is made, so a request is in the log while it is still delayed. The
    // query is kept with its "?", or empty when there is none.
    std::int64_t number = service.log.Begin({.time = service.clock.Now(),
                                             .method = call.method,
                                             .path = call.path,
                                             .query = request.target.substr(end),
                                             .device = Unescape(call.Header("x-device-identifier")),
                                             .body = call.body});
    auto behaviour = service.behaviours.Meet(call.method, call.path, service.clock.Now()).value_or(Behaviour());
    Answer answer;
    // If it isn't to be stored, the service never gets to see the call; the app then receives only
    // what Misbehave makes.
    if (behaviour.stored) answer = Try(AnswerApp, call);
    Misbehave(behaviour.answer, answer);
    // The work is done by now: a client that gives up waiting has still changed the data. Only
    // this connection's thread sleeps.
    if (behaviour.seconds > 0) std::this_thread::sleep_for(std::chrono::duration<double>(behaviour.seconds));
    bool lost = behaviour.answer == "none";
    // Status 0 marks an answer that never reached the app.
    service.log.Finish(number, call.signature, call.account, call.errorIds, lost ? 0 : answer.status);
    if (!lost) return Send(service, answer, response);
    // The connection breaks off before the first byte of the answer's text. Without any byte at all some clients would
    // send the request once more by themselves.
    response.set_content_provider(1, "text/plain", [](std::size_t, std::size_t, httplib::DataSink&) { return false; });
}

void AnswerToBrowser(Service& service, const httplib::Request& request, httplib::Response& response) {
    Call call = ReadCall(service, request);
    Send(service, Try(AnswerBrowser, call), response);
}

/// A web page can turn its own name to this machine's address; its requests still bear that name.
bool IsForThisMachine(const httplib::Request& request, int port) {
    // The port is compared as well, so a request that names the other server's port is turned
    // away.
    std::string host = request.get_header_value("Host");
    return host == fmt::format("{}:{}", address, port) || host == fmt::format("localhost:{}", port);
}

}  // namespace

struct Transport::Servers {
    httplib::SSLServer app;
    httplib::Server browser;
};

/// False when the port is in use. Port 0 becomes a free one.
static bool Bind(httplib::Server& server, int& port) {
    server.set_tcp_nodelay(true);
    server.set_keep_alive_max_count(1000000);
    server.set_keep_alive_timeout(60);
    server.set_socket_options([](socket_t socket) {
        int yes = 1;  // the library's own choice would let two services share a port
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    // The library deletes the queue itself.
    server.new_task_queue = [] { return new ThreadForEach; };
    if (port) return server.bind_to_port(address, port);
    port = server.bind_to_any_port(address);
    // The library reports a failure as a negative port.
    return port > 0;
}

Transport::Transport(const std::filesystem::path& folder, int wanted) {
    std::string certificate = folder / "certificate.pem", key = folder / "certificate.key";
    // A wished port gets one try. For a free one the neighbour is needed too: if 40000 is free but
    // 40001 taken, both servers are dropped and another pair is tried, up to 50 times.
    for (int tries = 0; tries < (wanted ? 1 : 50); tries++) {
        // Fresh servers each time; the old ones let go of a port that they had already taken.
        servers.reset(new Servers{{certificate.c_str(), key.c_str()}, {}});
        port = wanted;
        if (!Bind(servers->app, port)) continue;
        pagesPort = port + 1;
        if (Bind(servers->browser, pagesPort)) return;
    }
    throw std::runtime_error(fmt::format("port {} or {} is in use", wanted, wanted + 1));
}

// Stands here because deleting the servers needs their full definition, which only this file has.
Transport::~Transport() = default;

void Transport::Run(Service& service) {
    auto listen = [&](httplib::Server& server, int ownPort, auto answer) {
        auto handler = [&service, ownPort, answer](const httplib::Request& request, httplib::Response& response) {
            if (IsForThisMachine(request, ownPort)) answer(service, request, response);
            else response.status = 403;
        };
        // One handler takes every path; which function answers is decided later, from the Call.
        server.Get(".*", handler).Post(".*", handler).Put(".*", handler).Delete(".*", handler);
        server.listen_after_bind();
    };
    // listen_after_bind returns only when its server stops, so the second server needs a thread of
    // its own.
    std::thread browser([&] { listen(servers->browser, pagesPort, AnswerToBrowser); });
    listen(servers->app, port, AnswerToApp);
    // A thread that is destroyed without having been joined would end the whole program.
    browser.join();
}
