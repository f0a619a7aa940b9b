/*
 * Makes the HTML pages for a browser: fixed texts in two languages, the list of kept mails, and
 * the page behind a mail's link. Page wraps a title and a body in the common frame; InLanguage
 * picks one of two Texts by the query and adds a link to the other. Both take HTML as it is, so
 * the addresses in the list go through Escaped first. Opening a mail also changes the store and
 * can give an account its e-mail address.
 */
#include "pages.h"
#include "accounts.h"
#include "sign_in.h"
#include <fmt/core.h>

// One language's version of a page, both parts in HTML. It points at string literals and owns
// nothing, so it can be made on the spot, as OpenMail does.
struct Text {
    const char* title;
    const char* body;
};

// `&shy;` lets the long heading break on a narrow screen. The link to the privacy page has no
// `lang`, which means German.
constexpr Text termsGerman = {"Nutzungs&shy;bedingungen", R"(
<p>Diese Fassung der Lern-App ist zum Ausprobieren da. Sie spricht mit einem kleinen Dienst, der auf demselben Gerät läuft.</p>
<h2>Was Sie bekommen</h2>
<p>Ihr Kind kann alle Spiele spielen, die schon fertig sind. Das kostet nichts, und es gibt nichts zu kaufen. Sie schließen
keinen Vertrag ab und können jederzeit aufhören.</p>
<h2>Was wir nicht versprechen</h2>
<p>Es kann etwas fehlen oder nicht klappen. Die Auswertung der Tests rechnet mit ausgedachten Vergleichswerten: Sie sagt
nichts darüber, ob ein Kind eine Lernschwäche hat.</p>
<h2>Worum wir Sie bitten</h2>
<p>Legen Sie Kinder nur an, wenn Sie für sie sorgen oder deren Eltern einverstanden sind.</p>
<p>Was gespeichert wird, steht in der <a href="/privacy/">Datenschutzerklärung</a>.</p>)"};

// Says the same as the German text, so the two have to change together. Its link needs `?lang=en`,
// or the reader lands in German.
constexpr Text termsEnglish = {"Terms of use", R"(
<p>This version of the learning app is for trying it out. It talks to a small service that runs on the same device.</p>
<h2>What you get</h2>
<p>Your child can play every game that is finished. It costs nothing, and there is nothing to buy. You enter into no
contract and can stop at any time.</p>
<h2>What we don't promise</h2>
<p>Something may be missing or go wrong. Test results are compared with made-up values: they say nothing about whether a
child has a learning difficulty.</p>
<h2>What we ask of you</h2>
<p>Add children only if you look after them or their parents agree.</p>
<p>What is stored is told in the <a href="/privacy/?lang=en">privacy notice</a>.</p>)"};

// Whoever makes the service store something new has to add it here and in the English text.
constexpr Text privacyGerman = {"Datenschutz", R"(
<p>Alles bleibt auf diesem Gerät. Der Dienst schickt nichts ins Internet, auch keine E-Mails.</p>
<h2>Was gespeichert wird</h2>
<ul>
<li>von Ihnen: E-Mail-Adresse und was Sie in den Einstellungen eintragen, der Name Ihres Geräts</li>
<li>von jedem Kind: Name, Bild und Geschlecht, Münzen, Abzeichen, Garten, Stand der Geschichte und der Spiele</li>
<li>von jedem Spiel und Test: wann gespielt wurde, jede Aufgabe mit Antwort und Zeit</li>
<li>von der App: welche Seiten geöffnet wurden und welche Fehler auftraten</li>
<li>Ihre Nachrichten an die Hilfe</li>
</ul>
<h2>Wozu</h2>
<p>Damit Ihr Kind dort weiterspielt, wo es aufgehört hat, damit Sie sehen, was es gelernt hat, und damit wir Fehler finden.</p>
<h2>Wie Sie es löschen</h2>
<p>In den Einstellungen der App löschen Sie Ihr Konto, mit allen Kindern und allem, was dazugehört. Nachrichten an die Hilfe
bleiben. Wer den Ordner des Dienstes löscht, löscht alles.</p>)"};

