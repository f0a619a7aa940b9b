/*
 * Describes each backend call as a constant that holds its HTTP method, path and flags, and whose
 * template arguments fix the record it takes and the answer it expects. Calling such a constant
 * writes the record as JSON, turns the place values into text and hands both to MakeRequest. What
 * comes back is a RequestFor, which carries the type of the answer along, so that the code that
 * sends it knows what to read. Nothing is sent here.
 */
#pragma once
#include "backend/transport/answers.h"
#include "backend/transport/constants.h"
#include "backend/transport/request.h"
#include "engine/data/json.h"

/// The product that this app signs in for, as requests name it: "Ravolin".
std::string RunningProduct();

/// What requests say: the JSON body of a POST, the query of a GET.
namespace Requests {

// Stands for "no record": the call operator then leaves the text empty, so a GET gets no query
// from it.
struct Nothing {};
// Passes through unchanged: its text is copied instead of going through ToJson, so it needs no
// description below and has to be valid JSON when it is handed over.
struct JsonText {  // a body that is written already
    std::string text;
};

// The default runs whenever a record is built without naming a product, so TarnukAPI is asked at
// that moment and not at program start.
struct Product {
    std::string product = RunningProduct();
};
struct Password {
    std::string product = RunningProduct();
    std::string token, password;  // the account's identifier comes as its token
    bool checkOnly = false;
};
struct Email {
    std::string product = RunningProduct();
    std::string email;
};
struct AccessToken {
    std::string product = RunningProduct();
    std::string token;
};
struct CheckedAccessToken {
    std::string product = RunningProduct();
    std::string token, token2;
};
struct EmailChange {
    std::string product = RunningProduct();
    std::string fromEmail, toEmail;
};
struct PendingRequest {
    std::string request;
};

struct AcceptTerms {
    std::string device;
};
struct AcceptCustomTerm {
    std::string device, termIdentifier;
};

struct NewSubuser {
    std::string product = RunningProduct();
    std::string name;
    int icon = 0, gender = 0;
};
struct ConnectSubuser {
    std::string product = RunningProduct();
    std::string connectCode;
    std::string oldSubuser;  // id of the child that the connected one replaces
};
struct Garden {
    std::string gardenData;
};
struct Blockbuilder {
    std::string blockbuilderData;
};

/// The lowest and highest id that the device holds already; only what lies outside is answered.
struct IdRange {
    // Has to be written out, since the constructor below would otherwise suppress it. It leaves
    // both ends empty, which sets no limit.
    IdRange() = default;
    IdRange(std::uint64_t first, std::uint64_t last) {
        // Zero stands for "no id", and the ends are set together or not at all: (5, 9) gives 5 and
        // 9, while (0, 9) leaves both empty.
        if (first && last) firstId = first, lastId = last;
    }
    std::optional<std::uint64_t> firstId, lastId;
};
/// The same for several children: numbers joined by ",", one for each child.
struct IdRanges {
    // The three lists run in step: "7,8" with "10,20" and "15,30" says that child 7 is held from
    // 10 to 15 and child 8 from 20 to 30.
    std::string subuserIds, firstIds, lastIds;
};

// These lists make the members known by name to code that walks over a record. A new member has to
// be added to its list as well, or such code doesn't see it.
BOOST_DESCRIBE_STRUCT(Product, (), (product))
BOOST_DESCRIBE_STRUCT(Password, (), (product, token, password, checkOnly))
BOOST_DESCRIBE_STRUCT(Email, (), (product, email))
BOOST_DESCRIBE_STRUCT(AccessToken, (), (product, token))
BOOST_DESCRIBE_STRUCT(CheckedAccessToken, (), (product, token, token2))
BOOST_DESCRIBE_STRUCT(EmailChange, (), (product, fromEmail, toEmail))
BOOST_DESCRIBE_STRUCT(PendingRequest, (), (request))
BOOST_DESCRIBE_STRUCT(AcceptTerms, (), (device))
BOOST_DESCRIBE_STRUCT(AcceptCustomTerm, (), (device, termIdentifier))
BOOST_DESCRIBE_STRUCT(NewSubuser, (), (product, name, icon, gender))
BOOST_DESCRIBE_STRUCT(ConnectSubuser, (), (product, connectCode, oldSubuser))
BOOST_DESCRIBE_STRUCT(Garden, (), (gardenData))
BOOST_DESCRIBE_STRUCT(Blockbuilder, (), (blockbuilderData))
BOOST_DESCRIBE_STRUCT(IdRange, (), (firstId, lastId))
BOOST_DESCRIBE_STRUCT(IdRanges, (), (subuserIds, firstIds, lastIds))

}  // namespace Requests

