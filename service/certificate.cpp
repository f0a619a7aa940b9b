/*
 * Writes a self-signed P-256 certificate for this machine and its private key as two PEM files.
 * The certificate is filled in first and signed last, because the signature covers all its fields.
 */
#include "certificate.h"
#include "files.h"
#include <openssl/pem.h>
#include <openssl/x509v3.h>

using std::filesystem::path;

void MakeCertificate(const path& certificateFile, const path& keyFile) {
    if (exists(certificateFile)) return;
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // X.509 counts versions from zero: 2 means version 3, the one that allows the extensions
    // below.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    // Simulated runs don't reach the certificate: it is checked by the machine's clock.
    X509_gmtime_adj(X509_getm_notBefore(certificate), -24 * 3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 20L * 365 * 24 * 3600);
    X509_NAME* name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("local service"), -1,
                               -1, 0);
    X509_set_issuer_name(certificate, name);
    for (auto [kind, value] : {std::pair{NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1"},
                               std::pair{NID_basic_constraints, "critical,CA:TRUE"}}) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
        // This adds a copy at the end of the list, so the extension made here still has to be
        // freed.
        X509_add_ext(certificate, extension, -1);
        X509_EXTENSION_free(extension);
    }
    X509_set_pubkey(certificate, key);
    X509_sign(certificate, key, EVP_sha256());

    auto write = [](const path& file, auto writePem) {
        BIO* memory = BIO_new(BIO_s_mem());
        writePem(memory);
        char* text = nullptr;
        // The pointer leads into the buffer's own memory, so the file must be written before
        // BIO_free.
        long length = BIO_get_mem_data(memory, &text);
        WriteFile(file, {text, static_cast<std::size_t>(length)});
        BIO_free(memory);
    };
    // The key goes first: when writing breaks off before the certificate exists, the next start
    // makes both again.
    write(keyFile, [&](BIO* out) { PEM_write_bio_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr); });
    write(certificateFile, [&](BIO* out) { PEM_write_bio_X509(out, certificate); });
    X509_free(certificate);
    EVP_PKEY_free(key);
}
