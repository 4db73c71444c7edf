#pragma once
#include <string>
#include <string_view>

/// Returns the start of an external text for logging, with the values of tokens, passwords, keys, signatures and device
/// ids replaced by "***". The text may be JSON, valid or not, or form fields.
std::string ExcerptWithoutSecrets(std::string_view text);
