#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// The text fields of a form or a query, in the order added; a name may occur more than once.
class WebForm {
public:
    using Field = std::pair<std::string, std::string>;

    WebForm() = default;
    WebForm(std::initializer_list<Field> fields) : _fields(fields) {}
    static WebForm Decode(std::string_view encoded);

    void AddField(std::string name, std::string value) { _fields.emplace_back(std::move(name), std::move(value)); }
    const std::vector<Field>& Fields() const { return _fields; }
    /// The value that was added last under this name.
    std::optional<std::string> Find(std::string_view name) const;
    /// "a=1&b=2": the bytes that are sent.
    std::string Encoded() const;

private:
    std::vector<Field> _fields;
};

}  // namespace engine
