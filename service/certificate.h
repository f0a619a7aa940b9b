#pragma once
#include <filesystem>

/// Makes the certificate and its key, unless they are there.
void MakeCertificate(const std::filesystem::path& certificate, const std::filesystem::path& key);
