/*
 * Checks the texts of the game from the language files up to the labels and countdowns that show
 * them. The LanguageFile tests read the files directly and hold the translations against the
 * English texts. The LocalizerTest fixture lays a few English and Russian texts of its own over
 * the game's. Its usual path is Speak, which sets a language, waits until it is loaded and runs on
 * before the labels are looked at. Tests that call SetLanguage themselves look at the state while
 * a language is still being read.
 */
#include "game/common/localization/Localizer.h"

#include "engine/input/KeyNames.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/LanguageFile.h"
#include "game/ui/animation/Fading.h"
#include "platform/Device.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using Novaru::Core::Localization::Common::LocalizationLanguage;
using Novaru::Global::Messages::OnLanguageChangeMessage;
using enum Novaru::Core::Localization::Common::LocalizationLanguage;
using testing::Pair;
using namespace std::string_literals;
using namespace std::string_view_literals;

namespace {

// The odd texts are there for the edge cases: eleven has a placeholder of two digits, empty has no
// text, and share mixes a placeholder with stray percent signs and outer spaces.
constexpr const char* ENGLISH =
    "hello=Hello, %%0!\npair=%%0 and %%1\neleven=%%10\nempty=\nshare= %%12 5%3 %%x \nTimeDays=days\n"
    "TimeHours=hrs\nTimeMinutes=min\nTimeSeconds=sec";

/// A game that starts in English, on a few texts of its own.
class LocalizerTest : public testing::Test {
protected:
    LocalizerTest() {
        engine::WriteFile(_texts.path / "languages/English.txt", ENGLISH);
        engine::WriteFile(_texts.path / "languages/Russian.txt", "hello=пРИВЕТ, %%0!");
        // Only English and Russian are covered; the tests that speak German or Japanese get the
        // game's own files.
        engine::Resources::Current().LayOver(_texts.path);
        // Has to be set before a test first asks for the Localizer, whose first language follows
        // from it.
        platform::Device().locale = "en-US";
    }
    Localizer& Speak(LocalizationLanguage language) {
        auto& localizer = game.Get<Localizer>();
        localizer.SetLanguage(language);
        // SetLanguage only starts the loading, and until it is done there are no texts to look up.
        game.RunUntil([&] { return localizer.Loaded(); });
        game.RunFrames();
        return localizer;
    }
    ui::TextMesh& Label(std::string_view text) { return *game.Show(text).Get<ui::TextMesh>(); }
    static LabelLocalizationAgent& AgentOf(ui::TextMesh& label) { return *label.Owner().Get<LabelLocalizationAgent>(); }

