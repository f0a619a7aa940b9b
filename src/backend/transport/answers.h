#pragma once
#include <algorithm>
#include <boost/describe.hpp>
#include <string>
#include <vector>

/// Why the backend refused something. Those with a comment are acted upon; all others are only shown or logged.
struct ErrorTarnuk {
    enum Id {
        undefined = -1,  // made by the client: no answer, or none that can be read
        missingSignature = 1,
        signatureMismatch = 2,
        userNotFound = 3,
        serverError = 4,  // may pass
        loginIdentifierNotFound = 10000,
        loginWrongPassword = 10001,
        loginTokenNotFound = 10002,  // comes with success: the answer holds a new login
        loginMissingBody = 10003,
        loginMissingProduct = 10004,
        loginMissingQuery = 10005,
        loginEmailStatusExpired = 10006,  // ends the pending login by e-mail
        loginServiceNotFound = 11000,
        loginFacebookError = 12000,
        loginFacebookIdentifierAlreadyInUse = 12001,
        loginFacebookNoUserToConnect = 12002,
        loginEmailNotConfirmed = 13000,
        userDuplicateEmail = 30002,  // the answer holds the address that stays
        subuserNameMissing = 40001,
        subuserIconMissing = 40002,
        subuserGenderMissing = 40003,
        subuserDayMissing = 40004,
        subuserGoldMissing = 40005,
        subuserPlayedGamesCountMissing = 40006,
        subuserBadgeListMissing = 40007,
        subuserGameSettingsMissing = 40008,
        subuserDeveloperMissing = 40009,
        subuserNotCreated = 40010,
        subuserNoId = 40011,
        subuserNotUpdated = 40012,
        subuserGardenDataMissing = 40013,
        subuserConnectMissin = 41000,
        subuserConnectNotFound = 41001,
        subuserConnectAlreadyUsed = 41002,
        subuserConnectMergeNotOwner = 42000,
        subuserConnectNotConnected = 42001,
        dataNotFound = 50001,
        evaluationEvaluatorNotFound = 60001,
        evaluationUnsuccessful = 60002,
        evaluationNotPossible = 60003,
        verificationExpired = 70001,  // ends the pending verification of an address
    };
};

/// What every answer of the backend says. A success may carry error ids as well.
struct BaseResponse {
    bool success = false;
    std::vector<std::string> error;
    std::vector<int> errorId;
    std::vector<std::string> errorData;

    bool HasError(int id) const { return std::ranges::count(errorId, id) > 0; }
    /// Without an id, or with that of a fault of its own, the backend may take the same later; and without an answer.
    bool IsRefusal() const {
        bool mayPass = errorId.empty() || HasError(ErrorTarnuk::serverError) || HasError(ErrorTarnuk::undefined);
        return !success && !mayPass;
    }
};
BOOST_DESCRIBE_STRUCT(BaseResponse, (), (success, error, errorId, errorData))

template <class T> struct PayloadResponse : BaseResponse {
    T payload{};
    BOOST_DESCRIBE_CLASS(PayloadResponse, (BaseResponse), (payload), (), ())
};

template <class T, class T2> struct DoublePayloadResponse : BaseResponse {
    T payload{};
    T2 payload2{};
    BOOST_DESCRIBE_CLASS(DoublePayloadResponse, (BaseResponse), (payload, payload2), (), ())
};

/// A login for this device. The secret is empty when the device's own one stays good.
struct LoginResponse : BaseResponse {
    std::string token, secret;
};
BOOST_DESCRIBE_STRUCT(LoginResponse, (BaseResponse), (token, secret))

struct LoginTypeResponse : BaseResponse {
    enum class AccountType { User, School, Therapist };

    std::string loginType;
    AccountType LoginType() const;  // `User` when the text names none
};
BOOST_DESCRIBE_ENUM(LoginTypeResponse::AccountType, User, School, Therapist)
BOOST_DESCRIBE_STRUCT(LoginTypeResponse, (BaseResponse), (loginType))
