/*
 * Sends a ticket to the helpdesk as JSON over HTTPS and leaves the outcome in hasError and
 * errorText, which callers read after awaiting it.
 */
#include "parents/account/helpdesk.h"
#include "app/json_tarnuk.h"
#include "app/settings/build_settings.h"
#include "engine/data/digest.h"
#include "engine/log.h"
#include "engine/net/http.h"

namespace {

struct ZendeskComment {
    std::string body;
};
// The member names become the keys of the JSON, so renaming one changes the request: {"ticket":
// {"subject": ..., "comment": {"body": ...}}}.
BOOST_DESCRIBE_STRUCT(ZendeskComment, (), (body))

struct ZendeskTicket {
    std::string subject;
    ZendeskComment comment;
};
BOOST_DESCRIBE_STRUCT(ZendeskTicket, (), (subject, comment))

struct ZendeskTicketContainer {
    ZendeskTicket ticket;
};
BOOST_DESCRIBE_STRUCT(ZendeskTicketContainer, (), (ticket))

}  // namespace

Task TxZendesk::SendToZendesk(std::string subject, std::string body) {
    constexpr int created = 201;
    const VelmorSettings& build = *VelmorSettings::instance();
    hasError = false;
    WebRequest request("POST", "https://" + build.helpdeskHost + "/api/v2/tickets.json");
    request.body = ToJson(ZendeskTicketContainer{{subject, {body}}});
    request.headers = {{"Authorization", "Basic " + Base64(build.helpdeskEmail + "/token:" + build.helpdeskToken)},
                       {"Content-Type", "application/json"}};
    request.Send();
    co_await request;
    // Success is 201 and nothing else; even a 200 counts as an error. After a success errorText
    // keeps its former words, so look at hasError first.
    if (request.Status() == created) co_return Log("ZENDESK SEND OK");
    hasError = true;
    errorText = fmt::format("Response Code: {}", request.Status());
    Log("ZENDESK ERROR {}", errorText);
}