    // Declared before _texts, so the game exists by the time the constructor's body asks for the
    // current resources.
    Game game;

private:
    TempFolder _texts;
};

/// A player of the Mail.ru games service with this locale.
struct MailRuPlayer : engine::Service, NV::IMailRuData {
    explicit MailRuPlayer(std::string locale) : locale(std::move(locale)) {}
    std::string UserID() const override { return {}; }
    std::string Token() const override { return {}; }
    std::string Locale() const override { return locale; }
    std::string Currency() const override { return {}; }
    std::string AppID() const override { return {}; }
    std::string UserName() const override { return {}; }
    void OnSuccessPurchase() override {}
    void SetCyclicVariables(JsonPrefs&) override {}
    std::string locale;
};

std::set<std::string> PlaceholdersOf(const std::string& text) {
    std::set<std::string> placeholders;
    // Notes both signs and one character, so %%10 counts as %%1. The set ignores order and
    // repetition, in which a translation may differ.
    for (auto at = text.find("%%"); at != text.npos; at = text.find("%%", at + 2))
        placeholders.insert(text.substr(at, 3));
    return placeholders;
}

LanguageFile::Texts TextsOf(LocalizationLanguage language) {
    const std::string path = LanguageFile::PathOf(language);
    const auto text = engine::Resources::Current().Read(path);
    if (!text) throw std::runtime_error("there is no " + path);
    return LanguageFile::Parse(*text, language);
}

// Works on whole characters, not bytes, so that the full-width signs can be compared with the last
// one.
bool EndsASentence(const std::u32string& text) { return !text.empty() && U".。!！?？"sv.contains(text.back()); }

/// Two spaces tell a sentence from an abbreviation; some scripts have none.
bool HasStrayFullStop(const std::u32string& text) {
    return text.ends_with(U'。') || (text.ends_with(U'.') && std::ranges::count(text, U' ') > 1);
}

/// What a proofreader would mark in a text, or nothing.
std::string TypographicFault(LocalizationLanguage language, const std::u32string& text, const std::u32string& english) {
    constexpr char32_t NO_BREAK_SPACE = U'\u00A0';
    if (text.contains(U"..."sv)) return "three dots in place of an ellipsis";
    if (text.contains(U"  "sv)) return "two spaces";
    // Starts at 1 because each step also looks at the character before.
    for (std::size_t at = 1; at < text.size(); ++at) {
        const bool isFrench = language == French;
        // French wants a no-break space before these signs and after an opening «. The inner
        // choice picks the character to test: the current one behind «, otherwise the one before
        // the sign.
        if (isFrench && (U"?!:;»"sv.contains(text[at]) || text[at - 1] == U'«') &&
            text[text[at - 1] == U'«' ? at : at - 1] != NO_BREAK_SPACE)
            return "no no-break space at a sign";
        // Only a plain space is a fault here; a no-break space before a sign passes.
        if (!isFrench && U"?!:;,."sv.contains(text[at]) && text[at - 1] == U' ') return "a space before a sign";
    }
    const bool hasFullStop = english.ends_with(U'.') && std::ranges::count(english, U' ') > 1;
    // Without a placeholder rfind gives npos, and substr then returns the whole text. A text whose
    // last placeholder follows a colon may go without its full stop.
    const std::u32string beforeParameter = text.substr(0, text.rfind(U"%%"sv));  // "Still banned for: %%0"
    if (hasFullStop && !EndsASentence(text) && !beforeParameter.ends_with(U": "sv) && !beforeParameter.ends_with(U'：'))
        return "no full stop";
    // The opposite case: if the English text ends in any of the closing signs, even an exclamation
    // mark, a full stop is accepted.
    if (!EndsASentence(english) && HasStrayFullStop(text)) return "a full stop that the English text lacks";
    return "";
}

}  // namespace

TEST(LanguageFile, ReadsLinesOfKeyAndText) {
    const LogRecord record;
    const auto texts =
        LanguageFile::Parse("\xEF\xBB\xBF a = one\\two\\\r\n# b=1\nЖ#=2\nЖ\n\nc=x=y\nbroken line\na=again\nd=", German);
    // A backslash in the file stands for a line break, and one at the end of a line leaves nothing
    // behind. The byte order mark is dropped, the first a wins over the second, and c=x=y keeps
    // only x.
    EXPECT_THAT(texts, testing::UnorderedElementsAre(Pair("a", "one\ntwo"), Pair("c", "x"), Pair("d", "")));
    EXPECT_EQ(record.Logged("Localization loading error (German): line = broken line"), 1);
    EXPECT_EQ(record.Logged("Localization key a already exists in file languages/German.txt"), 1);
    // Nothing else is logged: the lines with #, the single letter and the empty line are passed
    // over in silence.
    EXPECT_EQ(record.log.size(), 2u);
}

FUZZ(LanguageFile, Parse, ENGLISH) {
    const LogRecord quiet;
    LanguageFile::Parse(input, English);
}

TEST(LanguageFile, EveryLanguageHasTheEnglishKeysAndPlaceholdersInLettersThatCanBeDrawn) {
    Stage stage;
    const auto english = TextsOf(English);
    for (const LocalizationLanguage language : engine::ValuesOf<LocalizationLanguage>() | std::views::drop(1)) {
        SCOPED_TRACE(engine::NameOf(language));
        auto texts = TextsOf(language);
        // Compared before the loop, in which texts[key] adds the keys that are missing. Together
        // with the check for empty texts, equal sizes also rule out keys that English lacks.
        EXPECT_EQ(texts.size(), english.size());
        // The letters are looked up in the font for the language's own script.
        const auto& font = ui::Font::Named("regular")->In(TraitsOf(language).script);
        for (const auto& [key, text] : english) {
            EXPECT_NE(texts[key], "") << key;
            EXPECT_EQ(PlaceholdersOf(texts[key]), PlaceholdersOf(text)) << key;
            for (const char32_t letter : engine::ToCharacters(texts[key]))
                EXPECT_TRUE(letter == '\n' || font.Has(letter)) << key;
        }
    }
    // Parse logs broken lines and repeated keys, so a silent log shows that the files have
    // neither.
    EXPECT_THAT(stage.log, testing::IsEmpty());
}

