/*
 * Sends real requests to servers on this machine and checks what comes back. Most tests use
 * LocalServer, an httplib server on a thread of its own; two use bare sockets, where the server
 * has to read slowly or break off. The test's own thread moves the requests on through
 * `Http::Poll`, mostly by way of `Finish` and `FramesUntil`. What is set for all of Http, the
 * clock and the extra certificate, is taken back within the test.
 */
#include "engine/net/http.h"

#include "engine/storage/files.h"

#include <atomic>
#include <chrono>
#include <doctest/doctest.h>
#include <filesystem>
#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <thread>

namespace {

/// A server on this machine that runs as long as the test needs it.
template <class Kind> struct LocalServer : Kind {
    int port = 0;
    // Both flags are atomic, since the server's threads and the test's thread use them.
    std::atomic<bool> isHeld = true;       // "/held" waits for its release
    std::atomic<bool> wasAborted = false;  // the caller of "/held" hung up
    std::thread thread;

    template <class... Arguments> explicit LocalServer(Arguments... arguments) : Kind(arguments...) {
        // Sends back what arrived as method, body and the two headers: "GET||application/json+key"
        // is a GET without a body, and the "+" is part of the key that was sent.
        auto echo = [](const httplib::Request& request, httplib::Response& response) {
            response.set_header("date", "Wed, 31 Jan 2024 09:45:12 GMT");
            response.set_content(request.method + "|" + request.body + "|" + request.get_header_value("Content-Type") +
                                     request.get_header_value("x-api-key"),
                                 "text/plain");
        };
        this->Get("/echo", echo);
        this->Post("/echo", echo);
        this->Delete("/echo", echo);
        this->Get("/gone", [](auto&, auto& response) {
            response.status = 404;
            response.set_content("nothing here", "text/plain");
        });
        this->Get("/moved", [](auto&, auto& response) { response.set_redirect("/echo"); });
        this->Post("/moved", [](auto&, auto& response) { response.set_redirect("/echo", 307); });
        this->Get("/elsewhere",
                  [](auto& request, auto& response) { response.set_redirect(request.get_param_value("to")); });
        // One byte more than 32 MiB (33,554,433); the test expects no answer from it.
        this->Get("/endless",
                  [](auto&, auto& response) { response.set_content(std::string((32 << 20) + 1, ' '), "image/png"); });
        this->Get("/held", [this](auto&, auto& response) {
            response.set_chunked_content_provider("text/plain", [this](std::size_t, httplib::DataSink& sink) {
                while (isHeld && sink.is_writable()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
                // The loop ends for one of two reasons. If the answer is still held, the caller
                // must have hung up; if not, "late" is sent.
                wasAborted = isHeld.load();
                if (wasAborted) return false;
                sink.write("late", 4);
                sink.done();
                return true;
            });
        });
        this->set_keep_alive_max_count(1);  // stops at once, without waiting for more requests
        // The system picks a free port, so several servers can run at once.
        port = this->bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { this->listen_after_bind(); });
        while (!this->is_running()) std::this_thread::yield();  // a stop before that would be lost
    }
    ~LocalServer() {
        // Must come before the stop: a handler still waiting in "/held" would keep the thread from
        // ending.
        isHeld = false;
        this->stop();
        thread.join();
    }
    std::string Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }
};

/// Plays frames until `isTrue`, for at most ten seconds.
template <class Condition> bool FramesUntil(Condition isTrue) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!isTrue() && std::chrono::steady_clock::now() < end) Http::Poll(0.001);
    // Asks once more, so the result is false only if the time ran out with the condition still
    // unmet.
    return isTrue();
}

// True means only that the request came to an end; one that failed is done as well, with status 0.
// The same request may be sent again this way.
bool Finish(WebRequest& request) {
    request.Send();
    return FramesUntil([&] { return request.IsDone(); });
}

/// Gives the port.
int Listen(int listener) {
    // The port is left at 0, so the system chooses one, and `getsockname` then tells which.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t length = sizeof address;
    REQUIRE(bind(listener, reinterpret_cast<sockaddr*>(&address), length) == 0);
    REQUIRE(listen(listener, 5) == 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &length);
    return ntohs(address.sin_port);
}

struct Certificate {
    EVP_PKEY* key = EVP_RSA_gen(2048);
    X509* certificate = X509_new();

