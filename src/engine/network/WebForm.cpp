#include "engine/network/WebForm.h"

#include <ranges>

#include "engine/network/PercentEncoding.h"

namespace engine {

WebForm WebForm::Decode(std::string_view encoded) {
    WebForm form;
    for (const auto part : std::views::split(encoded, '&')) {
        const std::string_view field(part);
        if (field.empty()) continue;
        const std::size_t equals = field.find('=');
        form.AddField(PercentDecode(field.substr(0, equals)),
                      equals == field.npos ? "" : PercentDecode(field.substr(equals + 1)));
    }
    return form;
}

std::optional<std::string> WebForm::Find(std::string_view name) const {
    for (const auto& [fieldName, value] : std::views::reverse(_fields))
        if (fieldName == name) return value;
    return {};
}

std::string WebForm::Encoded() const {
    std::string encoded;
    for (const auto& [name, value] : _fields) {
        if (!encoded.empty()) encoded += '&';
        encoded += PercentEncode(name);
        encoded += '=';
        encoded += PercentEncode(value);
    }
    return encoded;
}

}  // namespace engine
