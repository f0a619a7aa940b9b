/*
 * Plays the app's part towards the service: signs requests, sends them over one lasting connection
 * and turns the answers into JSON or an error id. Error builds on Ask, which joins Sign and Send.
 * Either SignIn stores the token and secret that Sign uses from then on; while the token is empty,
 * requests go out unsigned. Control stands apart and speaks to the web host without a signature.
 */
#include "device.h"
#include <iomanip>
#include <openssl/hmac.h>
#include <openssl/sha.h>
#include <sstream>

namespace {

using Bytes = std::vector<unsigned char>;

std::string Digits(const unsigned char* bytes, std::size_t count) {
    std::ostringstream digits;
    // The width holds for one output only, so it is set for each byte; 10 becomes 0a. Without the
    // cast to int the byte would be written as a character.
    for (std::size_t i = 0; i < count; i++) digits << std::hex << std::setw(2) << std::setfill('0') << int(bytes[i]);
    return digits.str();
}

std::string BodyDigest(const std::string& text) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest);
    return Digits(digest, sizeof digest);
}

Bytes Keyed(const Bytes& key, const std::string& text) {
    // An HMAC with SHA-256 is 32 bytes long, and the library writes it straight into this buffer.
    Bytes digest(32);
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(),
         digest.data(), nullptr);
    return digest;
}

/// Letters, digits and -_.~*() stay.
std::string Escape(const std::string& text, const char* space, const char* form) {
    std::string escaped;
    // Goes through the text byte by byte, unsigned, so that letters beyond ASCII give values
    // isalnum accepts and codes of two digits.
    for (unsigned char character : text) {
        // Room for the percent sign, two digits and the closing zero.
        char code[4];
        std::snprintf(code, sizeof code, form, character);
        if (std::isalnum(character) || std::strchr("-_.~*()", character)) escaped += char(character);
        else escaped += character == ' ' ? space : code;
    }
    return escaped;
}

}  // namespace

Device::Device(const RunningService& service)
    : service(service), host(service.Setting("backendHost")), apiKey(service.Setting("backendApiKey")),
      scope(service.Setting("backendScope")), line("127.0.0.1", std::stoi(host.substr(host.find(':') + 1))) {
    signal(SIGPIPE, SIG_IGN);  // the service may be gone
    line.set_ca_cert_path(service.Setting("trustedCertificate").c_str());
    line.enable_server_certificate_verification(true);
    line.set_keep_alive(true);
    line.set_tcp_nodelay(true);
}

Device::Request Device::Sign(const std::string& method, const std::string& path, const std::string& body,
                             const Query& query) const {
    char date[20];
    // ahead is added to the machine's clock, so a test can let the device's time differ from the
    // real one.
    std::time_t now = std::time(nullptr) + ahead;
    std::tm parts{};
    std::strftime(date, sizeof date, "%Y%m%dT%H%M%SZ", gmtime_r(&now, &parts));
    // The query is written in two ways. The address has + for a space and small hex digits, the
    // signed text %20 and capital ones: "a é" becomes a+%c3%a9 in one and a%20%C3%A9 in the other.
    std::string address, canonical;
    for (auto& [name, value] : query) {
        address += (address.empty() ? "?" : "&") + Escape(name, "+", "%%%02x") + "=" + Escape(value, "+", "%%%02x");
        canonical +=
            (canonical.empty() ? "" : "&") + Escape(name, "%20", "%%%02X") + "=" + Escape(value, "%20", "%%%02X");
    }
    Request request{method, "/prod_v5" + path + address, body, {{"x-api-key", apiKey}, {"x-tx-date", date}}};
    if (token.empty()) return request;

    // The signed text holds the path without the /prod_v5 in front, and the three headers in the
    // same order as their list. An empty body is digested as {}, though it is sent empty.
    std::string text = method + "\n" + path + "\n" + canonical + "\nhost:" + host + "\nx-api-key:" + apiKey +
                       "\nx-tx-date:" + date + "\n\nhost;x-api-key;x-tx-date\n" +
                       BodyDigest(body.empty() ? "{}" : body) + "\n";
    // The first eight characters are the day: 20240131T094512Z gives 20240131.
    std::string day(date, 8);
    // The secret signs the day, and the result signs the scope. The key made this way changes
    // daily, and the secret itself isn't sent.
    Bytes signingKey = Keyed(Keyed({secret.begin(), secret.end()}, day), scope);
    Bytes signature = Keyed(signingKey, std::string(date) + "\n" + BodyDigest(text) + "\n");
    request.headers.emplace("x-tarnuk-auth", "Credential=" + token + "/" + day +
                                                 ", SignedHeaders=host;x-api-key;x-tx-date, Signature=" +
                                                 Digits(signature.data(), signature.size()));
    return request;
}

httplib::Result Device::Send(const Request& request) {
    // Whatever is neither POST nor DELETE goes out as GET.
    if (request.method == "POST")
        return line.Post(request.address, request.headers, request.body, "application/json;charset=utf-8");
    if (request.method == "DELETE") return line.Delete(request.address, request.headers);
    return line.Get(request.address, request.headers);
}

json::object Device::Ask(const std::string& method, const std::string& path, const json::value& body,
                         const Query& query) {
    // A null body becomes an empty text here; serialized, it would be the word null.
    auto answer = Send(Sign(method, path, body.is_null() ? "" : json::serialize(body), query));
    if (!answer) throw std::runtime_error(path + ": no answer");
    // The body goes into the message, so a test can check the reason of a refusal.
    if (answer->status != 200) throw std::runtime_error(path + ": " + answer->body);
    return json::parse(answer->body).as_object();
}

int Device::Error(const std::string& method, const std::string& path, const json::value& body, const Query& query) {
    json::object answer = Ask(method, path, body, query);
    json::array& ids = answer.at("errorId").as_array();
    // success must be true exactly when there are no ids. Anything else throws, so a test can't
    // mistake it for a plain error.
    if (answer.at("success").as_bool() != ids.empty())
        throw std::runtime_error("success and error ids contradict each other");
    return ids.empty() ? 0 : ids[0].to_number<int>();
}

void Device::SignIn() {
    // On a new device the token is still empty, so this request goes out unsigned. account and
    // children aren't filled in on this way.
    json::object pair = Ask("POST", "/login", {{"product", "Ravolin"}});
    token = pair.at("token").as_string();
    secret = pair.at("secret").as_string();
}

void Device::SignIn(const json::value& wanted) {
    // Creates the account as described in wanted and takes over its token, so no login is needed
    // and the ids of the children are known at once.
    json::value made = Control(service, "PUT", "/test/account", wanted);
    account = made.at("id").as_int64();
    token = made.at("deviceToken").at("token").as_string();
    secret = made.at("deviceToken").at("secret").as_string();
    children = json::value_to<std::vector<std::int64_t>>(made.at("children"));
}

json::value Control(const RunningService& service, const std::string& method, const std::string& path,
                    const json::value& body) {
    httplib::Client line(service.Setting("webHost"));
    // A method other than PUT is sent as GET, and the body is then left out.
    auto answer = method == "PUT" ? line.Put(path, json::serialize(body), "application/json") : line.Get(path);
    // Any status but 200 throws, which tests also use to show that an account is gone.
    if (!answer || answer->status != 200) throw std::runtime_error(path + ": " + (answer ? answer->body : "no answer"));
    return json::parse(answer->body);
}
