#pragma once
#include <fmt/format.h>

#include <array>
#include <span>

#include "engine/core/Enum.h"
#include "engine/text/Culture.h"

namespace engine {

/// A value on its way into a text. It only points at the value, and costs nothing until it is written.
class FormatArgument {
public:
    template <class T> FormatArgument(const T& value) : _value(&value), _write(&WriteValue<T>) {}
    std::string Write(std::string_view form, const Culture& culture) const { return _write(_value, form, culture); }

private:
    template <class T>
    static std::string WriteValue(const void* pointer, std::string_view form, const Culture& culture);

    const void* _value;
    std::string (*_write)(const void* value, std::string_view form, const Culture& culture);
};
using FormatArguments = std::span<const FormatArgument>;

/// Fills "{0}", "{1,4}" (a width; negative: left-aligned) and "{2:N0}" (a form of number); "{{" is "{". It
/// never fails: braces that are no placeholder, or whose number has no argument, stay as they are.
std::string FormatList(const Culture& culture, std::string_view text, FormatArguments arguments);

/// For the player's eyes: Format(culture, "{0:N0}", gold).
template <class... Args> std::string Format(const Culture& culture, std::string_view text, const Args&... arguments) {
    return FormatList(culture, text, std::array<FormatArgument, sizeof...(Args)>{arguments...});
}
/// The same in every culture: Format("{0} of {1:D2}", name, count).
template <class... Args> std::string Format(std::string_view text, const Args&... arguments) {
    return Format(Culture(), text, arguments...);
}
/// One value as Format writes it: "True", "0.1", an enumerator's name, what ToString() gives, nothing for none.
template <class T> std::string ToText(const T& value, std::string_view form = {}, const Culture& culture = {}) {
    return FormatArgument(value).Write(form, culture);
}
/// The texts of all items with the separator between them.
template <class Items> std::string Join(Items&& items, std::string_view separator) {
    std::string text;
    for (bool isFirst = true; const auto& item : items)
        text.append(std::exchange(isFirst, false) ? "" : separator).append(ToText(item));
    return text;
}

template <class T>
std::string FormatArgument::WriteValue(const void* pointer, std::string_view form, const Culture& culture) {
    const T& value = *static_cast<const T*>(pointer);
    if constexpr (std::same_as<T, bool>) return value ? "True" : "False";
    else if constexpr (std::same_as<T, char>) return std::string(1, value);
    else if constexpr (std::signed_integral<T>) return culture.FormatNumber(std::int64_t(value), form);
    else if constexpr (std::unsigned_integral<T>) return culture.FormatNumber(std::uint64_t(value), form);
    else if constexpr (std::floating_point<T>) return culture.FormatNumber(value, form);
    else if constexpr (requires { value.ToString(); }) return value.ToString();
    else if constexpr (std::convertible_to<const T&, std::string_view>) return std::string(std::string_view(value));
    else if constexpr (NamedEnum<T>)
        return NameOf(value).empty() || !form.empty() ? ToText(+std::to_underlying(value), form)
                                                      : ToText(NameOf(value));
    else if constexpr (std::is_enum_v<T>) return ToText(+std::to_underlying(value), form);
    else if constexpr (std::derived_from<T, std::exception>) return value.what();
    else if constexpr (requires { value ? &*value : nullptr; }) return value ? ToText(*value, form, culture) : "";
    else return fmt::to_string(value);
}

}  // namespace engine
