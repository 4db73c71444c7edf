#include "engine/network/HttpHeaders.h"

#include <algorithm>

namespace engine {

namespace {

bool IsSameName(std::string_view one, std::string_view other) {
    const auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter; };
    return std::ranges::equal(one, other, {}, lower, lower);
}

}  // namespace

void HttpHeaders::Set(std::string name, std::string value) {
    std::erase_if(_headers, [&](const Header& header) { return IsSameName(header.first, name); });
    Add(std::move(name), std::move(value));
}

std::optional<std::string> HttpHeaders::Find(std::string_view name) const {
    for (const auto& [headerName, value] : _headers)
        if (IsSameName(headerName, name)) return value;
    return {};
}

}  // namespace engine
