#pragma once
#include <string_view>

namespace backend {

/// Whether a form is refused before it is decoded, for the number of its fields or for the length of one. Decoded
/// fields take far more memory than two bytes each, and no path takes a text of this length.
inline bool IsFormTooLarge(std::string_view encodedForm) {
    constexpr std::size_t MAX_FIELDS = 1000, MAX_FIELD_SIZE = 768 << 10;  // each byte may be written as three
    std::size_t count = 0;
    for (std::size_t start = 0, end = 0; end != encodedForm.npos; start = end + 1) {
        end = encodedForm.find('&', start);
        if (++count > MAX_FIELDS || encodedForm.substr(start, end - start).size() > MAX_FIELD_SIZE) return true;
    }
    return false;
}

}  // namespace backend
