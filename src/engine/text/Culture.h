#pragma once
#include <compare>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/text/DateTime.h"
#include "engine/text/NumberText.h"

namespace engine {

/// How people of one language and country write and sort: a small value that any thread may use.
class Culture {
public:
    /// The invariant culture: "." and "," in numbers. It serves wherever no other is asked for.
    Culture();
    /// By a name such as "ru-RU", "ru_RU.UTF-8" or "ru"; none for an unknown language.
    static std::optional<Culture> Named(std::string_view name);
    /// A culture that pays with this ISO currency, in any letter case; none if no country does.
    static std::optional<Culture> OfCurrency(std::string_view code);

    /// "ru-RU"; empty for the invariant culture.
    const std::string& Name() const;
    /// "Russian (Russia)".
    std::string EnglishName() const;
    /// "rus".
    std::string ThreeLetterLanguage() const;

    std::string ToUpper(std::string_view text) const;
    std::string ToLower(std::string_view text) const;
    /// Only the first character changes.
    std::string ToUpperFirst(std::string_view text) const;
    /// In the order of a dictionary.
    std::weak_ordering Compare(std::string_view first, std::string_view second) const;
    bool EqualsIgnoringCase(std::string_view first, std::string_view second) const;

    /// In the forms of engine::FormatNumber, such as "N0", or as an amount of the country's money with "C".
    std::string FormatNumber(Number number, std::string_view form = {}) const;
    /// Day, month and whole year in figures: "12/26/2026", "26.12.2026".
    std::string FormatShortDate(LocalTime time) const;

private:
    struct Data;
    explicit Culture(std::shared_ptr<const Data> data);
    std::string FormatCurrency(double amount) const;

    std::shared_ptr<const Data> _data;
};

}  // namespace engine
