#include "backend/transport/constants.h"
#include "backend/transport/request.h"

DateTime TarnukConstants::UtcNow() { return DateTime::UtcNow() - timeOffset; }
DateTime TarnukConstants::Now() { return DateTime::Now() - timeOffset; }
DateTime TarnukConstants::ToUniversalTime(const DateTime& local) { return local.ToUtc(timeOffset); }
DateTime TarnukConstants::ToLocalTime(const DateTime& universal) { return universal.ToLocal(timeOffset); }

std::string TarnukConstants::DateText(const DateTime& local) {
    return ToUniversalTime(local).Text(DatePattern::DateAndTime);
}
DateTime TarnukConstants::ReadDate(std::string_view text) {
    return ToLocalTime(DateTime::Read(text, DatePattern::DateAndTime).value_or(DateTime()));
}

TaskOf<bool> TarnukConstants::SyncTimeOffset() {
    WebRequest call = RequestTarnuk::CreateWebRequest({});
    call.Send();
    co_await call;
    if (auto date = DateTime::Read(call.Header("Date"), DatePattern::HttpHeader))
        timeOffset = DateTime::UtcNow() - *date;
    co_return call.Status() != 0;
}
