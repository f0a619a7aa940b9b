/*
 * Wraps OpenSSL's digests, random bytes and password stretching in functions on strings. A hidden
 * password is one text, 16 characters of salt and then 64 hex digits; IsPassword cuts off the salt
 * and stretches the typed password with it again.
 */
#include "digest.h"
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

static std::string Digest(const EVP_MD* kind, std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr);
    return Hex({reinterpret_cast<char*>(digest), length});
}

std::string Hex(std::string_view bytes) {
    std::string hex;
    for (unsigned char byte : bytes) {
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

std::string Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }
std::string Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }

std::string KeyedDigest(std::string_view bytes, std::string_view key) {
    unsigned char digest[32];
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(bytes.data()),
         bytes.size(), digest, nullptr);
    return {reinterpret_cast<char*>(digest), sizeof digest};
}

std::string Base64(std::string_view bytes) {
    // Four characters for every three bytes begun, and one for the zero that EVP_EncodeBlock adds:
    // 4 bytes need 6 / 3 * 4 + 1 = 9. The resize then cuts off the zero and leaves 8.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                 reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(length);
    return text;
}

std::string NewKey(int length) {
    constexpr std::string_view characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::string key;
    while (static_cast<int>(key.size()) < length) {
        unsigned char byte = 0;
        if (RAND_bytes(&byte, 1) != 1) throw std::runtime_error("this machine gives no random numbers");
        // Bytes from 248 up are drawn again. 256 is no multiple of 62, so the remainder would
        // favour the first eight characters, A to H.
        if (byte < 4 * characters.size()) key += characters[byte % characters.size()];  // every character alike
    }
    return key;
}

static std::string Stretch(std::string_view password, std::string_view salt) {
    unsigned char stretched[32];
    // Rounds, digest and length are part of every kept password: change one and none of them
    // matches any more.
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()), 20000,
                      EVP_sha256(), sizeof stretched, stretched);
    return Hex({reinterpret_cast<char*>(stretched), sizeof stretched});
}

std::string HidePassword(std::string_view password) {
    std::string salt = NewKey(16);
    return salt + Stretch(password, salt);
}

bool IsPassword(std::string_view typed, std::string_view hidden) {
    // A text too short to hold a salt and more matches no password. The length is tested first
    // because substr(16) throws on fewer than 16 characters.
    return hidden.size() > 16 && Stretch(typed, hidden.substr(0, 16)) == hidden.substr(16);
}
