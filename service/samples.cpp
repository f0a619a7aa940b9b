#include "samples.h"
#include "accounts.h"
#include "test_controls.h"

constexpr struct {
    const char* label;
    const char* email;  // none: that of the build settings
    const char* account;
} samples[] = {
    {"Parent", "parent@home.example", R"({"children": [
        {"name": "Mia", "icon": 2, "gender": 1, "gold": 640,
         "past": {"assessments": [29, 15, 1], "days": [28, 27, 25, 22, 21, 19, 17, 14, 13, 11, 8, 7, 5, 3, 2],
                  "coinHunts": [27, 22, 17, 13, 7, 2]}},
        {"name": "Ben", "icon": 5, "gold": 210, "product": "Sipuna", "gameSettings": {"sipuna": {"dynamicTrainingScore": 1500}},
         "past": {"days": [9, 7, 6, 4, 1]}},
        {"name": "Noah", "icon": 7}]})"},
    {"School", "teacher@school.example", R"({"settings": {"school": true, "maxSubuserCount": 30}, "children": [
        {"name": "Ali", "icon": 3, "pin": "1111"},
        {"name": "Lena", "icon": 4, "gender": 1, "gold": 85, "pin": "2222", "past": {"days": [7, 5]}},
        {"name": "Sofia", "icon": 6, "gender": 1, "pin": "3333"}]})"},
    {"Therapist", "therapist@practice.example",
     R"({"settings": {"therapist": true, "maxSubuserCount": 30}, "children": [{"name": "Tom", "icon": 8}]})"},
    {"Developer", "developer@staff.example",
     R"({"settings": {"developer": true}, "children": [{"name": "Dev", "developer": 1}]})"},
    {"Review", nullptr, R"({"children": [{"name": "Kim"}]})"},
};

QuickLogins MakeSamples(Service& service, const std::string& storeReviewEmail) {
    Call call{service, "PUT", "/test/account"};
    Store::Transaction transaction(call.store);
    QuickLogins logins;
    for (auto& sample : samples) {
        std::string email = sample.email ? sample.email : storeReviewEmail;
        if (email.empty()) continue;
        if (!AccountWithEmail(call, email)) {
            json::object wish = json::parse(sample.account).as_object();
            wish.insert({{"email", email}, {"password", samplePassword}, {"accepted", true}});
            MakeAccountAsWished(call, wish);
        }
        constexpr const char* access = "SELECT token FROM access WHERE service = 'qr' AND account = ?";
        if (auto token = call.store.Text(access, AccountWithEmail(call, email)))
            logins.push_back({sample.label, *token});
    }
    transaction.Commit();
    return logins;
}
