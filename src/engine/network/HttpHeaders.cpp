/*
 * Replaces and looks up headers by a linear search that ignores letter case.
 */
#include "engine/network/HttpHeaders.h"

#include "engine/text/Strings.h"

namespace engine {

void HttpHeaders::Set(std::string name, std::string value) {
    // Erasing all matches first leaves one entry, at the end of the order.
    std::erase_if(_headers, [&](const Header& header) { return EqualsIgnoringCase(header.first, name); });
    Add(std::move(name), std::move(value));
}

std::optional<std::string> HttpHeaders::Find(std::string_view name) const {
    for (const auto& [headerName, value] : _headers)
        if (EqualsIgnoringCase(headerName, name)) return value;
    return {};
}

}  // namespace engine
