#include "engine/data/FlatXml.h"

#include <algorithm>
#include <cctype>

#include "engine/text/Strings.h"

namespace engine {

namespace {
/// Takes the sign from the front of the text, if it stands there.
bool Take(std::string_view& text, std::string_view sign) {
    text = Trim(text);
    if (!text.starts_with(sign)) return false;
    text.remove_prefix(sign.size());
    return true;
}

std::string TakeName(std::string_view& text) {
    text = Trim(text);
    std::string name(text.begin(), std::ranges::find_if_not(text, [](unsigned char c) { return std::isalnum(c); }));
    text.remove_prefix(name.size());
    return name;
}

/// Takes an opening tag up to its "/>" or ">".
std::optional<FlatXml> TakeTag(std::string_view& text) {
    if (!Take(text, "<")) return std::nullopt;
    FlatXml element{TakeName(text)};
    for (std::string name = TakeName(text); !name.empty(); name = TakeName(text)) {
        if (!Take(text, "=") || !Take(text, "\"") || !text.contains('"')) return std::nullopt;
        const std::size_t end = text.find('"');
        element.attributes.emplace_back(name, text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    return element;
}
}  // namespace

std::optional<FlatXml> FlatXml::Parse(std::string_view text) {
    std::optional<FlatXml> root = TakeTag(text);
    if (!root) return std::nullopt;
    if (!Take(text, "/>")) {
        if (!Take(text, ">")) return std::nullopt;
        while (!Take(text, "</" + root->name + ">")) {
            std::optional<FlatXml> child = TakeTag(text);
            if (!child || !Take(text, "/>")) return std::nullopt;
            root->children.push_back(std::move(*child));
        }
    }
    return Trim(text).empty() ? root : std::nullopt;
}

std::string FlatXml::ToText() const {
    std::string text = "<" + name;
    for (const auto& [attribute, value] : attributes) text.append(" ").append(attribute).append("=\"" + value + "\"");
    if (children.empty()) return text + "/>";
    text += ">";
    for (const FlatXml& child : children) text += child.ToText();
    return text + "</" + name + ">";
}

std::string_view FlatXml::operator[](std::string_view attribute) const {
    for (const auto& [key, value] : attributes)
        if (key == attribute) return value;
    return {};
}

}  // namespace engine
