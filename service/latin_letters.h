#pragma once
#include <string>
#include <string_view>

/// The text in the letters of a PDF's own fonts, a byte each (Windows-1252): "Zoë" as it is, "Ayşe" as "Ayse", "Ганна"
/// as "Hanna". What has no such spelling is left out.
std::string InLatinLetters(std::string_view text);
