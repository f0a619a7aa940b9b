/*
 * Walks through the message boxes for an account: signing in, mail settings, deletion and support
 * tickets. AccountTest opens a box, names the page that can be used at the moment, and types into
 * its fields. A test service stands behind the app; through Ask the cases create accounts, open
 * mails, order failures and read what was stored. Most cases follow one box from page to page,
 * while some start the app again to see what lasted.
 */
#include "app/message_boxes/message_box.h"
#include "app/sound/voice.h"
#include "backend/account/user.h"
#include "engine/drawing/text.h"
#include "menu_test.h"

namespace {

struct AccountTest : MenuTest {
    using MenuTest::MenuTest;

    // The box shown last is kept in the field, which Page reads. The half second lets it open, and
    // counts towards any time measured from its opening.
    void Show(VelmorMsgBox::TobixMessageboxes which) {
        VelmorMsgBox::Show(which);
        box = VelmorMessagebox::lastSpawnedMessageboxGameobject;
        Run(0.5f);
    }
    std::string Page() const {
        // The page is the first panel that takes input. While a box is busy changing, there may be
        // none; an empty reference means that the box is gone.
        if (!box) return "closed";
        for (auto* page : box->Panels())
            if (page->Group().interactable) return page->object().name;
        return "none";
    }
    void Type(const std::string& field, const std::string& words) { Find<InputField>(field).Words(words); }
    void Misbehave(const std::string& path) {
        // The next request that fits the path is answered with 500, and just that one, so a second
        // try gets through.
        Ask("PUT", "/test/behaviour", {{"path", path}, {"answer", 500}, {"times", 1}});
    }
    boost::json::value Mails() { return Ask("GET", "/test/account/1").at("notification"); }

    Ref<VelmorMessageboxCanvas> box;
};

// The ticket case searches the mail for this child's pin, so the two must stay the same.
constexpr auto family =
    R"({"email": "home@example.org", "accepted": true, "children": [{"name": "Mia", "pin": "7391"}]})";

}  // namespace

TEST_CASE("schools and the store's review sign in with a password, which is asked for anew after a wrong one") {
    for (std::string other :
         {R"("email": "a@school.example", "settings": {"school": true})", R"("email": "review@store.example")"}) {
        CAPTURE(other);
        AccountTest app(family);
        // Pastes the fragment and the password into one object, which serves both to create the
        // account and to fill in the form.
        auto wish = boost::json::parse("{" + other + R"(, "password": "right one"})");
        auto made = app.Ask("PUT", "/test/account", wish);
        app.Show(VelmorMsgBox::Migration);
        CHECK_FALSE(app.Find<Button>("ask").Works());
        app.Type("account's address", wish.at("email").as_string().c_str());
        // The wrong password comes first. After it the way starts again at "ask", which must lead
        // to the password page once more.
        for (std::string password : {"wrong one", "right one"}) {
            app.Click("ask");
            REQUIRE(app.Page() == "your password");
            app.Type("password", password);
            app.Click("enter");
            if (app.Page() == "failed") app.Click("once more");
        }
        CHECK(app.Page() == "signed in");
        CHECK(app.client().User->id == made.at("id"));
        CHECK_FALSE(TarnukAPI::HasUnfinishedEmailMigration());
        // Both passwords end in " one", so a single search finds either of them in the log.
        CHECK(app.log.find(" one") == app.log.npos);
    }
}

TEST_CASE("a mail that is opened after the box was closed signs in at the next start, and not before") {
    AccountTest app(family);
    auto other = app.Ask("PUT", "/test/account", {{"email", "other@example.org"}});
    app.Show(VelmorMsgBox::Migration);
    app.Type("account's address", "other@example.org");
    app.Click("ask");
    // The box is closed before the mail is opened in the next step; that order is what this case
    // is about.
    app.Click("open it later");
    app.Ask("PUT", "/test/mail", boost::json::object());
    // Five seconds in which the app could notice the opened mail, but must stay with its own
    // account.
    app.Run(5);
    CHECK(app.client().User->id == app.account.at("id"));
    app.OpenAgain();
    CHECK(app.client().User->id == other.at("id"));
}