/// One thing that the backend can be asked for. Called, it gives the request, with the values for the places in its
/// path behind the record:
///
///     RequestTarnuk::SubuserSaveGardenRequest({.gardenData = text}, child.id)
template <class Answer, class Record = Requests::Nothing> struct Endpoint {
    APIRequest::HttpMethod method;
    std::string_view path;
    // Flags from RequestTarnuk::Ways, joined by "|". It is an int because joining values of that
    // enum gives one.
    int ways;

    // Defined at the end, behind MakeRequest and PlaceText, which it uses.
    template <class... Places> RequestFor<Answer> operator()(const Record& record, const Places&... places) const;
    // Lets calls such as `UserLoad()` or `SubuserDeleteRequest(child.id)` leave out the empty
    // record. For endpoints with a real record this overload drops out, and the record must come
    // first.
    template <class... Places>
        requires std::is_same_v<Record, Requests::Nothing>
    RequestFor<Answer> operator()(const Places&... places) const {
        // The record in front makes the overload above the better match. This one could take it as
        // a place too, but is less specialised, so the call doesn't come back here.
        return (*this)(Record(), places...);
    }
};

// Declarations are enough to name these types as template arguments. Whoever calls an endpoint
// needs the full record, because its members are written out there.
struct UserLoadResponse;
struct UserSaveRequest;
struct SubuserLoadAllResponse;
struct PlayedDate;
struct TobixMathSummaryData;
struct TobixDeuSummaryData;
struct TobixMathEvaluationRequest;
struct TobixDeuEvaluationRequest;

