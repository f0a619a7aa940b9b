#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// One call of a web service. It is filled in, sent, and asked once a frame whether it is done:
///
///     WebRequest request("POST", address);
///     request.body = ToJson(record);
///     request.headers = {{"Content-Type", "application/json;charset=utf-8"}};
///     request.Send();
///     co_await ...;  // until request.IsDone()
///     if (request.Status() == 200) ...
///
/// A request that goes away while it is under way is aborted. Only one without headers and body follows redirects,
/// and never from https to http. An answer of more than 32 MB counts as none.
class WebRequest {
public:
    explicit WebRequest(std::string method = "GET", std::string address = "");
    WebRequest(WebRequest&&) noexcept;
    WebRequest& operator=(WebRequest&&) noexcept;
    ~WebRequest();

    std::string method;
    std::string address;
    std::optional<std::string> body;  // UTF-8
    std::vector<std::pair<std::string, std::string>> headers;
    double timeLimit = 30;  // seconds of real time

    void Send();

    /// An answer came, or none will.
    bool IsDone() const;
    /// The status code; 0 when no answer came in time.
    int Status() const;
    const std::string& Text() const;
    /// A header of the answer, ignoring the case of its name; empty when there is none.
    std::string Header(std::string_view name) const;
    /// Why no answer came, for the log; empty when one did.
    const std::string& Failure() const;
    /// The device slept while the request was under way: the answer tells how it was before.
    bool HasSlept() const;

private:
    std::unique_ptr<struct HttpTransfer> transfer;
};

/// What all requests share.
namespace Http {
/// Moves all requests on. The frame loop calls it once a frame; it does not wait, unless a simulated run, which has
/// nothing else to do, gives it some time for news to arrive.
void Poll(double waitSeconds = 0);

/// True while a request that was sent less than `seconds` ago, on the machine's clock, is not done. The simulated
/// clock holds still meanwhile.
bool IsUnderWay(double seconds = 1e9);

/// Trusts the certificates of this file beside those of the system. Empty: only the system's.
void TrustAlso(std::string certificateFile);

/// Takes the time for the limits from another clock, in seconds. None gives the machine's clock back.
void UseClock(std::function<double()> realSeconds);
}  // namespace Http