TEST(LanguageFile, TheKitsOfTheLocalServerSpeakEveryLanguage) {
    Stage stage;
    const engine::Json kits = engine::Resources::Current().ReadJson("server/options/Kits.json");
    for (const engine::Json& kit : kits["Base"].Items())
        for (const LocalizationLanguage language : engine::ValuesOf<LocalizationLanguage>() | std::views::drop(1)) {
            const auto& font = ui::Font::Named("regular")->In(TraitsOf(language).script);
            // Stays empty if the kit has no record for the language, which the check below
            // reports.
            std::string text;
            for (const engine::Json& record : kit["localizationRecords"].Items())
                if (record["languageIndex"] == int(language))
                    text = record["title"].AsString() + record["body"].AsString();
            EXPECT_NE(text, "") << engine::NameOf(language);
            for (const char32_t letter : engine::ToCharacters(text)) EXPECT_TRUE(font.Has(letter)) << text;
        }
}

TEST(LanguageFile, NoTextHasAFaultThatAProofreaderWouldMark) {
    Stage stage;
    const auto english = TextsOf(English);
    for (const LocalizationLanguage language : engine::ValuesOf<LocalizationLanguage>() | std::views::drop(1)) {
        std::set<std::string> keyNames;
        for (const auto& [key, text] : TextsOf(language)) {
            // A key that English lacks makes at() throw, which fails the test as well.
            const auto fault =
                TypographicFault(language, engine::ToCharacters(text), engine::ToCharacters(english.at(key)));
            EXPECT_EQ(fault, "") << engine::NameOf(language) << ": " << key << "=" << text;
            // The set is made anew for each language; insert reports false if another key already
            // bears the name.
            if (key.starts_with("key")) EXPECT_TRUE(keyNames.insert(text).second) << "two keys are called " << text;
        }
    }
}

/// Only players among themselves are more familiar.
TEST(LanguageFile, TheGameAddressesThePlayerInOneWay) {
    // The spaces around each word keep it from being found inside a longer one, such as tu in the
    // middle of a name.
    const std::pair<LocalizationLanguage, std::vector<std::string_view>> otherWays[] = {
        {French, {" tu ", " te ", " t ", " toi ", " ton ", " ta ", " tes "}},
        {Spanish, {" usted ", " ustedes "}},
        {Portuguese, {" tu ", " te ", " teu ", " tua ", " teus ", " tuas "}}};
    Stage stage;
    for (const auto& [language, words] : otherWays)
        for (const auto& [key, text] : TextsOf(language)) {
            if (key.starts_with("battleChatCommand") || key == "textVkInvitation") continue;
            std::string plain = engine::Culture().ToLower(fmt::format(" {} ", engine::Replace(text, "\u00A0", " ")));
            // Signs become spaces so that words next to them are found too: in "t'attend" the t
            // stands alone afterwards, and the spaces added around the text do the same for its
            // first and last word.
            std::ranges::replace_if(plain, [](char letter) { return "'-.,!?:\n"sv.contains(letter); }, ' ');
            for (const std::string_view word : words) EXPECT_FALSE(plain.contains(word)) << key << "=" << text;
        }
}

TEST_F(LocalizerTest, TheDeviceChoosesTheFirstLanguage) {
    const std::pair<const char*, LocalizationLanguage> cases[] = {
        {"uk-UA", Russian},    {"hy-AM", Russian}, {"de-AT", German}, {"zh-TW", Chinese}, {"ja-JP", Japanese},
        {"pt-BR", Portuguese}, {"fi-FI", English}, {"", English},     {"ba-RU", Russian},
    };
    for (const auto& [locale, language] : cases) {
        // The locale is looked at anew in each call, so one game does for all rows.
        platform::Device().locale = locale;
        EXPECT_EQ(Localizer::GetDefaultLanguage(), language) << locale;
    }
}