/// Everything that the backend can be asked for.
namespace RequestTarnuk {

using namespace TarnukConstants;
using enum APIRequest::HttpMethod;
// Each flag has a bit of its own, so that they can be joined and tested one by one: Signed |
// TakesLonger is 5, in which MakeRequest finds 1 and 4 but not 2 or 8. A further flag needs the
// next free power of two.
enum Ways { Open = 0, Signed = 1, NamesDevice = 2, TakesLonger = 4, KeepsError = 8 };  // "signed" if there is a login

template <class T> using Payload = PayloadResponse<T>;

constexpr Endpoint<LoginResponse, Requests::Product> LoginRequest{POST, loginUrl, Signed | NamesDevice};
constexpr Endpoint<LoginResponse, Requests::Password> LoginPasswordRequest{POST, loginPasswordUrl,
                                                                           Signed | NamesDevice};
constexpr Endpoint<Payload<std::string>, Requests::Email> LoginEmailRequest{POST, loginEmailUrl, Signed | NamesDevice};
// Shares its address with the request above, and only the method tells them apart. Being a GET, it
// sends its record as "?request=...".
constexpr Endpoint<LoginResponse, Requests::PendingRequest> LoginEmailStatusRequest{GET, loginEmailUrl, Open};
constexpr Endpoint<LoginTypeResponse, Requests::Email> LoginAccountTypeRequest{GET, loginEmailTypeUrl, NamesDevice};
constexpr Endpoint<LoginResponse, Requests::CheckedAccessToken> LoginQRRequest{GET, loginServiceUrl, Signed};
constexpr Endpoint<LoginResponse, Requests::AccessToken> LoginFacebookRequest{GET, loginServiceUrl, Signed};
// Has the path and record of LoginFacebookRequest, but as a POST it puts the record into the body,
// and it is answered without login data of its own type, by a plain BaseResponse.
constexpr Endpoint<BaseResponse, Requests::AccessToken> SetLoginFacebookRequest{POST, loginServiceUrl, Signed};
constexpr Endpoint<Payload<std::string>, Requests::EmailChange> VerifyEmailRequest{POST, verificationUrl,
                                                                                   Signed | NamesDevice};
constexpr Endpoint<BaseResponse, Requests::PendingRequest> VerifyEmailStatusRequest{GET, verificationUrl, Open};

constexpr Endpoint<UserLoadResponse> UserLoad{GET, userUrl, Signed};
constexpr Endpoint<DoublePayloadResponse<std::string, std::string>, UserSaveRequest> UserSave{POST, userUrl,
                                                                                              Signed | TakesLonger};
constexpr Endpoint<BaseResponse> UserDelete{DELETE, userUrl, Signed | TakesLonger};
constexpr Endpoint<BaseResponse, Requests::AcceptTerms> UserAcceptTermsAndPrivacy{POST, userAcceptTermsAndPrivacy,
                                                                                  Signed};
constexpr Endpoint<BaseResponse, Requests::AcceptCustomTerm> UserAcceptCustomTerm{POST, userAcceptCustomTerm, Signed};

constexpr Endpoint<SubuserLoadAllResponse, Requests::NewSubuser> SubuserCreateRequest{POST, subuserCreateUrl, Signed};
constexpr Endpoint<SubuserLoadAllResponse, Requests::ConnectSubuser> SubuserConnectRequest{POST, subuserConnectUrl,
                                                                                           Signed};
constexpr Endpoint<SubuserLoadAllResponse, Requests::Product> SubusersLoadAllRequest{GET, subuserUrl, Signed};
// One child comes in the same type of answer as all of them, so the same code can read both.
constexpr Endpoint<SubuserLoadAllResponse, Requests::Product> SubuserLoadRequest{GET, subuserSingleUrl, Signed};
// Takes text that is JSON already: called with such a text and the id 7, it posts that text as it
// is to "/subuser/7".
constexpr Endpoint<BaseResponse, Requests::JsonText> SubuserSaveRequest{POST, subuserSingleUrl, Signed | TakesLonger};
constexpr Endpoint<BaseResponse> SubuserDeleteRequest{DELETE, subuserSingleUrl, Signed};
constexpr Endpoint<Payload<std::string>> SubuserLoadGardenRequest{GET, subuserGardenUrl, Signed};
constexpr Endpoint<BaseResponse, Requests::Garden> SubuserSaveGardenRequest{POST, subuserGardenUrl, Signed};
// Unlike the garden's, this payload is optional, so the caller has to handle an answer without
// one.
constexpr Endpoint<Payload<std::optional<std::string>>> SubuserLoadBlockbuilderRequest{GET, subuserBlockbuilderUrl,
                                                                                       Signed};
constexpr Endpoint<BaseResponse, Requests::Blockbuilder> SubuserSaveBlockbuilderRequest{POST, subuserBlockbuilderUrl,
                                                                                        Signed};

// Of one child by its id, or with "all" of all children at once. The second place is the summary's kind, or "dates".
template <class T>
constexpr Endpoint<Payload<std::optional<std::vector<T>>>, Requests::IdRange> DataLoadRequest{GET, dataUrl, Signed};
// Takes ranges for several children, so it belongs with "all" in the first place, as in
// "/data/all/dates".
template <class T>
constexpr Endpoint<Payload<std::vector<T>>, Requests::IdRanges> DataLoadAllRequest{GET, dataUrl, Signed};
constexpr Endpoint<DoublePayloadResponse<std::uint64_t, std::optional<PlayedDate>>, Requests::JsonText> DataSaveRequest{
    POST, dataUrl, Signed};

// The endpoint bears the name of its record and hides it inside this namespace, so the leading
// "::" is what names the type.
constexpr Endpoint<Payload<std::optional<TobixMathSummaryData>>, ::TobixMathEvaluationRequest>
    TobixMathEvaluationRequest{POST, evalUrl, KeepsError};
constexpr Endpoint<Payload<std::optional<TobixDeuSummaryData>>, ::TobixDeuEvaluationRequest> TobixDeuEvaluationRequest{
    POST, evalUrl, KeepsError};

}  // namespace RequestTarnuk

// ---- how a record becomes a request

APIRequest MakeRequest(APIRequest::HttpMethod method, std::string_view path, int ways, std::string record,
                       std::initializer_list<std::string> places);

// Text goes into the path as it stands, so it must already be fit for one.
inline std::string PlaceText(std::string_view text) { return std::string(text); }
// Ids are written in decimal, so 7 fills its place as "7".
inline std::string PlaceText(std::uint64_t id) { return std::to_string(id); }

// The record's type decides at compile time how the text arises, and the method decides in
// MakeRequest where it goes. SubuserSaveGardenRequest with some gardenData and the id 7 gives a
// body with that one member and the path "/subuser/7/garden".
template <class Answer, class Record> template <class... Places>
RequestFor<Answer> Endpoint<Answer, Record>::operator()(const Record& record, const Places&... places) const {
    std::string text;
    if constexpr (std::is_same_v<Record, Requests::JsonText>) text = record.text;
    else if constexpr (!std::is_same_v<Record, Requests::Nothing>) text = ToJson(record);
    // The braces fill the APIRequest inside RequestFor, which adds no members of its own. The
    // texts of the places live until MakeRequest has returned, which is as long as it needs them.
    return {MakeRequest(method, path, ways, std::move(text), {PlaceText(places)...})};
}