constexpr Text privacyEnglish = {"Privacy", R"(
<p>Everything stays on this device. The service sends nothing to the internet, not even e-mails.</p>
<h2>What is stored</h2>
<ul>
<li>about you: your e-mail address and what you enter in the settings, the name of your device</li>
<li>about each child: name, picture and gender, coins, badges, garden, how far they have come in the story and the games</li>
<li>about each game and test: when it was played, every task with its answer and time</li>
<li>about the app: which screens were opened and which errors occurred</li>
<li>your messages to the help desk</li>
</ul>
<h2>What for</h2>
<p>So that your child goes on where they stopped, so that you can see what they have learned, and so that we find errors.</p>
<h2>How to delete it</h2>
<p>In the app's settings you delete your account, with its children and all that belongs to them. Messages to the help desk stay.
Deleting the folder of the service deletes everything.</p>)"};

// The id `email` is the same in both languages, so a link to that heading works with either.
constexpr Text helpGerman = {"Hilfe", R"(
<h2>Wie oft soll mein Kind spielen?</h2>
<p>Drei- bis viermal in der Woche, jedes Mal zwei Spiele. Danach ist Schluss für den Tag: Pausen gehören zum Lernen.</p>
<h2>Soll ich helfen?</h2>
<p>Beim ersten Mal gern. Danach lieber nicht bei den Aufgaben: Die Spiele werden leichter oder schwerer, je nachdem, wie Ihr
Kind antwortet.</p>
<h2>Die Verbindung fehlt</h2>
<p>Ihr Kind kann weiterspielen. Die App merkt sich alles und schickt es später ab.</p>
<h2 id="email">Wozu brauchen wir Ihre E-Mail-Adresse?</h2>
<p>Mit ihr melden Sie sich auf einem anderen Gerät an und finden dort Ihre Kinder wieder. Und wir wissen, wer Sie sind, falls
Sie uns einmal schreiben. Es geht auch ohne.</p>)"};

constexpr Text helpEnglish = {"Help", R"(
<h2>How often should my child play?</h2>
<p>Three or four times a week, two games each time. Then it is over for the day: breaks are part of learning.</p>
<h2>Should I help?</h2>
<p>The first time, gladly. After that, better not with the tasks: the games become easier or harder by your child's answers.</p>
<h2>There is no connection</h2>
<p>Your child can play on. The app keeps everything and sends it later.</p>
<h2 id="email">What do we need your e-mail address for?</h2>
<p>With it you sign in on another device and find your children there. And we know who you are, should you ever write to us.
It works without, too.</p>)"};

// Anything but "en", a missing `lang` too, means German.
static bool InEnglish(const Call& call) { return call.Query("lang") == "en"; }