TEST_F(LocalizerTest, KeysWithoutASignAreNamedInThePlayersLanguage) {
    Speak(German);
    EXPECT_EQ(engine::KeyLabel(engine::Key::Space), "Leertaste");
    EXPECT_EQ(engine::KeyLabel(engine::Key::LeftControl), "Strg links");
    Speak(English);  // which has no names here
    EXPECT_EQ(engine::KeyLabel(engine::Key::LeftControl), "Left Ctrl");
}

TEST(Localizer, TheGamesServiceKnowsBetterIfWeSpeakItsLanguage) {
    for (const auto& [locale, language] : {std::pair{"ru-RU", Russian}, {"fi-FI", French}, {"", French}}) {
        // Each row needs a fresh game, because the first language is settled only once.
        Game game;
        platform::Device().locale = "fr-FR";
        // Bound before the Localizer is first asked for. It takes Russian from the service, but
        // Finnish is not spoken and an empty locale says nothing, so there the device's French
        // decides.
        game.services.Bind<MailRuPlayer, NV::IMailRuData>(locale);
        EXPECT_EQ(game.Get<Localizer>().Language(), language) << locale;
    }
}

TEST_F(LocalizerTest, FillsPlaceholdersInTheOrderOfTheParameters) {
    const Localizer& localizer = Speak(English);
    EXPECT_EQ(localizer.GetText("hello", 7), "Hello, 7!");
    EXPECT_EQ(localizer.GetText("hello"), "Hello, %%0!");
    // An empty parameter stops the filling: even %%1 stays, although there is a 2 for it.
    EXPECT_EQ(localizer.GetText("pair", std::optional<int>(), 2), "%%0 and %%1");
    // Parameters are filled in one after the other, also into what earlier ones brought: the first
    // turns the text into "%%1 and %%1", and the second then replaces both.
    EXPECT_EQ(localizer.GetText("pair", "%%1", true), "True and True");
    // For the same reason %%1 is replaced within %%10 long before "ten" has its turn, which leaves
    // "one0".
    EXPECT_EQ(localizer.GetText("eleven", 0, "one", 2, 3, 4, 5, 6, 7, 8, 9, "ten"), "one0");
}

TEST_F(LocalizerTest, AnEmptyTextIsContainedButNotFound) {
    using Novaru::Core::Ex::LocalizerEx::ExTryGetText;
    const Localizer& localizer = Speak(English);
    std::string text = "kept";
    // On failure the output keeps what it held before.
    EXPECT_FALSE(ExTryGetText(localizer, "absent", text));
    EXPECT_EQ(text, "kept");
    EXPECT_TRUE(ExTryGetText(localizer, "empty", text));
    EXPECT_EQ(text, "");
    // The empty text was handed out with success, yet the log names its key as one not found.
    EXPECT_EQ(game.Logged("Localization: key 'empty' not found."), 1);
}

TEST_F(LocalizerTest, OnlyTheLastOfSeveralChangesCompletesAndThereAreNoTextsMeanwhile) {
    const auto& changes = game.Heard<OnLanguageChangeMessage>();
    Localizer& localizer = Speak(English);
    Speak(English);
    // Setting the language that is already loaded sends no second message.
    EXPECT_EQ(changes.size(), 1u);

    localizer.SetLanguage(German);
    // The English texts are gone as soon as another language is set, so until it is loaded a
    // lookup gives an empty text and a line in the log.
    EXPECT_FALSE(localizer.ContainsKey("hello"));
    EXPECT_EQ(localizer.GetText("hello"), "");
    EXPECT_EQ(game.Logged("Localization is not loaded. Trying to get value for key 'hello'"), 1);
    Speak(Russian);
    // Gives the overtaken German load a second in which it could still complete; the count of two
    // shows that only the Russian one did.
    game.Run(1);
    EXPECT_EQ(changes.size(), 2u);
    EXPECT_EQ(localizer.GetText("hello", "мир"), "пРИВЕТ, мир!");
}

