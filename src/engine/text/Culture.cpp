/*
 * Adapts the ICU library to a small value: a culture is a shared pointer to constant data, so
 * copies are cheap and share one collator. A name or a currency is resolved to an ICU locale, from
 * which the number symbols are read once. Plain numbers are then written by the engine's own
 * formatter with those symbols, while money, dates, letter case and sorting are left to ICU with
 * the stored locale.
 */
#include "engine/text/Culture.h"

#include <unicode/coll.h>
#include <unicode/datefmt.h>
#include <unicode/decimfmt.h>
#include <unicode/locid.h>
#include <unicode/ucurr.h>

#include <algorithm>
#include <map>
#include <mutex>
#include <span>
#include <stdexcept>

#include "engine/text/Strings.h"

namespace engine {
namespace {

icu::UnicodeString ToUnicode(std::string_view text) { return icu::UnicodeString::fromUTF8(text); }

std::string ToUtf8(const icu::UnicodeString& text) {
    std::string result;
    return text.toUTF8String(result);
}

/// Few fonts have the narrow space that some cultures put into numbers.
std::string WithCommonSpaces(icu::UnicodeString text) { return ToUtf8(text.findAndReplace(u"\u202F", u"\u00A0")); }

void ThrowIfFailed(UErrorCode status) {
    // ICU's warnings, such as a fallback to more general data, do not count as failures and pass.
    if (U_FAILURE(status)) throw std::runtime_error(std::string("culture data is missing: ") + u_errorName(status));
}

/// Owns what one of the library's factories makes.
template <class Factory> auto Create(Factory factory) {
    UErrorCode status = U_ZERO_ERROR;
    // Ownership is taken before the status is checked, so whatever was made is freed if the check
    // throws.
    std::unique_ptr<std::remove_pointer_t<decltype(factory(status))>> made(factory(status));
    ThrowIfFailed(status);
    return made;
}

NumberSymbols SymbolsOf(const icu::Locale& locale) {
    auto format = Create([&](UErrorCode& status) { return icu::NumberFormat::createInstance(locale, status); });
    const auto& decimal = dynamic_cast<const icu::DecimalFormat&>(*format);
    auto symbol = [&](auto which) { return WithCommonSpaces(decimal.getDecimalFormatSymbols()->getSymbol(which)); };
    NumberSymbols symbols{.decimalPoint = symbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol),
                          .groupSeparator = symbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol),
                          .minus = symbol(icu::DecimalFormatSymbols::kMinusSignSymbol)};
    // The group next to the point may differ from the rest: Hindi has 3 and then 2, as in
    // 12,34,567. Without a second size both stay equal, and without the first the defaults of
    // NumberSymbols remain.
    if (decimal.getGroupingSize() > 0) symbols.groupSize = symbols.lowestGroupSize = decimal.getGroupingSize();
    if (decimal.getSecondaryGroupingSize() > 0) symbols.groupSize = decimal.getSecondaryGroupingSize();
    return symbols;
}

std::span<const icu::Locale> AllLocales() {
    std::int32_t count = 0;
    const icu::Locale* first = icu::Locale::getAvailableLocales(count);
    return {first, std::size_t(count)};
}

std::string CurrencyOf(const icu::Locale& locale) {
    // Room for the three letters of an ISO code and the closing zero.
    char16_t code[4] = {};
    UErrorCode status = U_ZERO_ERROR;
    ucurr_forLocale(locale.getName(), code, std::size(code), &status);
    return U_SUCCESS(status) ? ToUtf8(code) : "";
}

/// 2 for the main language of the country whose letters begin the code, 1 for that of another country.
int FitnessFor(std::string_view currency, const icu::Locale& locale) {
    UErrorCode status = U_ZERO_ERROR;
    // ICU fills in the likeliest language for a country alone: Switzerland gives German, so French
    // (Switzerland) scores 0. The caller must pass a locale that has a country, since an empty one
    // would match the beginning of any code.
    icu::Locale likely("und", locale.getCountry());
    likely.addLikelySubtags(status);
    if (std::string_view(likely.getLanguage()) != locale.getLanguage()) return 0;
    return currency.starts_with(locale.getCountry()) ? 2 : 1;
}

std::map<std::string, icu::Locale> MapCurrencies() {
    std::map<std::string, icu::Locale> locales;
    for (const icu::Locale& locale : AllLocales()) {
        const std::string currency = *locale.getCountry() ? CurrencyOf(locale) : "";
        if (currency.empty()) continue;
        // A new currency starts with the current locale, which then merely competes with itself.
        // Later ones replace it only with a higher score, so the first in ICU's order wins a tie.
        // For USD, English (United States) scores 2 and beats the main language of any other
        // country that pays in dollars.
        icu::Locale& best = locales.try_emplace(currency, locale).first->second;
        if (FitnessFor(currency, locale) > FitnessFor(currency, best)) best = locale;
    }
    return locales;
}

}  // namespace

// What all copies of a culture share. It is constant after construction except for the collator,
// and is built in place from values in the order of these fields, because a once_flag can be
// neither copied nor moved.
struct Culture::Data {
    icu::Locale locale;
    std::string name{};
    NumberSymbols symbols{};

    /// Made when first asked for: most cultures never sort.
    const icu::Collator& Collator() const {
        // Copies on several threads may ask at the same moment; one makes the collator and the
        // others wait. If making it throws, the flag stays unset and the next call tries again.
        std::call_once(collatorMade, [this] {
            collator = Create([this](UErrorCode& status) { return icu::Collator::createInstance(locale, status); });
        });
        return *collator;
    }

