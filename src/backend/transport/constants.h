#pragma once
#include "engine/data/date_time.h"
#include "engine/tasks/task.h"
#include <string>
#include <string_view>

/// Where the backend is, and what time it is there.
///
/// Every date that goes to the backend follows the server's clock, since devices are often wrong: writers use
/// `ToUniversalTime`, readers `ToLocalTime`, so that a date comes back as it was on the same device.
namespace TarnukConstants {

/// "https://" + host + "/prod_v5" + path + query
std::string GetUrl(std::string_view relativeUrl, std::string_view queryString = "");

inline TimeSpan timeOffset{};  // how far the device is ahead of the server
DateTime UtcNow();
DateTime Now();
DateTime ToUniversalTime(const DateTime& local);
DateTime ToLocalTime(const DateTime& universal);
/// "yyyy-MM-dd HH:mm:ss" in UTC, as dates travel, and back; what can't be read gives the smallest date.
std::string DateText(const DateTime& local);
DateTime ReadDate(std::string_view text);

/// Asks the server for its time. When no answer comes, which it tells, everything stays.
TaskOf<bool> SyncTimeOffset();

constexpr int maxTriesForDataSending = 5;

constexpr std::string_view loginUrl = "/login";
constexpr std::string_view loginPasswordUrl = "/login/password";
constexpr std::string_view loginEmailUrl = "/login/email";
constexpr std::string_view loginEmailTypeUrl = "/login/email/type";
constexpr std::string_view loginServiceUrl = "/login/external/{0}";
constexpr std::string_view userUrl = "/user";
constexpr std::string_view userAcceptTermsAndPrivacy = "/user/accept";
constexpr std::string_view userAcceptCustomTerm = "/user/accept/custom";
constexpr std::string_view subuserUrl = "/subuser";
constexpr std::string_view subuserCreateUrl = "/subuser/create";
constexpr std::string_view subuserConnectUrl = "/subuser/connect";
constexpr std::string_view subuserSingleUrl = "/subuser/{0}";
constexpr std::string_view subuserGardenUrl = "/subuser/{0}/garden";
constexpr std::string_view subuserBlockbuilderUrl = "/subuser/{0}/blockbuilder";
constexpr std::string_view dataUrl = "/data/{0}/{1}";
constexpr std::string_view evalUrl = "/evaluation/{0}";
constexpr std::string_view verificationUrl = "/verification/{0}";

}  // namespace TarnukConstants
