/*
 * Lists, creates, links, changes and deletes an account's children, and keeps their garden and
 * block texts. Bodies are checked against member lists by ReadBody, and SQLite itself builds the
 * JSON that goes out. Handlers for a single child get its id from ChildInPath, which asks `seen`
 * what the signed-in account may reach. Some refusals come after a statement has already run, so
 * the handlers rely on AnswerBackend to store a request's changes whole or not at all.
 */
#include "children.h"
#include "backend.h"
#include "digest.h"
#include <fmt/core.h>

// The app may change the first lines. The rest it sends empty, and it stays as it is here.
static const Members profile = {
    {"id", Kind::Whole, 40011},
    {"name", Kind::Text, 40001},
    {"icon", Kind::Whole, 40002},
    {"gender", Kind::Whole, 40003},
    {"gold", Kind::Whole, 40005},
    {"badgeList", Kind::Wholes, 40007},
    {"gameSettings", Kind::Text, 40008},
    {"tobixStoryData", Kind::JsonText},

    {"day", Kind::Whole, 40004},
    {"playedGamesCount", Kind::Whole, 40006},
    {"developer", Kind::Whole, 40009},
    {"product", Kind::Text},
    {"lastPlayedDate", Kind::Text},
    {"garden", Kind::Text},
    {"dynamicTrainingScore", Kind::Whole},
    {"dayStartDynamicTrainingScore", Kind::Whole},
    {"accumulatedTrainingScore", Kind::Whole},
    {"pin", Kind::Text},
    {"linkedFromAnotherUser", Kind::Flag},
    {"school", Kind::Record},
    {"managedBy", Kind::Text},
};
static const Members newChild = {
    {"name", Kind::Text, 40001}, {"icon", Kind::Whole, 40002}, {"gender", Kind::Whole, 40003}, {"product", Kind::Text}};
// What gameSettings holds as JSON: one text for each edition, and nothing else.
static const Members editions = {
    {"ravolin", Kind::Text}, {"sipuna", Kind::Text}, {"partner", Kind::Text}, {"brelt", Kind::Text}};

// Of all children that an account sees, or of the one with that id.
constexpr const char* records = R"(
    SELECT json_object('subusers', json_group_array(json(record))) FROM (
        SELECT json_object('id', child.id, 'name', name, 'icon', icon, 'gender', gender, 'day', day, 'gold', gold,
            'playedGamesCount', playedGamesCount, 'gameSettings', gameSettings, 'lastPlayedDate', lastPlayedDate,
            'developer', developer, 'badgeList', json(badgeList), 'garden', garden, 'product', product,
            'dynamicTrainingScore', dynamicTrainingScore, 'dayStartDynamicTrainingScore', dayStartDynamicTrainingScore,
            'accumulatedTrainingScore', accumulatedTrainingScore, 'pin', pin,
            'linkedFromAnotherUser', json(iif(linked, 'true', 'false')), 'school', json(child.school),
            'managedBy', CASE WHEN owner.settings ->> 'school' THEN 'School' WHEN owner.settings ->> 'therapist' THEN 'Therapist'
                ELSE 'User' END,
            'tobixStoryData', tobixStoryData) AS record
        FROM seen JOIN child ON child.id = seen.child JOIN account AS owner ON owner.id = child.account
        WHERE viewer = ?1 AND (?2 = 0 OR child.id = ?2) ORDER BY child.id))";

// With child 0 the query's last condition holds for every row, so all children that the account
// sees come back. The aggregate gives one row even for no children, {"subusers":[]}, so there is a
// text to dereference.
static std::string Records(Call& call, std::int64_t child = 0) {
    return *call.store.Text(records, call.account, child);
}

std::int64_t ChildInPath(Call& call, int refusal) {
    const std::string& text = call.places[0];
    // 18 digits fit into 64 bits whatever they are, so stoll can't overflow. Signs and blanks fail
    // the digit test.
    if (text.empty() || text.size() > 18 || !std::ranges::all_of(text, isdigit))
        throw Refusal(40011, "the path has no child id");
    std::int64_t child = std::stoll(text);
    // A child that doesn't exist and one that the account doesn't see get the same refusal.
    if (!call.store.Number("SELECT 1 FROM seen WHERE viewer = ? AND child = ?", call.account, child))
        throw Refusal(refusal, fmt::format("the account has no child {}", child));
    return child;
}

