#include "engine/net/http.h"
#include "engine/data/text.h"
#include "engine/log.h"
#include <algorithm>
#include <chrono>
#include <curl/curl.h>
#include <fmt/format.h>
#include <openssl/ssl.h>
#include <sys/socket.h>

namespace {

double MachineSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Goes on while the device sleeps.
double WallSeconds() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

/// What lives as long as the program. It is never taken down, since requests may be held by statics.
struct Shared {
    CURLM* transfers = nullptr;
    std::vector<HttpTransfer*> running;
    std::string certificateFile;
    std::function<double()> clock = MachineSeconds;

    Shared() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        transfers = curl_multi_init();
    }
};

Shared& All() {
    static Shared& shared = *new Shared;
    return shared;
}

}  // namespace

struct HttpTransfer {
    CURL* call = curl_easy_init();
    curl_slist* headersSent = nullptr;
    std::string body;
    size_t bodySent = 0;
    double sentAt = MachineSeconds();
    double endsAt = 0;  // by the clock of the limits

    double movedAt = 0, movedAtWall = WallSeconds();  // the last time, by the same clock and by the wall's
    bool hasSlept = false;

    bool isDone = false;
    long status = 0;
    std::string text, failure;
    std::vector<std::pair<std::string, std::string>> headers;

    ~HttpTransfer() {
        if (!isDone) End();
        curl_easy_cleanup(call);
        curl_slist_free_all(headersSent);
    }

    /// In each frame, unless the device sleeps.
    void NoteTime(double now) {
        constexpr double longestFrame = 0.1;
        double wall = WallSeconds();
        hasSlept |= now - movedAt > longestFrame || wall - movedAtWall > longestFrame;
        movedAt = now;
        movedAtWall = wall;
    }

    void End() {
        isDone = true;
        curl_multi_remove_handle(All().transfers, call);
        std::erase(All().running, this);
    }

    void Fail(std::string why) {
        End();
        failure = std::move(why);
        status = 0;
        text.clear();
        headers.clear();
    }
};

