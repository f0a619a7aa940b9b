#pragma once
#include <atomic>
#include <ctime>
#include <optional>
#include <string>

/// The service's time. It is this machine's, unless a simulated run brings its own with every request, or a test sets
/// the service's clock apart from everybody else's.
class ServiceClock {
public:
    std::time_t Now() const;

    /// The caller lives at this moment, in seconds since 1970. The clock runs on from there.
    void FollowCaller(double seconds);

    /// From now on the clock differs by `seconds` from the machine's or the simulated run's.
    void SetAhead(double seconds) { ahead = seconds; }
    double Ahead() const { return ahead; }

private:
    std::atomic<double> callerAhead = 0, ahead = 0;
};

// All dates are UTC.
constexpr const char* dateAndTime = "%Y-%m-%d %H:%M:%S";
constexpr const char* signingDate = "%Y%m%dT%H%M%SZ";
constexpr const char* httpDate = "%a, %d %b %Y %H:%M:%S GMT";

std::string DateText(std::time_t date, const char* pattern = dateAndTime);
/// None unless the whole text follows the pattern and is written as the service would write it.
std::optional<std::time_t> ReadDate(const std::string& text, const char* pattern = dateAndTime);