    mutable std::once_flag collatorMade{};
    mutable std::unique_ptr<icu::Collator> collator{};
};

Culture::Culture() {
    // All default cultures share this one block, so making one costs no more than copying a
    // pointer. Its empty name is what marks it as invariant.
    static const auto INVARIANT = std::make_shared<const Data>(icu::Locale::getRoot());
    _data = INVARIANT;
}

Culture::Culture(std::shared_ptr<const Data> data) : _data(std::move(data)) {}

std::optional<Culture> Culture::Named(std::string_view name) {
    // A language tag has hyphens and no encoding or modifier: "ru_RU.UTF-8" becomes "ru-RU", and
    // "de_DE@euro" becomes "de-DE".
    const std::string tag = Replace(name.substr(0, name.find_first_of(".@")), "_", "-");
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale = icu::Locale::forLanguageTag(tag, status);
    auto speaksIt = [&](const icu::Locale& known) {
        return std::string_view(known.getLanguage()) == locale.getLanguage();
    };
    const bool hasIsoCode = *locale.getISO3Language() != '\0';  // Bashkir has one, though ICU has no locale for it
    if (U_FAILURE(status) || !(hasIsoCode || std::ranges::any_of(AllLocales(), speaksIt))) return std::nullopt;

    // The name is taken before the keywords are set, or they would become part of it.
    std::string canonicalName = locale.toLanguageTag<std::string>(status);
    // Digits 0 to 9 and the Gregorian calendar are forced on every named culture. Thai dates would
    // otherwise count Buddhist years, 2569 for 2026. SymbolsOf must see the changed locale, so
    // that its symbols suit these digits.
    locale.setKeywordValue("numbers", "latn", status);
    locale.setKeywordValue("calendar", "gregorian", status);
    return Culture(std::make_shared<const Data>(locale, std::move(canonicalName), SymbolsOf(locale)));
}

std::optional<Culture> Culture::OfCurrency(std::string_view code) {
    // The walk through all of ICU's locales happens once, at the first call.
    static const auto LOCALES = MapCurrencies();
    auto found = LOCALES.find(ToUpperAscii(code));
    return found == LOCALES.end() ? std::nullopt : Named(found->second.getName());
}

const std::string& Culture::Name() const { return _data->name; }

std::string Culture::EnglishName() const {
    icu::UnicodeString name;
    // The base name leaves out the keywords set in Named, which would otherwise show up in the
    // brackets.
    return ToUtf8(icu::Locale(_data->locale.getBaseName()).getDisplayName(icu::Locale::getEnglish(), name));
}

std::string Culture::ThreeLetterLanguage() const { return _data->locale.getISO3Language(); }

std::string Culture::ToUpper(std::string_view text) const { return ToUtf8(ToUnicode(text).toUpper(_data->locale)); }

std::string Culture::ToLower(std::string_view text) const { return ToUtf8(ToUnicode(text).toLower(_data->locale)); }

std::string Culture::ToUpperFirst(std::string_view text) const {
    const std::string_view first = FirstCharacters(text, 1);
    // The rest is cut by the length of the original character, since its capital may take a
    // different number of bytes: "ß" becomes "SS".
    return ToUpper(first).append(text.substr(first.size()));
}

std::weak_ordering Culture::Compare(std::string_view first, std::string_view second) const {
    UErrorCode status = U_ZERO_ERROR;
    // Texts with different bytes can rank as equal, hence the weak ordering.
    return int(_data->Collator().compareUTF8(first, second, status)) <=> 0;
}

bool Culture::EqualsIgnoringCase(std::string_view first, std::string_view second) const {
    // The collator by itself tells letter case apart, so both sides are lowered first, by the
    // rules of this culture: in Turkish "I" becomes "ı" and does not equal "i".
    return std::is_eq(Compare(ToLower(first), ToLower(second)));
}

std::string Culture::FormatNumber(Number number, std::string_view form) const {
    if (form == "C") return FormatCurrency(std::visit([](auto value) { return double(value); }, number));
    return engine::FormatNumber(number, form, _data->symbols);
}

std::string Culture::FormatCurrency(double amount) const {
    auto format =
        Create([this](UErrorCode& status) { return icu::NumberFormat::createCurrencyInstance(_data->locale, status); });
    // ICU would round a half to the even neighbour: 0.125 dollars would become 0.12 instead of
    // 0.13.
    format->setRoundingMode(icu::NumberFormat::kRoundHalfUp);
    icu::UnicodeString text;
    return WithCommonSpaces(format->format(amount, text));
}

std::string Culture::FormatShortDate(LocalTime time) const {
    if (Name().empty()) return FormatDate(time, "MM/dd/yyyy");
    auto format = Create([this](UErrorCode& status) {
        // The skeleton only names the fields; ICU chooses their order and separators for the
        // locale.
        return icu::DateFormat::createInstanceForSkeleton(u"yMd", _data->locale, status);
    });
    // The local figures are passed on as if they were GMT, so the formatter must use GMT too; any
    // other zone would shift them.
    format->setTimeZone(*icu::TimeZone::getGMT());
    icu::UnicodeString text;
    return WithCommonSpaces(
        format->format(std::chrono::duration<UDate, std::milli>(time.time_since_epoch()).count(), text));
}

}  // namespace engine
