/*
 * Tells the service's time as the machine's plus two offsets, one following the caller and one set
 * apart, and turns dates into UTC text and back.
 */
#include "clock.h"
#include <chrono>
#include <string_view>

static double MachineSeconds() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::time_t ServiceClock::Now() const { return static_cast<std::time_t>(MachineSeconds() + callerAhead + ahead); }

void ServiceClock::FollowCaller(double seconds) { callerAhead = seconds - MachineSeconds(); }

std::string DateText(std::time_t date, const char* pattern) {
    std::tm parts{};
    gmtime_r(&date, &parts);
    char text[64];
    std::string written(text, std::strftime(text, sizeof text, pattern, &parts));
    // The C library writes the year 1 as "1".
    if (std::string_view(pattern) == dateAndTime)
        written.insert(0, 19 - std::min<std::size_t>(19, written.size()), '0');
    return written;
}

std::optional<std::time_t> ReadDate(const std::string& text, const char* pattern) {
    std::tm parts{};
    const char* end = strptime(text.c_str(), pattern, &parts);
    if (!end || *end) return {};
    std::time_t date = timegm(&parts);
    // timegm carries impossible dates over instead of failing: 30 February 2023 becomes 2 March,
    // whose text differs from the one read, so it is refused.
    if (DateText(date, pattern) != text) return {};
    return date;
}
