#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A small XML document: a root with attributes, and empty elements with attributes below it. Values are plain words
/// and numbers, so nothing is escaped.
struct FlatXml {
    std::string name;
    std::vector<std::pair<std::string, std::string>> attributes{};
    std::vector<FlatXml> children{};

    /// None for a text that is not a whole document of this form.
    static std::optional<FlatXml> Parse(std::string_view text);
    std::string ToText() const;
    /// The value of an attribute; empty if it is absent.
    std::string_view operator[](std::string_view attribute) const;
};

}  // namespace engine
