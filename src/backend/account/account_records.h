#pragma once
#include "backend/transport/answers.h"
#include <boost/json/object.hpp>
#include <cstdint>

/// Owner and kind of an account.
struct AccountSettings {
    enum class UserAccountTypes { Default, SipunaEvaluation, QuendaStudie2020 };
    enum class GenderTypes { Female, Male };
    enum class JobTypes { Sonstige, Psychologe, Therapeut, Lehrer, Kinderarzt, Wissenschaftler };

    int maxSubuserCount = 0;  // children that it may have
    bool developer = false, therapist = false, school = false;
    std::string accountOwnerName, accountOwnerFirstName, company, telephone, title, address1, address2, address3;
    std::string accountType, gender, job;  // on the wire; the next three are what they name

    UserAccountTypes UserAccountType = UserAccountTypes::Default;  // is written back as it came
    GenderTypes Gender = GenderTypes::Male;
    JobTypes Job = JobTypes::Sonstige;

    void AfterReading();
    void BeforeWriting();
};
BOOST_DESCRIBE_ENUM(AccountSettings::UserAccountTypes, Default, SipunaEvaluation, QuendaStudie2020)
BOOST_DESCRIBE_ENUM(AccountSettings::GenderTypes, Female, Male)
BOOST_DESCRIBE_ENUM(AccountSettings::JobTypes, Sonstige, Psychologe, Therapeut, Lehrer, Kinderarzt, Wissenschaftler)
BOOST_DESCRIBE_STRUCT(AccountSettings, (),
                      (maxSubuserCount, developer, therapist, school, accountOwnerName, accountOwnerFirstName, company,
                       telephone, title, address1, address2, address3, accountType, gender, job))

/// Which mails the account gets, and where.
struct NotificationSettings {
    std::string email;
    std::vector<std::string> bccEmails;  // teachers get a copy
    bool news = true, training = true, screener = true, progressTest = true, inactivity = true;
    std::string emailLanguage;  // "DE" or "EN"
};
BOOST_DESCRIBE_STRUCT(NotificationSettings, (),
                      (email, bccEmails, news, training, screener, progressTest, inactivity, emailLanguage))

struct SchoolSettings {
    bool trainAtHome = false;
};
BOOST_DESCRIBE_STRUCT(SchoolSettings, (), (trainAtHome))

/// A save sends account and notification whole, so a load must have brought them. They stay as they came, since a
/// record would hide what the answer lacks of them.
struct UserLoadResponse : BaseResponse {
    std::uint64_t id = 0;
    std::optional<boost::json::object> account, notification;
    SchoolSettings school;
    bool acceptedTermsAndPrivacy = false;
    std::vector<std::string> customTerms;
};
BOOST_DESCRIBE_STRUCT(UserLoadResponse, (BaseResponse),
                      (id, account, notification, school, acceptedTermsAndPrivacy, customTerms))

struct UserSaveRequest {
    AccountSettings accountSettings;
    NotificationSettings notificationSettings;
    bool verifyEmail = false;
};
BOOST_DESCRIBE_STRUCT(UserSaveRequest, (), (accountSettings, notificationSettings, verifyEmail))
