#include "engine/text/Format.h"

#include <gtest/gtest.h>

#include "engine/text/Strings.h"

using namespace engine;
using namespace std::chrono;

namespace {

NAMED_ENUM(Fruit, int, Apple = 3, Pear)

struct Basket {
    std::string ToString() const { return "a basket"; }
};

const LocalTime AFTERNOON = local_days(2026y / 3 / 7) + 15h + 4min + 9s + 25ms;

TEST(Format, FillsPlaceholdersWithWidthsAndForms) {
    EXPECT_EQ(Format("{1} {0} {1}", "a", std::string("b")), "b a b");
    EXPECT_EQ(Format("[{0,4}][{0,-4}][{1,3}][{2,5:D2}]", 12, "äö", 7), "[  12][12  ][ äö][   07]");
    EXPECT_EQ(Format("{{{0}}} {{1}}", 5), "{5} {1}");
}

TEST(Format, LeavesAloneWhatDoesNotFitItsArguments) {
    for (std::string_view text : {"{1}", "{", "}", "{}", "{name}", "{0,x}", "{-1}", "{99999999999999999999}", "{0"})
        EXPECT_EQ(Format(text, 5), text);
    EXPECT_EQ(Format(R"({"a":{0}})", 5), R"({"a":5})");
    EXPECT_EQ(Format(R"({"a":{"b":{0}}})"), R"({"a":{"b":{0}}})");
}

TEST(Format, WritesEveryKindOfValue) {
    EXPECT_EQ(Format("{0} {1} {2} {3} {2:D}", true, false, Fruit::Pear, Fruit(9)), "True False Pear 9 4");
    EXPECT_EQ(Format("{0}|{1}|{2}", std::optional<int>(), std::optional(2), Basket{}), "|2|a basket");
    EXPECT_EQ(Format("{0}", std::runtime_error("why")), "why");
    EXPECT_EQ(Join(std::vector{1, 2, 3}, ", "), "1, 2, 3");
}

TEST(Format, WritesNumbersInTheirForms) {
    const struct {
        Number number;
        std::string_view form, text;
    } CASES[] = {
        {0.1f, "", "0.1"},
        {1.0f / 3, "", "0.3333333"},
        {0.1 + 0.2, "", "0.3"},
        {-0.0, "", "0"},
        {999999999999999.0, "", "999999999999999"},
        {1e15, "", "1E+15"},
        {0.0001, "", "0.0001"},
        {-0.000025, "", "-2.5E-05"},
        {INT64_MIN, "", "-9223372036854775808"},
        {UINT64_MAX, "", "18446744073709551615"},
        {-7L, "D3", "-007"},
        {10L, "X2", "0A"},
        {1234567L, "N0", "1,234,567"},
        {999.995, "N2", "1,000.00"},
        {2.5, "F0", "3"},
        {0.05, "F1", "0.1"},
        {-0.004, "F", "0.00"},
        {5L, "00", "05"},
        {0.5, "#.##", ".5"},
        {59.6f, "0.", "60"},
        {3.0f, "+0.#", "+3"},
        {1.25f, "+0.#", "+1.3"},
        {-1.5, "+0.00;-0.00", "-1.50"},
        {-0.001, "+0.00;-0.00", "+0.00"},
        {-1234.5, "#,0.0 m", "-1,234.5 m"},
        {NAN, "F1", "NaN"},
    };
    for (const auto& [number, form, text] : CASES) EXPECT_EQ(FormatNumber(number, form), text) << form;
}

TEST(Culture, WritesNumbersMoneyAndDatesAsItsPeopleDo) {
    const struct {
        std::string_view name, number, date;
    } CASES[] = {{"en-US", "-1,234,567.50", "3/7/2026"},
                 {"de_DE.UTF-8", "-1.234.567,50", "7.3.2026"},
                 {"fr-FR", "-1\u00A0234\u00A0567,50", "07/03/2026"},
                 {"hi-IN", "-12,34,567.50", "7/3/2026"}};
    for (const auto& [name, number, date] : CASES) {
        const Culture culture = Culture::Named(name).value();
        EXPECT_EQ(Format(culture, "{0:N2}", -1234567.5), number);
        EXPECT_EQ(culture.FormatShortDate(AFTERNOON), date);
    }
    EXPECT_EQ(ToText(1234.5, "C", Culture::OfCurrency("usd").value()), "$1,234.50");
    EXPECT_EQ(ToText(99, "C", Culture::OfCurrency("RUB").value()), "99,00\u00A0₽");
    EXPECT_FALSE(Culture::OfCurrency("XYZ"));
}

TEST(Culture, KnowsItsNamesAndRefusesUnknownOnes) {
    const Culture russian = Culture::Named("ru_RU").value();
    EXPECT_EQ(russian.Name(), "ru-RU");
    EXPECT_EQ(russian.EnglishName(), "Russian (Russia)");
    EXPECT_EQ(russian.ThreeLetterLanguage(), "rus");
    for (std::string_view name : {"", "C", "xx-YY", "no such culture"}) EXPECT_FALSE(Culture::Named(name)) << name;
}

TEST(Culture, ChangesCaseAndSortsByItsLanguage) {
    const Culture english = Culture::Named("en-US").value(), turkish = Culture::Named("tr-TR").value();
    EXPECT_EQ(turkish.ToUpper("istanbul"), "İSTANBUL");
    EXPECT_EQ(english.ToLower("ЁЖ"), "ёж");
    EXPECT_EQ(english.ToUpperFirst("élan vital"), "Élan vital");
    EXPECT_TRUE(std::is_lt(english.Compare("äpfel", "Birne")));
    EXPECT_TRUE(std::is_gt(Culture::Named("sv-SE")->Compare("äpple", "zebra")));
    EXPECT_TRUE(english.EqualsIgnoringCase("Ёж", "ёЖ"));
    EXPECT_FALSE(english.EqualsIgnoringCase("ёж", "еж"));
}

TEST(Strings, ParsesOnlyWholeNumbersInRange) {
    EXPECT_EQ(ParseInteger(" +12\t"), 12);
    EXPECT_EQ(ParseInteger<std::uint64_t>("18446744073709551615"), UINT64_MAX);
    for (std::string_view text : {"", "+", "+-1", "1 2", "12.0", "2147483648"})
        EXPECT_FALSE(ParseInteger(text)) << text;
    EXPECT_EQ(ParseNumber(" -1,500.25e2 "), -150025);
    EXPECT_EQ(ParseNumber(".5"), 0.5);
    for (std::string_view text : {"", ",5", "1.2,5", "nan", "0x10", "1e"}) EXPECT_FALSE(ParseNumber(text)) << text;
}

TEST(Strings, SplitsAndNeverCutsACharacter) {
    EXPECT_EQ(Join(Split("/a//b/", '/'), "|"), "|a||b|");
    EXPECT_EQ(Join(Split("/a//b/", '/', EmptyParts::Drop), "|"), "a|b");
    EXPECT_EQ(FirstCharacters("ёж字x", 3), "ёж字");
    EXPECT_EQ(FromCharacters(ToCharacters("ё\xFF字")), "ё\uFFFD字");
}

TEST(DateTime, IsWrittenByAPattern) {
    EXPECT_EQ(FormatDate(AFTERNOON, "dd.MM.yy HH:mm h:mm:ss.fff tt"), "07.03.26 15:04 3:04:09.025 PM");
}

TEST(DateTime, FollowsTheTimeZoneOfTheDeviceThroughSummerTime) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", true);
    tzset();
    for (auto [day, offset] : {std::pair(2026y / 1 / 5, 1h), std::pair(2026y / 7 / 5, 2h)}) {
        const UtcTime midnight = sys_days(day);
        EXPECT_EQ(ToLocal(midnight), local_days(day) + offset);
        EXPECT_EQ(ToUtc(ToLocal(midnight)), midnight);
    }
}

TEST(DateTime, FollowsATravellerWhileTheProgramRuns) {
    const UtcTime newYear = sys_days(2027y / 1 / 1);
    for (auto [zone, offset] : {std::pair("<+0545>-5:45", 5h + 45min), {"<+14>-14", 14h}, {"PST8", -8h}}) {
        setenv("TZ", zone, true);
        EXPECT_EQ(ToLocal(newYear), local_days(2027y / 1 / 1) + offset) << zone;
    }
}

}  // namespace

TEST(Strings, TrimKnowsAllOfUnicodesWhiteSpace) {
    EXPECT_EQ(engine::Trim("\u3000\u00A0 a\u2003b\t\u2028\u0085"), "a\u2003b");
    EXPECT_EQ(engine::Trim("\u2003 \r\n"), "");
    EXPECT_EQ(engine::Trim(" voilà "), "voilà");  // its last byte is that of a no-break space
    EXPECT_EQ(engine::Trim("\xA0 \xA0"), "\xA0 \xA0");
}