    Certificate() {
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        // Valid from a minute ago, so that a start in this very second isn't taken for the future,
        // until an hour from now.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_version(certificate, X509_VERSION_3);
        X509_set_pubkey(certificate, key);
        auto* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        // Subject and issuer are the same, as the certificate is signed with its own key.
        X509_set_issuer_name(certificate, name);
        // The client compares the host in the address with this entry; the name "test" wouldn't
        // match.
        auto* address = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate, address, -1);
        // Adding made a copy, so this one is still ours to free.
        X509_EXTENSION_free(address);
        // The signature covers the fields above, so it comes after all of them.
        X509_sign(certificate, key, EVP_sha256());
    }
    ~Certificate() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    void Write(const std::filesystem::path& path) const {
        FILE* file = std::fopen(path.c_str(), "w");
        PEM_write_X509(file, certificate);
        std::fclose(file);
    }
};

}  // namespace

TEST_CASE("requests carry method, body and headers, answers status, text and headers") {
    LocalServer<httplib::Server> server;
    struct {
        const char* method;
        // No body and an empty one are different values here; a POST without any must still get
        // through.
        std::optional<std::string> body;
        const char* path;
        int status;
        const char* text;
    } cases[] = {
        {"GET", {}, "/echo", 200, "GET||application/json+key"},
        {"POST", "{\"name\":\"Zoë\"}", "/echo", 200, "POST|{\"name\":\"Zoë\"}|application/json+key"},
        {"POST", {}, "/echo", 200, "POST||application/json+key"},
        {"DELETE", {}, "/echo", 200, "DELETE||application/json+key"},
        {"GET", {}, "/gone", 404, "nothing here"},
        {"GET", {}, "/moved", 302, ""},  // the key goes nowhere else
        {"POST", "{}", "/moved", 307, ""},
        {"GET", {}, "/endless", 0, ""},
    };
    for (auto& c : cases) {
        CAPTURE(c.method);
        CAPTURE(c.path);
        WebRequest request(c.method, server.Address(c.path));
        request.body = c.body;
        request.headers = {{"Content-Type", "application/json"}, {"x-api-key", "+key"}};
        REQUIRE(Finish(request));
        CHECK(request.Status() == c.status);
        CHECK(request.Text() == c.text);
        // Asked for as "Date" although the server writes "date", since the case of header names
        // doesn't matter. Only the echo sends one.
        CHECK(request.Header("Date") == (c.status == 200 ? "Wed, 31 Jan 2024 09:45:12 GMT" : ""));
    }
}

TEST_CASE("requests run side by side, and one that is dropped is aborted") {
    LocalServer<httplib::Server> server;
    // In an optional, so the test can end the request at a chosen moment.
    std::optional<WebRequest> slow(std::in_place, "GET", server.Address("/held"));
    WebRequest fast("GET", server.Address("/echo"));
    slow->Send();
    CHECK_FALSE(slow->IsDone());
    REQUIRE(Finish(fast));
    CHECK(fast.Status() == 200);
    CHECK_FALSE(slow->IsDone());
    CHECK(Http::IsUnderWay());
    CHECK_FALSE(Http::IsUnderWay(0));  // none as young as that

    slow.reset();
    CHECK_FALSE(Http::IsUnderWay());
    // The server notices the closed connection only a little later, so frames go on until it does.
    CHECK(FramesUntil([&] { return server.wasAborted.load(); }));
}

TEST_CASE("without an answer the status is 0") {
    LocalServer<httplib::Server> server;
    double now = 100;
    // A clock moved by hand spares the wait of 31 seconds. Sent at 100, the request is still open
    // at 130.9 and over at 131.
    Http::UseClock([&] { return now; });
    WebRequest late("GET", server.Address("/held"));
    late.timeLimit = 31;
    late.Send();
    Http::Poll(0.05);
    now = 130.9;
    Http::Poll(0.05);
    CHECK_FALSE(late.IsDone());
    now = 131;
    Http::Poll();
    CHECK(late.IsDone());
    CHECK(late.Status() == 0);
    CHECK(late.Text().empty());
    // The clock refers to the local `now`, so it has to go before the test ends.
    Http::UseClock(nullptr);

    // A port where normally nobody listens, a text that is no address, and a scheme other than
    // HTTP: each must end with a reason, not hang.
    for (const char* address : {"http://127.0.0.1:1/", "no address", "file:///etc/passwd"}) {
        CAPTURE(address);
        WebRequest request("GET", address);
        REQUIRE(Finish(request));
        CHECK(request.Status() == 0);
        CHECK_FALSE(request.Failure().empty());
    }
}