TEST_F(LocalizerTest, WithoutItsFileALoadEndsOnEnglishOrOnTheOldTexts) {
    EXPECT_EQ(Speak(Undefined).GetText("hello", 1), "Hello, 1!");
    Speak(Russian);
    // The number 40 is no language and has no file, so the Russian texts loaded before stay in
    // use. Loaded has to come true after a failure as well, since Speak waits for it.
    EXPECT_EQ(Speak(LocalizationLanguage(40)).GetText("hello", 1), "пРИВЕТ, 1!");
    EXPECT_EQ(game.Logged("Can't read the language file"), 2);
}

TEST_F(LocalizerTest, LabelsAndTheirFontsFollowTheLanguage) {
    // Without a key the agent goes by the name of its object, here hello.
    auto& named = Label("hello: Text, LabelLocalizationAgent formating=FirstUppercase, LocalizationFontAgent");
    auto& loud = Label("loud: Text, LabelLocalizationAgent key=hello isUpperCase=true ignoreParameters=true");
    auto& frozen = Label("frozen: Text, LabelLocalizationAgent key=hello");
    auto& field = game.Show("field: TextField, LabelLocalizationAgent key=hello formating=AllLowercase");
    auto& gone = Label("gone: Text, LabelLocalizationAgent key=hello, LocalizationFontAgent");
    AgentOf(named).SetParameter("ADA");
    Speak(English);
    // FirstUppercase also lowers everything behind the first letter, the parameter included, so
    // ADA becomes ada.
    EXPECT_EQ(named.Text(), "Hello, ada!");

    AgentOf(frozen).SetAutoLocalizationState(false);
    // Destroyed between two languages, so the change that follows must get by without this label
    // and its agents.
    gone.Owner().DestroyNow();
    Speak(Russian);
    EXPECT_EQ(named.Text(), "Привет, ada!");
    // With ignoreParameters the placeholder is removed instead of shown, which leaves the space
    // before the sign.
    EXPECT_EQ(loud.Text(), "ПРИВЕТ, !");
    EXPECT_EQ(frozen.Text(), "Hello, %%0!");
    // In a text field the agent writes the hint, not what the player types.
    EXPECT_EQ(field.Below<ui::TextMesh>("hint").Text(), "привет, %%0!");

    const ui::Font& shared = named.Font();
    Speak(Japanese);
    EXPECT_EQ(&named.Font(), &shared.In(ui::Script::Japanese));
    // Without this the check above would also hold if the Japanese font were the shared one
    // itself.
    EXPECT_NE(&named.Font(), &shared);
}

TEST_F(LocalizerTest, ALabelKeepsItsTextWhileALanguageLoadsAndIsWrittenOnlyForANewParameter) {
    Localizer& localizer = Speak(English);
    // The placeholder %%12 goes with both its digits, and so do the outer spaces. 5%3 has a single
    // sign and %%x no digit, so both stay.
    EXPECT_EQ(Label("share: Text, LabelLocalizationAgent ignoreParameters=true").Text(), "5%3 %%x");

    auto& label = Label("hello: Text, LabelLocalizationAgent");
    // An empty text is still a parameter: it fills the placeholder with nothing.
    AgentOf(label).SetParameter("");
    EXPECT_EQ(label.Text(), "Hello, !");
    label.SetText("by hand");
    // The parameter is the same as before, so the label is not written and keeps the text set by
    // hand.
    AgentOf(label).SetParameter("");
    localizer.SetLanguage(Russian);
    AgentOf(label).SetParameter("Ада");
    // The parameter is new this time, but Russian is still loading. Both take effect together once
    // it is there.
    EXPECT_EQ(label.Text(), "by hand");
    Speak(Russian);
    EXPECT_EQ(label.Text(), "пРИВЕТ, Ада!");
}

