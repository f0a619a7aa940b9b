/*
 * Builds two HTML pages from the store: one with accounts, school children and mail settings, and
 * one with tickets. Each SQL constant packs its rows into one JSON text, a list of lists, which
 * RowsOf parses; TextOf escapes the cells. Columns are taken by position, so a query, its heads
 * and SchoolButtons have to agree on their order. The buttons of the first page send PUT requests
 * to paths under /test/ and then load the page again.
 */
#include "overview.h"
#include "pages.h"
#include "samples.h"
#include <fmt/core.h>

// The query has to give one text. json_group_array does so even without rows, as "[]", so there is
// something to dereference.
static json::array RowsOf(Call& call, const char* query) { return json::parse(*call.store.Text(query)).as_array(); }

// A string goes in without its JSON quotes, a number as JSON writes it; a NULL would show as
// "null".
static std::string TextOf(const json::value& cell) {
    return Escaped(cell.is_string() ? std::string(cell.get_string()) : json::serialize(cell));
}

/// Of a query that gives a list of lists. `lastCell` adds markup to each row. On a telephone each row is a list, headed
/// by `heads` again.
static std::string Table(const json::array& rows, std::initializer_list<const char*> heads,
                         std::string (*lastCell)(const json::array& row) = nullptr) {
    if (rows.empty()) return "<p>None yet.</p>";
    std::string table = "<table><tr>";
    for (auto head : heads) table += fmt::format("<th>{}", head);
    for (auto& row : rows) {
        table += "</tr>\n<tr>";
        auto head = heads.begin();
        // Takes one head for each cell, so `heads` must be at least as long as a row.
        for (auto& cell : row.as_array()) table += fmt::format("<td title=\"{}\">{}", *head++, TextOf(cell));
        if (lastCell) table += "<td>" + lastCell(row.as_array());
    }
    return table + "</table>";
}

// The limit stands in the inner SELECT, because the outer one gives a single row. The first CASE
// that fits names the kind, so an account with both `school` and `therapist` shows as a school.
// ifnull leaves a cell empty where there is no address, child or link.
constexpr const char* accounts = R"(
    SELECT json_group_array(json_array(id,
        CASE WHEN settings ->> 'school' THEN 'school' WHEN settings ->> 'therapist' THEN 'therapist'
            WHEN settings ->> 'developer' THEN 'developer' ELSE 'parent' END,
        ifnull(notification ->> 'email', ''),
        (SELECT ifnull(group_concat(name || ': ' || gold, ', '), '') FROM seen JOIN child ON child.id = seen.child
            WHERE viewer = account.id),
        ifnull((SELECT 'txravolin://mylink?' || token FROM access WHERE account = account.id AND service = 'qr'), '')))
    FROM (SELECT * FROM account ORDER BY id DESC LIMIT 50) AS account)";

// SchoolButtons reads columns 0 and 4 of this, the id and the story. The code gives way to 'used'
// once `link` has the child.
constexpr const char* pupils = R"(
    SELECT json_group_array(json_array(child.id, name, pin,
        iif(child.id IN (SELECT child FROM link), 'used', connectCode),
        iif(child.school ->> 'isStoryActive', 'on', 'off'), child.school ->> 'tobix24m', child.school ->> 'tobixlm'))
    FROM child JOIN account ON account.id = child.account WHERE settings ->> 'school')";

// The second column lists the keys of `notification` that are true, the third the entries of its
// `bccEmails`.
constexpr const char* mailSettings = R"(
    SELECT json_group_array(json_array(notification ->> 'email',
        (SELECT ifnull(group_concat(key, ', '), '') FROM json_each(notification) WHERE type = 'true'),
        (SELECT ifnull(group_concat(value, ', '), '') FROM json_each(notification, '$.bccEmails')),
        ifnull(notification ->> 'emailLanguage', '')))
    FROM account WHERE notification ->> 'email' != '')";

// The story button turns the state round: for "off" the comparison prints as true, so a click
// switches the story on. The other two send the present time.
static std::string SchoolButtons(const json::array& pupil) {
    return fmt::format(R"html(<button onclick='decide({0}, {{isStoryActive: {1}}})'>story</button>
<button onclick='decide({0}, {{tobix24m: now()}})'>test</button>
<button onclick='decide({0}, {{tobixlm: now()}})'>coin hunt</button>)html",
                       TextOf(pupil[0]), pupil[4] == "off");
}