TEST_CASE("a request that is given up takes back what hasn't arrived") {
    int listener = socket(AF_INET, SOCK_STREAM, 0), little = 1;
    // Set before listening, so the accepted connection takes the small buffer over.
    setsockopt(listener, SOL_SOCKET, SO_RCVBUF, &little, sizeof little);  // the rest waits at the sender's
    int port = Listen(listener);
    WebRequest request("POST", "http://127.0.0.1:" + std::to_string(port));
    request.body = std::string(200'000, 'x');
    request.Send();
    int connection = -1;
    // `accept` blocks, while the request needs this thread to move on.
    std::thread server([&] { connection = accept(listener, nullptr, nullptr); });
    auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(200);
    while (std::chrono::steady_clock::now() < end) Http::Poll(0.001);
    server.join();
    // The old request is destroyed by the assignment, and with it what it had still to send.
    request = WebRequest();
    size_t arrived = 0;
    char part[4096];
    // Reads what did arrive until the connection ends or is reset. All 200,000 bytes would mean
    // that the rest was still delivered.
    for (ssize_t length; (length = recv(connection, part, sizeof part, 0)) > 0;) arrived += size_t(length);
    CHECK(arrived > 0);
    CHECK(arrived < 200'000);
    close(connection);
    close(listener);
}

TEST_CASE("what may have arrived isn't silently sent again when a kept connection ends without an answer") {
    int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = Listen(listener);
    std::atomic<int> arrived = 0;
    std::thread server([&] {  // answers the first request of each connection
        // Ends when `accept` fails, which the shutdown of the listener below brings about.
        for (int connection; (connection = accept(listener, nullptr, nullptr)) >= 0; close(connection)) {
            // A client that keeps its connection open without sending holds the thread for five
            // seconds at most.
            timeval patience{.tv_sec = 5};
            setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
            for (int i = 0; i < 2; i++) {
                // The body comes last, so its text marks the end of a request without any reading
                // of headers.
                std::string request;
                char byte = 0;
                while (!request.ends_with("{body}") && recv(connection, &byte, 1, 0) == 1) request += byte;
                if (!request.ends_with("{body}")) break;
                arrived++;
                constexpr std::string_view answer = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
                // The second request on a connection is read and counted, but the connection
                // closes without an answer.
                if (i == 0) send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
            }
        }
    });
    WebRequest request("POST", "http://127.0.0.1:" + std::to_string(port));
    request.body = "{body}";
    for (int status : {200, 0}) {
        CHECK(Finish(request));
        CHECK(request.Status() == status);
    }
    // Sending it again silently would bring a third request on a new connection, which would be
    // answered with 200.
    CHECK(arrived == 2);
    shutdown(listener, SHUT_RDWR);
    server.join();
    close(listener);
}

TEST_CASE("only trusted certificates are taken, and no redirect leads away from them") {
    Certificate certificate;
    LocalServer<httplib::SSLServer> server(certificate.certificate, certificate.key);
    WebRequest request("GET", "https://127.0.0.1:" + std::to_string(server.port) + "/echo");
    REQUIRE(Finish(request));
    CHECK(request.Status() == 0);

    // The port in the name keeps test runs at the same time from sharing a file.
    auto file = std::filesystem::temp_directory_path() / ("trusted_" + std::to_string(server.port) + ".pem");
    certificate.Write(file);
    Http::TrustAlso(file);
    REQUIRE(Finish(request));
    CHECK(request.Status() == 200);

    LocalServer<httplib::Server> plain;
    // The server sends the client once to its own HTTPS address, which is followed, and once to
    // plain HTTP, which ends with status 0.
    for (auto [to, status] : {std::pair(request.address, 200), {plain.Address("/echo"), 0}}) {
        WebRequest moved("GET", "https://127.0.0.1:" + std::to_string(server.port) + "/elsewhere?to=" + to);
        REQUIRE(Finish(moved));
        CHECK(moved.Status() == status);
    }
    // The setting holds for all requests, so later tests would go on accepting this certificate.
    Http::TrustAlso("");
    std::filesystem::remove(file);
}
