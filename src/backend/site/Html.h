#pragma once
#include <fmt/format.h>

#include <concepts>
#include <string>
#include <string_view>

namespace backend {

/// A piece of a web page. Markup comes only from literals, and every text that is filled in is escaped:
/// `Html("<li>{}</li>", name)`. An attribute's value must stand in quotes.
class Html {
public:
    /// The literal with its "{}".
    struct Markup {
        consteval Markup(const char* literal) : text(literal) {}
        const char* text;
    };

    Html() = default;
    /// Takes texts, numbers and other pieces.
    template <class... Values> explicit Html(Markup markup, const Values&... values)
        : _text(fmt::format(fmt::runtime(markup.text), Safe(values)...)) {}

    void operator+=(const Html& more) { _text += more._text; }
    const std::string& Text() const { return _text; }

private:
    static std::string Safe(std::string_view text);
    static const std::string& Safe(const Html& piece) { return piece._text; }
    static auto Safe(std::integral auto number) { return number; }

    std::string _text;
};

}  // namespace backend
