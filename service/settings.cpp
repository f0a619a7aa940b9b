#include "settings.h"
#include "digest.h"
#include <boost/json.hpp>
#include <fcntl.h>
#include <fmt/core.h>
#include <fstream>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <sys/stat.h>
#include <unistd.h>

namespace json = boost::json;
using std::filesystem::path;

constexpr struct {
    const char* name;
    int length;
} keyLengths[] = {
    {"backendApiKey", 40},        {"backendScope", 19},         {"qrLoginKey", 16},           {"trackingApiKey", 40},
    {"helpdeskToken", 40},        {"onlineCheckWord", 12},      {"txsApplicationToken", 64},  {"txsApplicationSecret", 64},
    {"txrApplicationToken", 64},  {"txrApplicationSecret", 64},
};

Keys LoadKeys(Store& store) {
    Keys keys = {{"helpdeskEmail", "app@helpdesk.example"}};
    for (auto& [name, length] : keyLengths) {
        auto value = store.Text("SELECT value FROM keys WHERE name = ?", name);
        if (!value) store.Run("INSERT INTO keys VALUES (?, ?)", name, *(value = NewKey(length)));
        keys[name] = *value;
    }
    return keys;
}

std::string WriteSettings(const path& given, const path& folder, const Keys& keys, const Addresses& addresses) {
    Keys known = keys;
    known["backendHost"] = known["helpdeskHost"] = addresses.host;
    known["fileServerAddress"] = known["fileStorageAddress"] = "https://" + addresses.host + "/files/";
    known["trackingAddress"] = "https://" + addresses.host + "/tracking";
    known["trustedCertificate"] = addresses.certificate;
    known["webHost"] = addresses.pages;
    known["pdfServiceAddress"] = addresses.pages + "/pdf";
    known["helpAddress"] = addresses.pages + "/help/";
    known["emailArticleAddress"] = addresses.pages + "/help/#email";

    json::object settings = json::parse(ReadFile(given)).as_object();
    for (auto& [name, value] : known) {
        auto member = settings.find(name);
        if (member != settings.end() && member->value() == "") member->value() = value;
    }
    WriteFile(folder / given.filename(), json::serialize(settings) + "\n");
    json::object& version = settings.at("_version").as_object();
    return fmt::format("{}.{}.{}", version.at("major").as_int64(), version.at("minor").as_int64(),
                       version.at("patch").as_int64());
}

void MakeCertificate(const path& certificateFile, const path& keyFile) {
    if (exists(certificateFile)) return;
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    // Simulated runs don't reach the certificate: it is checked by the machine's clock.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -24 * 3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 20L * 365 * 24 * 3600);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("local service"), -1, -1, 0);
    X509_set_issuer_name(certificate, name);
    for (auto [kind, value] : {std::pair{NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1"},
                               std::pair{NID_basic_constraints, "critical,CA:TRUE"}}) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
        X509_add_ext(certificate, extension, -1);
        X509_EXTENSION_free(extension);
    }
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());

    auto write = [](const path& file, auto writePem) {
        BIO* memory = BIO_new(BIO_s_mem());
        writePem(memory);
        char* text = nullptr;
        long length = BIO_get_mem_data(memory, &text);
        WriteFile(file, {text, static_cast<std::size_t>(length)});
        BIO_free(memory);
    };
    write(keyFile, [&](BIO* out) { PEM_write_bio_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr); });
    write(certificateFile, [&](BIO* out) { PEM_write_bio_X509(out, certificate); });
    X509_free(certificate);
    EVP_PKEY_free(key);
}

std::string ReadFile(const path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error(fmt::format("{} can't be read", file.string()));
    return {std::istreambuf_iterator<char>(stream), {}};
}

void WriteFile(const path& file, std::string_view text) {
    path unfinished = file;
    unfinished += ".new";
    int handle = open(unfinished.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    bool written = handle >= 0 && write(handle, text.data(), text.size()) == static_cast<ssize_t>(text.size());
    if (handle >= 0) close(handle);
    if (!written) throw std::runtime_error(fmt::format("{} can't be written", file.string()));
    rename(unfinished, file);
}