// A format string: the braces of CSS and script are doubled, and a single pair is an argument. On
// narrow screens the head row vanishes and each cell shows its `title` instead. `now` cuts the ISO
// time to 19 characters, in UTC.
constexpr const char* overview = R"(
<style>
body {{ max-width: 64em }}
table {{ border-collapse: collapse }}
td:last-child {{ overflow-wrap: anywhere }}
td, th {{ text-align: left; vertical-align: top; padding: 0.3em 1em 0.3em 0; border-bottom: 1px solid #d8d0bd }}
button {{ overflow-wrap: normal }}
@media (max-width: 50em) {{
    table, tbody, tr, td {{ display: block }}
    th, td:empty {{ display: none }}
    tr {{ padding: 0.5em 0; border-bottom: 1px solid #d8d0bd }}
    td {{ padding: 0; border: 0 }}
    td[title]::before {{ content: attr(title) ": "; color: #6b7a7d }}
}}
</style>
<script>
async function put(path, wish) {{ await fetch(path, {{method: "PUT", body: JSON.stringify(wish)}}); location.reload() }}
const decide = (child, school) => put("/test/child/" + child, {{school}})
const now = () => new Date().toISOString().slice(0, 19).replace("T", " ")
</script>
<p><a href="/mail/">Mails</a> · <a href="/tickets/">tickets</a> · <a href="/test/requests">requests</a>
· <a href="/terms/?lang=en">terms</a> · <a href="/privacy/?lang=en">privacy</a> · <a href="/help/?lang=en">help</a></p>
<h2>Accounts</h2>
<p>In the app choose "Sign in with e-mail" and type an address; the mail with the link lies under <a href="/mail/">Mails</a>.
Where the app asks for a password, that of the sample accounts is <b>{password}</b>.
Or start with an account's link: <code>./play --link LINK</code>.</p>
{accounts}
<p><button onclick='put("/test/account", {{children: [{{name: "Mia"}}]}})'>Make one more, with a child</button></p>
<h2>At school</h2>
<p>A child signs in with its PIN; parents add it to their account with its code. Typed as a PIN, <b>{accessCode}</b> opens the
choice of games.</p>
{pupils}
<h2>Mail settings</h2>
<p>They are only stored: this service sends no mails about results.</p>
{mailSettings})";

Answer ShowOverview(Call& call) {
    // Spans the three queries. Nothing is written, so there is no commit.
    Store::Transaction transaction(call.store);
    std::string allAccounts =
        Table(RowsOf(call, accounts), {"id", "kind", "e-mail", "children and coins", "link (txsipuna for reading)"});
    std::string allPupils =
        Table(RowsOf(call, pupils), {"id", "name", "PIN", "code", "story", "test asked for", "coin hunt asked for", ""},
              SchoolButtons);
    std::string allSettings = Table(RowsOf(call, mailSettings), {"e-mail", "wants", "copies to", "language"});
    // The tables are escaped already and go in as markup; the access code is plain text and is
    // escaped here. fmt doesn't look for braces in its arguments, so a child's name may have some.
    return Page("en", "The local service",
                fmt::format(overview, fmt::arg("password", samplePassword), fmt::arg("accounts", allAccounts),
                            fmt::arg("accessCode", Escaped(call.service.accessCode)), fmt::arg("pupils", allPupils),
                            fmt::arg("mailSettings", allSettings)));
}

constexpr const char* tickets = R"(
    SELECT json_group_array(json_array(id, subject, body)) FROM (SELECT * FROM ticket ORDER BY id DESC LIMIT 50))";

// `pre-wrap` keeps the line breaks of a ticket and still folds its long lines.
Answer ShowTickets(Call& call) {
    Store::Transaction transaction(call.store);
    std::string list;
    for (auto& ticket : RowsOf(call, tickets))
        list += fmt::format("\n<h2>{}: {}</h2><pre style=\"white-space: pre-wrap; font-size: 13px\">{}</pre>",
                            TextOf(ticket.at(0)), TextOf(ticket.at(1)), TextOf(ticket.at(2)));
    return Page("en", "Tickets", list.empty() ? "<p>None yet. What parents send from the app stands here.</p>" : list);
}