TEST_CASE("mail settings can be saved only with whole addresses") {
    struct {
        std::string own, copies;
        bool canSave;
    } cases[] = {
        {"a@example.org", "", true},
        {"a@example.org", "b@example.org;c@example.org", true},
        {"a@example.org", "b@example.org;", false},
        {"a@", "b@example.org", false},
    };
    AccountTest app(family);
    app.Show(VelmorMsgBox::EmailNotificationSettings);
    // The same form takes the cases in turn, so the button has to be able to lock again after it
    // worked.
    for (auto& each : cases) {
        CAPTURE(each.own + " " + each.copies);
        app.Type("own address", each.own);
        app.Type("copies", each.copies);
        app.Frame(2);
        CHECK(app.Find<Button>("save").Works() == each.canSave);
    }
    CHECK(app.Find<InputField>("copies").Words() == "");
}

TEST_CASE("who uses the app in another language chooses between those of the mails") {
    std::pair<std::string, std::string> cases[] = {{"english", "EN"}, {"german", "DE"}};
    AccountTest app(family);
    // The app's language is neither of the two on offer, so it can't decide the language of the
    // mails.
    LocalizationManager::SetLanguage("FI");
    for (auto& [chosen, stored] : cases) {
        CAPTURE(chosen);
        app.Show(VelmorMsgBox::EmailNotificationSettings);
        app.Find("languages").Child(chosen)->Need<Toggle>().Set(true);
        app.Click("save");
        CHECK(app.Page() == "saved");
        CHECK(app.Mails().at("emailLanguage").as_string() == stored);
        // Closes the box at once, so that the next round starts with a new one.
        app.box->OnEndMessageBoxInstant();
    }
}

TEST_CASE("a topic that sends no mails is paler") {
    AccountTest app(family);
    app.Show(VelmorMsgBox::EmailNotificationSettings);
    // Off comes first, so the second round also shows that the label gets its full colour back.
    for (bool on : {false, true}) {
        app.Find<Toggle>("news").Set(on);
        app.Frame(2);
        CHECK((app.Find("news").Child("label")->Need<Text>().Alpha() == 1) == on);
    }
}

TEST_CASE("copies of mails are saved only with a consent that has arrived, and it is asked for every time") {
    AccountTest app(family);
    // Makes an account that already owns this address, so that taking it over fails further down.
    app.Ask("PUT", "/test/account", {{"email", "taken@example.org"}});
    auto before = app.Mails();
    app.Show(VelmorMsgBox::EmailNotificationSettings);
    app.Type("copies", " b@example.org; c@example.org");
    app.Find<Toggle>("news").Set(false);
    // Each attempt must pass the consent page again, even after an earlier "agree". The helper
    // returns only when the request has been answered.
    auto save = [&](const char* answer) {
        app.Click("save");
        REQUIRE(app.Page() == "consent");
        app.Click(answer);
        app.Until([&] { return app.Page() != "busy"; });
    };

    // The first attempt fails through the server, the second through the address that is taken.
    // After both, the stored settings must be as before, while the form keeps the copies and the
    // topic for the attempt that follows.
    app.Misbehave("/prod_v5/user/*");
    save("agree");
    CHECK(app.Page() == "failed");
    app.Click("to the form");
    app.Type("own address", "taken@example.org");
    save("agree");
    CHECK(app.Page() == "failed");
    CHECK(app.Find<InputField>("own address").Words() == "home@example.org");
    CHECK(app.Mails() == before);
    app.Click("to the form");

    // doctest runs the whole case anew for each of the two, so both start after the same two
    // failures.
    SUBCASE("declined") {
        save("decline");
        CHECK(app.Page() == "closed");
        CHECK(app.Mails() == before);
    }
    SUBCASE("agreed") {
        save("agree");
        CHECK(app.Page() == "saved");
        // The spaces typed around the first and second copy are gone, and the topic that was
        // switched off is stored as false.
        CHECK(app.Mails() ==
              boost::json::parse(R"({"email": "home@example.org", "bccEmails": ["b@example.org", "c@example.org"],
            "news": false, "training": true, "screener": true, "progressTest": true, "inactivity": false, "emailLanguage": "EN"})"));
    }
}