std::string LoadChildren(Call& call) {
    CheckProduct(call.Query("product"));
    return Records(call);
}

std::string LoadChild(Call& call) {
    CheckProduct(call.Query("product"));
    return Records(call, ChildInPath(call, 40012));
}

std::string CreateChild(Call& call) {
    auto body = ReadBody(call, newChild);
    CheckProduct(body.at("product").as_string());
    if (body.at("name").as_string().empty()) throw Refusal(40001, "the name is empty");
    auto most = call.store.Number("SELECT settings ->> 'maxSubuserCount' FROM account WHERE id = ?", call.account);
    // Counts the children that belong to the account itself; linked ones belong to another and
    // take no room. With a maximum of 5 and five children, 5 >= 5 refuses the sixth.
    if (call.store.Number("SELECT count(*) FROM child WHERE account = ?", call.account) >= most)
        throw Refusal(40010, "the account can't hold more children");
    call.store.Run("INSERT INTO child (account, name, icon, gender, product) VALUES (?, ?, ?, ?, ?)", call.account,
                   body.at("name").as_string(), body.at("icon").as_int64(), body.at("gender").as_int64(),
                   body.at("product").as_string());
    // Has to be read before anything else is inserted, or it would be the id of another row.
    std::int64_t child = call.store.LastId();
    // A school's children sign in by PIN, and their parents join them at home by a code.
    if (call.store.Number("SELECT settings ->> 'school' FROM account WHERE id = ?", call.account) == 1)
        call.store.Run("UPDATE child SET pin = ?, connectCode = ? WHERE id = ?", fmt::format("{:04}", 1000 + child),
                       NewKey(10), child);
    return Records(call, child);
}

std::string ConnectChild(Call& call) {
    auto body =
        ReadBody(call, {{"connectCode", Kind::Text, 41000}, {"product", Kind::Text}, {"oldSubuser", Kind::Text}});
    std::string_view code = body.at("connectCode").as_string();
    if (code.empty()) throw Refusal(41000, "the code is missing");
    auto child = call.store.Number("SELECT id FROM child WHERE connectCode = ?", code);
    if (!child) throw Refusal(41001, "no child has this code");
    // A code stays with its child after use, so the link table tells whether it is spent: no row
    // means free, the caller's own row a repeated request, somebody else's a refusal.
    auto parents = call.store.Number("SELECT account FROM link WHERE child = ?", *child);
    // Leaves before the step with oldSubuser, which would refuse the repeat because the first
    // request has deleted that child.
    if (parents == call.account) return Records(call, *child);  // asked again after a lost answer
    if (parents) throw Refusal(41002, "the code has been used");

    // The refusal 42000 below comes after this insert, which must then be dropped with the rest of
    // the request.
    call.store.Run("INSERT INTO link VALUES (?, ?)", call.account, *child);
    if (std::string_view old = body.at("oldSubuser").as_string(); !old.empty()) {
        // What the child achieved before goes on with it.
        if (!call.store.Number("SELECT 1 FROM child WHERE id = ? AND account = ?", old, call.account))
            throw Refusal(42000, "the child to replace isn't the account's own");
        call.store.Run("UPDATE summary SET child = ? WHERE child = ?", *child, old);
        call.store.Run("UPDATE playedDate SET child = ? WHERE child = ?", *child, old);
        // Adds up what both have: 30 and 12 give 42. It reads the old child's row, so it has to
        // run before the delete.
        call.store.Run("UPDATE child SET gold = gold + (SELECT gold FROM child WHERE id = ?) WHERE id = ?", old,
                       *child);
        call.store.Run("DELETE FROM child WHERE id = ?", old);
    }
    return Records(call, *child);
}