namespace {

/// Can't begin anew, so that curl doesn't silently repeat what may have arrived when a kept connection ends without an
/// answer.
size_t GiveBody(char* buffer, size_t, size_t length, void* data) {
    auto* transfer = static_cast<HttpTransfer*>(data);
    size_t given = transfer->body.copy(buffer, length, transfer->bodySent);
    transfer->bodySent += given;
    return given;
}

size_t TakeText(char* data, size_t, size_t length, void* transfer) {
    constexpr size_t longestAnswer = 32 << 20;  // unpacked
    std::string& text = static_cast<HttpTransfer*>(transfer)->text;
    if (text.size() + length > longestAnswer) return 0;  // which ends the transfer with a write error
    text.append(data, length);
    return length;
}

size_t TakeHeader(char* data, size_t, size_t length, void* transfer) {
    auto& headers = static_cast<HttpTransfer*>(transfer)->headers;
    std::string_view line(data, length);
    if (line.starts_with("HTTP/")) headers.clear();  // the answer after a redirect counts
    if (auto colon = line.find(':'); colon != line.npos)
        headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    return length;
}

/// Closing a connection takes back what it hasn't delivered. Otherwise the system would go on sending that for minutes,
/// also what was given up, is tried again and would arrive twice.
int TakeBackWhenClosed(void*, curl_socket_t connection, curlsocktype) {
    linger atOnce{.l_onoff = 1, .l_linger = 0};
    setsockopt(connection, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    return CURL_SOCKOPT_OK;
}

CURLcode AddCertificates(CURL*, void* context, void*) {
    auto& file = All().certificateFile;
    if (SSL_CTX_load_verify_locations(static_cast<SSL_CTX*>(context), file.c_str(), nullptr) != 1)
        LogError("No certificate can be read from {}", file);
    return CURLE_OK;
}

}  // namespace

WebRequest::WebRequest(std::string method, std::string address)
    : method(std::move(method)), address(std::move(address)) {}
WebRequest::WebRequest(WebRequest&&) noexcept = default;
WebRequest& WebRequest::operator=(WebRequest&&) noexcept = default;
WebRequest::~WebRequest() = default;

void WebRequest::Send() {
    auto& all = All();
    transfer = std::make_unique<HttpTransfer>();
    transfer->movedAt = all.clock();
    transfer->endsAt = transfer->movedAt + timeLimit;
    transfer->body = body.value_or("");

    CURL* call = transfer->call;
    curl_easy_setopt(call, CURLOPT_URL, address.c_str());
    curl_easy_setopt(call, CURLOPT_PROTOCOLS_STR, "http,https");
    // Keys, signatures and bodies are for this address alone, and what began encrypted stays so.
    curl_easy_setopt(call, CURLOPT_FOLLOWLOCATION, long(headers.empty() && !body));
    curl_easy_setopt(call, CURLOPT_REDIR_PROTOCOLS_STR, address.starts_with("http://") ? "http,https" : "https");
    curl_easy_setopt(call, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(call, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(call, CURLOPT_QUICK_EXIT, 1L);  // doesn't wait for an address that nobody tells
    // A connection serves one request at a time, and closes when that is given up.
    curl_easy_setopt(call, CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    curl_easy_setopt(call, CURLOPT_SOCKOPTFUNCTION, TakeBackWhenClosed);
    curl_easy_setopt(call, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(call, CURLOPT_PRIVATE, transfer.get());
    curl_easy_setopt(call, CURLOPT_WRITEFUNCTION, TakeText);
    curl_easy_setopt(call, CURLOPT_WRITEDATA, transfer.get());
    curl_easy_setopt(call, CURLOPT_HEADERFUNCTION, TakeHeader);
    curl_easy_setopt(call, CURLOPT_HEADERDATA, transfer.get());
    if (body || method == "POST" || method == "PUT") {
        curl_easy_setopt(call, CURLOPT_POST, 1L);
        curl_easy_setopt(call, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer->body.size()));
        curl_easy_setopt(call, CURLOPT_READFUNCTION, GiveBody);
        curl_easy_setopt(call, CURLOPT_READDATA, transfer.get());
    }
    curl_easy_setopt(call, CURLOPT_CUSTOMREQUEST, method.c_str());

    curl_slist* sent = curl_slist_append(nullptr, "Expect:");  // no question whether the body may follow
    for (auto& [name, value] : headers)
        sent = curl_slist_append(sent, (value.empty() ? name + ";" : name + ": " + value).c_str());
    transfer->headersSent = sent;
    curl_easy_setopt(call, CURLOPT_HTTPHEADER, sent);

    // The folder of certificates is searched for the one that is needed. Reading the file of all would stop the game
    // for three frames at each connection.
    if (curl_version_info(CURLVERSION_NOW)->capath) curl_easy_setopt(call, CURLOPT_CAINFO, nullptr);
    if (!all.certificateFile.empty()) curl_easy_setopt(call, CURLOPT_SSL_CTX_FUNCTION, AddCertificates);
    curl_multi_add_handle(all.transfers, call);
    all.running.push_back(transfer.get());
}

bool WebRequest::IsDone() const { return transfer && transfer->isDone; }
int WebRequest::Status() const { return IsDone() ? int(transfer->status) : 0; }

const std::string& WebRequest::Text() const {
    static const std::string none;
    return IsDone() ? transfer->text : none;
}

const std::string& WebRequest::Failure() const {
    static const std::string none;
    return IsDone() ? transfer->failure : none;
}

bool WebRequest::HasSlept() const { return transfer && transfer->hasSlept; }

std::string WebRequest::Header(std::string_view name) const {
    if (IsDone())
        for (auto& header : transfer->headers)
            if (EqualIgnoringCase(header.first, name)) return header.second;
    return {};
}

void Http::Poll(double waitSeconds) {
    auto& all = All();
    if (all.running.empty()) return;
    if (waitSeconds > 0) curl_multi_poll(all.transfers, nullptr, 0, int(waitSeconds * 1000), nullptr);
    for (HttpTransfer* transfer : all.running) transfer->NoteTime(all.clock());
    int stillRunning = 0, messagesLeft = 0;
    curl_multi_perform(all.transfers, &stillRunning);
    while (CURLMsg* message = curl_multi_info_read(all.transfers, &messagesLeft)) {
        HttpTransfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        CURLcode result = message->data.result;  // gone with the next line
        curl_easy_getinfo(transfer->call, CURLINFO_RESPONSE_CODE, &transfer->status);
        if (result == CURLE_OK) transfer->End();
        else transfer->Fail(result == CURLE_WRITE_ERROR ? "the answer is too long" : curl_easy_strerror(result));
    }
    double now = all.clock();
    for (HttpTransfer* transfer : std::vector(all.running))
        if (now >= transfer->endsAt) transfer->Fail("no answer in time");
}

bool Http::IsUnderWay(double seconds) {
    auto& running = All().running;
    return std::any_of(running.begin(), running.end(),
                       [&](HttpTransfer* transfer) { return MachineSeconds() - transfer->sentAt < seconds; });
}

void Http::TrustAlso(std::string certificateFile) { All().certificateFile = std::move(certificateFile); }

void Http::UseClock(std::function<double()> realSeconds) {
    All().clock = realSeconds ? std::move(realSeconds) : MachineSeconds;
}