TEST_F(LocalizerTest, AnAgentCanBeGivenToAChildAndLeavesAnObjectWithoutALabel) {
    Speak(English);
    auto& panel = game.Show("panel\n  title: Text\n  plain: LabelLocalizationAgent");
    auto& title = panel.Below<ui::TextMesh>("title");
    bool isUndisturbed = false;
    // This routine belongs to the title and has to finish although the title is given an agent
    // while it waits.
    MiscToolsCommon::DelayedExecuteRoutine(title, [&] { isUndisturbed = true; });
    // The title keeps the key of the first call: the second, with pair, changes nothing.
    for (const char* key : {"hello", "pair"}) LabelLocalizationAgent::LocalizeTranformChild(&panel, "title", key);
    LabelLocalizationAgent::LocalizeTranformChild(&panel, "absent");
    game.RunFrames();
    EXPECT_EQ(title.Text(), "Hello, %%0!");
    EXPECT_TRUE(isUndisturbed);
    // An agent on an object without a label is gone after the next frames.
    EXPECT_EQ(panel.Below("plain")->Get<LabelLocalizationAgent>(), nullptr);
    // Without a key an agent goes by the name of its object, so this message would mean that it
    // looked for its text before it was given hello.
    EXPECT_EQ(game.Logged("key 'title' not found"), 0);
}

TEST_F(LocalizerTest, CountdownsShowTheTwoGreatestUnits) {
    Speak(English);
    const struct {
        std::int64_t seconds;
        // The plain form keeps a second unit of zero and the trimmed one drops it, so 3600 gives
        // "1hrs 0min" and "1 hrs". In 3725, which is 3600 + 2 * 60 + 5, both leave out the
        // seconds. A negative time carries its sign in every part that is not zero.
        const char *plain, *trimmed, *full;
    } cases[] = {
        {0, "0min 0sec", "0 min", "0:00:00"},
        {45, "0min 45sec", "0 min 45 sec", "0:00:45"},
        {3600, "1hrs 0min", "1 hrs", "1:00:00"},
        {3725, "1hrs 2min", "1 hrs 2 min", "1:02:05"},
        {90'061, "1days 1hrs", "1 days 1 hrs", "1days 1:01:01"},
        {-61, "-1min -1sec", "-1 min -1 sec", "0:-01:-01"},
    };
    for (const auto& [seconds, plain, trimmed, full] : cases) {
        EXPECT_EQ(Clock::GetTimerString(seconds, false, true), plain);
        EXPECT_EQ(Clock::GetTimerString(seconds, true), trimmed);
        EXPECT_EQ(Clock::GetFullTimerString(seconds), full);
    }
    game.Get<Localizer>().SetLanguage(Japanese);
    // The English units still show, although GetText has no texts to give at this point.
    EXPECT_EQ(Clock::GetTimerString(125), "2min 5sec");  // it is still being read
    Speak(Japanese);
    EXPECT_EQ(Clock::GetTimerString(125), "2分 5秒");
    // In Japanese the last argument asks for Latin letters in place of the characters for the
    // units.
    EXPECT_EQ(Clock::GetTimerString(125, false, true), "2m 5s");
    Speak(Vietnamese);
    // In Vietnamese the unit for days depends on the form, d or ngày, while the one for hours is
    // the same in both.
    EXPECT_EQ(std::pair(Clock::GetTimerString(90'061), Clock::GetTimerString(90'061, true)),
              std::pair("1d 1h"s, "1 ngày 1 h"s));
}

TEST(Clock, CountsWholeSecondsAndDaysFrom1970) {
    // The fraction is cut off, not rounded: 1.9 gives 1.
    EXPECT_EQ(Clock::DateTimeToUnixTimeStamp(Clock::UnixTimeStampToDateTime({1.9})).seconds, 1);
    const engine::UtcTime time = Clock::UnixTimeStampToDateTime({2 * Clock::DAY_SECONDS + 7 * 3600 + 5 * 60 + 9});
    EXPECT_EQ(DateTimeExtensions::GetTimeString(time), "07:05:09");
    EXPECT_EQ(DateTimeExtensions::TotalDays(time), 2);
    // Five seconds before 1970 still count as day 0, not as -1, which rounding down would give.
    EXPECT_EQ(DateTimeExtensions::TotalDays(Clock::UnixTimeStampToDateTime({-5})), 0);
}
