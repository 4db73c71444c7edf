#pragma once
#include <string>
#include <string_view>

namespace engine {

/// Escapes all but letters, digits and "-._~", so that the text can stand anywhere in an address or a form.
std::string PercentEncode(std::string_view text);
/// Undoes the escapes and reads "+" as a blank. A broken escape stays as it is.
std::string PercentDecode(std::string_view text);

}  // namespace engine