TEST_CASE("an account is deleted only after ten seconds; then nothing is sent for it, and the next start greets") {
    AccountTest app(family);
    app.Show(VelmorMsgBox::DeleteAccount);
    // Show has already run 0.5 s, so this is 9.7 s after opening: still locked, though the label
    // has rounded down to 0. Another 0.6 s passes the ten seconds.
    app.Run(9.2f);
    CHECK_FALSE(app.Find<Button>("delete it").Works());
    CHECK(app.Find("delete it").GetBelow<Text>()->Words() == "Delete (0s)");
    app.Run(0.6f);
    // A mark that shows when the preferences are cleared: not by a failed deletion, but by the one
    // that succeeds.
    Preferences().Set("kept", 1);
    app.Misbehave("/prod_v5/user*");
    app.Click("delete it");
    CHECK(app.Page() == "failed");
    CHECK(Preferences().Has("kept"));
    // The server deletes the account but sends no answer. The app can't know this, so the next
    // attempt must succeed although the account is already gone.
    app.Ask("PUT", "/test/behaviour", {{"method", "DELETE"}, {"answer", "none"}, {"stored", true}, {"times", 1}});
    app.Click("to the warning");
    app.Click("delete it");
    CHECK(app.Page() == "failed");  // only the answer was lost

    app.Click("to the warning");
    app.Click("delete it");
    CHECK(app.Page() == "deleted");
    CHECK_FALSE(Preferences().Has("kept"));
    // Reading takes the earlier requests out of the record, so that the loop below sees only those
    // of the next 12 seconds.
    app.Requests("");
    app.Run(12);
    for (auto& request : app.Requests("")) CHECK(request.at("path").as_string().starts_with("/files/"));
    CHECK(app.log.find("WATCHDOG") == app.log.npos);
    app.OpenAgain();
    CHECK(Scenes::ActiveName() == "ParentalInfoScene");
    CHECK(app.client().User->id != app.account.at("id"));
}

TEST_CASE("a ticket can be tried again until one has arrived; it holds no markup and no secret") {
    AccountTest app(family);
    app.Show(VelmorMsgBox::Systeminfo);
    app.Misbehave("/api/*");
    app.Click("send");
    CHECK(app.Find<Button>("send").Works());
    // Clears the record of the failed attempt, so that exactly one ticket is expected below.
    app.Requests("");
    app.Click("send");
    CHECK_FALSE(app.Find<Button>("send").Works());

    auto sent = app.Requests("/tickets.json");
    REQUIRE(sent.size() == 1);
    CHECK(sent[0].at("status") == 201);
    auto ticket = boost::json::parse(sent[0].at("body").as_string()).at("ticket");
    CHECK(ticket.at("subject") == "Systeminfo  1  home@example.org");
    std::string body = ticket.at("comment").at("body").as_string().c_str();
    // The part before the debug log is what gets checked for markup; the log behind it may contain
    // some.
    std::string shown = body.substr(0, body.find("\n\nDebugLog:\n\n"));
    CHECK(shown.ends_with("Mia->0     "));
    CHECK(shown.find('<') == shown.npos);
    // The failure of the first attempt must be in the ticket that got through.
    CHECK(body.find("ZENDESK ERROR Response Code: 500") != body.npos);
    // The secrets are searched for in the whole body, the debug log included.
    for (auto& secret : {app.service.Setting("helpdeskToken"), app.client().DeviceToken()->secret, std::string("7391")})
        CHECK(body.find(secret) == body.npos);
}