// Title and body go in unescaped, so callers have to escape foreign text first. The status is 200
// even when the page tells of an expired link. The empty `data:` icon spares the browser a request
// for /favicon.ico. Braces in the CSS are doubled for fmt; those in `body` need no such care.
Answer Page(std::string_view language, std::string_view title, std::string_view body) {
    return {200,
            fmt::format(R"(<!DOCTYPE html>
<html lang="{}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{}</title>
<link rel="icon" href="data:,">
<style>
body {{ max-width: 40em; margin: 2em auto; padding: 0 1em; font: 18px/1.5 sans-serif; color: #243a40; background: #fdfaf3;
    overflow-wrap: break-word }}
h1 {{ color: #398291 }}
h2 {{ font-size: 1.1em; margin: 1.6em 0 0.3em }}
p, ul {{ margin-top: 0.3em }}
a {{ color: #b0501b }}
</style>
<h1>{}</h1>{}
</html>
)",
                        language, title, title, body),
            "text/html;charset=utf-8"};
}

// The link `?` leads to the same path with an empty query, which drops `lang`. On a mail's page it
// opens the mail once more, so OpenMail has to bear being called again.
static Answer InLanguage(const Call& call, const Text& german, const Text& english) {
    if (InEnglish(call))
        return Page("en", english.title, fmt::format("{}\n<p><a href=\"?\">Deutsch</a></p>", english.body));
    return Page("de", german.title, fmt::format("{}\n<p><a href=\"?lang=en\">English</a></p>", german.body));
}

Answer ShowTerms(Call& call) { return InLanguage(call, termsGerman, termsEnglish); }
Answer ShowPrivacy(Call& call) { return InLanguage(call, privacyGerman, privacyEnglish); }
Answer ShowHelp(Call& call) { return InLanguage(call, helpGerman, helpEnglish); }

// Goes through the text once, so the `&` that it adds isn't escaped again. The result fits between
// tags and inside double quotes; an apostrophe stays, so it doesn't fit inside single ones.
std::string Escaped(std::string_view text) {
    std::string escaped;
    for (char character : text) {
        if (character == '<') escaped += "&lt;";
        else if (character == '&') escaped += "&amp;";
        else if (character == '"') escaped += "&quot;";
        else escaped += character;
    }
    return escaped;
}

// The app tells its language with whatever it reports.
constexpr const char* newestMails = R"(
    SELECT json_group_array(json_array(id, email, kind, datetime(sent, 'unixepoch'), opened,
        (SELECT event ->> 'appLanguage' FROM event WHERE event ->> 'userId' = account ORDER BY id DESC LIMIT 1)))
        FROM (SELECT * FROM mail ORDER BY sent DESC LIMIT 50))";

// The indexes of `mail` follow `newestMails`: id, address, kind, time in UTC, opened, language.
Answer ShowMails(Call& call) {
    Store::Transaction transaction(call.store);
    json::value mails = json::parse(*call.store.Text(newestMails));
    std::string list;
    for (auto& row : mails.as_array()) {
        auto& mail = row.as_array();
        // Without a reported language the last column is null, which isn't "de", so the link gets
        // `?lang=en`.
        list += fmt::format(
            "\n<p>{} to <b>{}</b>: <a href=\"/mail/{}{}\">{}</a>{}</p>", std::string_view(mail[3].as_string()),
            Escaped(mail[1].as_string()), std::string_view(mail[0].as_string()), mail[5] == "de" ? "" : "?lang=en",
            mail[2] == "login" ? "sign in on your device" : "this is my address", mail[4] == 1 ? " ✓" : "");
    }
    return Page("en", "Mails",
                list.empty() ? "<p>None yet. The service keeps its mails here instead of sending them.</p>" : list);
}

// A "verification" mail gives its address to the account; any other kind is merely marked as
// opened. Check, change and mark share one transaction, and the early returns leave it without a
// commit.
Answer OpenMail(Call& call) {
    Store::Transaction transaction(call.store);
    if (HasExpired(call, call.places[0]))
        return InLanguage(call,
                          {"Der Link gilt nicht mehr", "<p>Lassen Sie sich in der App eine neue E-Mail schicken.</p>"},
                          {"The link has expired", "<p>Ask for a new mail in the app.</p>"});
    // The row is compared as text, hence the "0" below. ifnull gives stoll a number even for a
    // mail without an account.
    auto mail = call.store.Row("SELECT kind, email, ifnull(account, 0), opened FROM mail WHERE id = ?", call.places[0]);
    // Only the first opening sets the address. Otherwise a second click, or the link to the other
    // language, could put an old address back after the account has got a newer one.
    if (mail[0] == "verification" && mail[3] == "0") {
        std::int64_t account = std::stoll(mail[2]), owner = AccountWithEmail(call, mail[1]);
        // 0 means that nobody has the address. It is checked at the click, since another account
        // may have taken the address after the mail was written; finding the same account is no
        // obstacle.
        if (owner && owner != account)
            return InLanguage(call, {"Die Adresse ist vergeben", "<p>Ein anderes Konto hat sie inzwischen.</p>"},
                              {"The address is taken", "<p>Another account has it by now.</p>"});
        SetEmail(call, account, mail[1]);
    }
    // Not reached when the address is taken, so that mail stays unopened and can be tried again
    // until it expires.
    call.store.Run("UPDATE mail SET opened = 1 WHERE id = ?", call.places[0]);
    transaction.Commit();
    return InLanguage(call, {"Danke!", "<p>Sie können jetzt in der App weitermachen.</p>"},
                      {"Thank you!", "<p>You can go on in the app now.</p>"});
}