// ?1 is the whole request body, ?2 the child and ?3 the account that signed. Members of the body
// without a column here are checked but not stored. `->` keeps badgeList as JSON, while `->>`
// takes out the plain text or number. The developer value changes only for an account with that
// setting; otherwise iif writes the old one back.
constexpr const char* saveProfile = R"(
    UPDATE child SET name = ?1 ->> 'name', icon = ?1 ->> 'icon', gender = ?1 ->> 'gender', gold = ?1 ->> 'gold',
        badgeList = ?1 -> 'badgeList', gameSettings = ?1 ->> 'gameSettings', tobixStoryData = ?1 ->> 'tobixStoryData',
        developer = iif((SELECT settings ->> 'developer' FROM account WHERE id = ?3), ?1 ->> 'developer', developer)
    WHERE id = ?2)";

std::string SaveChild(Call& call) {
    auto body = ReadBody(call, profile);
    std::int64_t child = ChildInPath(call, 40012);
    // The statement below goes by the id in the path, so a body meant for another child must not
    // get that far.
    if (body.at("id").as_int64() != child) throw Refusal(40011, "the ids in path and body differ");
    if (body.at("name").as_string().empty()) throw Refusal(40001, "the name is empty");
    CheckProduct(body.at("product").as_string());
    // Settings may come back as they were handed out, even damaged ones.
    std::string_view settings = body.at("gameSettings").as_string();
    if (!settings.empty() && !call.store.Number("SELECT gameSettings = ? FROM child WHERE id = ?", settings, child)) {
        // CheckMembers works on records, so the bare text is wrapped in one to be checked as
        // JsonText. After that its own members are checked against the editions.
        CheckMembers({{"gameSettings", settings}}, {{"gameSettings", Kind::JsonText}}, "");
        CheckMembers(json::parse(settings).as_object(), editions, "gameSettings.");
    }
    call.store.Run(saveProfile, call.body, child, call.account);
    return "{}";
}

std::string DeleteChild(Call& call) {
    const std::string& child = call.places[0];
    // Deleting a linked child takes away the link and leaves the child with the account that owns
    // it.
    if (call.store.Number("SELECT 1 FROM link WHERE account = ? AND child = ?", call.account, child)) {
        call.store.Run("DELETE FROM link WHERE account = ? AND child = ?", call.account, child);
    } else if (call.store.Number("SELECT 1 FROM child WHERE id = ?", child)) {
        // Reached only while the child exists, so ChildInPath refuses here just those that the
        // account doesn't see. A child already gone falls through to the plain success, and a
        // repeated request does no harm.
        call.store.Run("DELETE FROM child WHERE id = ?", ChildInPath(call, 40012));
    }
    return "{}";  // also when it was gone already
}

// The garden and the blocks are texts that only the app understands.

std::string LoadGarden(Call& call) {
    // ChildInPath runs before the query, as its argument, and throws for an unknown child, so a
    // row is there to dereference. json_object turns the garden into a quoted JSON string,
    // whatever it contains.
    return *call.store.Text("SELECT json_object('payload', garden) FROM child WHERE id = ?", ChildInPath(call, 40012));
}

std::string SaveGarden(Call& call) {
    auto body = ReadBody(call, {{"gardenData", Kind::Text, 40013}});
    // The text is stored as it came. ChildInPath is an argument here too, so it refuses before the
    // update starts.
    call.store.Run("UPDATE child SET garden = ? WHERE id = ?", body.at("gardenData").as_string(),
                   ChildInPath(call, 40012));
    return "{}";
}

std::string LoadBlockbuilder(Call& call) {
    return *call.store.Text("SELECT json_object('payload', blockbuilder) FROM child WHERE id = ?",
                            ChildInPath(call, 40012));
}

std::string SaveBlockbuilder(Call& call) {
    // Unlike gardenData, this member has no error id of its own; `missing` stays 0.
    auto body = ReadBody(call, {{"blockbuilderData", Kind::Text}});
    call.store.Run("UPDATE child SET blockbuilder = ? WHERE id = ?", body.at("blockbuilderData").as_string(),
                   ChildInPath(call, 40012));
    return "{}";
}
