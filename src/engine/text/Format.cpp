#include "engine/text/Format.h"

#include "engine/text/Strings.h"

namespace engine {
namespace {

/// What stands between the braces of "{2,-8:N0}".
struct Placeholder {
    std::size_t index;
    int width;
    std::string_view form;
};

std::optional<Placeholder> ReadPlaceholder(std::string_view inside) {
    const auto head = inside.substr(0, inside.find(':'));
    const auto indexText = head.substr(0, head.find(','));
    const auto index = ParseInteger<std::uint16_t>(indexText);
    const auto width = indexText == head ? 0 : ParseInteger<std::int16_t>(head.substr(indexText.size() + 1));
    if (!index || !width) return std::nullopt;
    return Placeholder{*index, *width, inside.substr(std::min(head.size() + 1, inside.size()))};
}

std::string Pad(std::string text, int width) {
    if (width == 0) return text;
    const std::string blanks(std::max(std::abs(width) - int(ToCharacters(text).size()), 0), ' ');
    return width > 0 ? blanks + text : text + blanks;
}

/// Writes what stands for the brace at the start of the text, and returns how many characters of the text that has
/// used.
std::size_t WriteBrace(std::string& result, std::string_view text, const Culture& culture, FormatArguments arguments) {
    const auto end = text.find_first_of("{}", 1);
    if (text.starts_with('{') && end != text.npos && text[end] == '}') {
        const auto placeholder = ReadPlaceholder(text.substr(1, end - 1));
        if (placeholder && placeholder->index < arguments.size()) {
            result += Pad(arguments[placeholder->index].Write(placeholder->form, culture), placeholder->width);
            return end + 1;
        }
    }
    result += text.front();
    return text.starts_with("{{") || text.starts_with("}}") ? 2 : 1;
}

}  // namespace

std::string FormatList(const Culture& culture, std::string_view text, FormatArguments arguments) {
    // A finished text, JSON for one, is no format: its double braces are its own.
    if (arguments.empty()) return std::string(text);
    std::string result;
    for (auto brace = text.find_first_of("{}"); brace != text.npos; brace = text.find_first_of("{}")) {
        result += text.substr(0, brace);
        text.remove_prefix(brace + WriteBrace(result, text.substr(brace), culture, arguments));
    }
    return result.append(text);
}

}  // namespace engine
