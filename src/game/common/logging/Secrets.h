#pragma once
#include <string>
#include <string_view>

/// The start of a text from outside, fit for a log: the values of tokens, passwords, keys, signatures and device ids
/// are "***". The text may be JSON, whole or broken, or the fields of a form.
std::string ExcerptWithoutSecrets(std::string_view text);
