/*
 * Loads the texts of one language at a time and serves them to labels and callers. OnWake chooses
 * the language and starts a load, and SetLanguage starts another when the language changes. The
 * load fills _locDictionary, then CompleteLoad opens the texts, updates the registered agents and
 * publishes the change. While _loaded is false, lookups give nothing and new agents are only put
 * on the lists.
 */
#include "game/common/localization/Localizer.h"

#include "engine/input/KeyNames.h"
#include "engine/interface/Batch.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/LanguageFile.h"
#include "game/common/localization/LocalizationFontAgent.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "platform/Device.h"

using Novaru::Core::Analysis::Log;
using namespace Novaru::Core::Localization::Common;
using enum LocalizationLanguage;

COMPONENT(Localizer);

namespace {

/// Converts a name such as "Russian (Russia)" to its language.
std::optional<LocalizationLanguage> LanguageOf(const std::optional<engine::Culture>& culture) {
    if (!culture) return {};
    const std::string name = culture->EnglishName();
    // For "Russian (Russia)" the bracket is at 8, which leaves "Russian " to be trimmed. Without a
    // bracket, find returns npos and substr keeps the whole name.
    return engine::FromName<LocalizationLanguage>(engine::Trim(std::string_view(name).substr(0, name.find('('))));
}

/// The text "keySpace" names the space bar.
void NameKeys(const LanguageFile::Texts& texts) {
    auto& names = *engine::translatedKeys;
    // Names of the previous language must go, since the new one may lack some of the keys.
    names.clear();
    for (const engine::Key key : engine::ValuesOf<engine::Key>())
        if (const auto text = texts.find(fmt::format("key{}", engine::NameOf(key))); text != texts.end())
            names.emplace(key, text->second);
}

}  // namespace

void Localizer::CheckInstance() {
    // The first instance stays. Injection and waking both call this, so Instance is set by
    // whichever comes first.
    if (!Instance) Instance = this;
}

void Localizer::OnWake() {
    CheckInstance();
    if (_loaded) return;
    _language = GetStartLanguage();
    LoadDictionaryHandler();
}

// ---- which language

LocalizationLanguage Localizer::GetStartLanguage() const {
    const auto ofGamesService =
        _myGamesData ? LanguageOf(engine::Culture::Named(_myGamesData->Locale())) : std::nullopt;
    // The games service's locale takes precedence over the device, provided that its language is
    // one of the game's.
    return ofGamesService ? *ofGamesService : GetDefaultLanguage();
}

// Tries the device's code, then the social network, then the culture's English name, and ends with
// English. A device set to "en-US" has no code in the table, so it gets Russian on the two
// networks and English elsewhere.
LocalizationLanguage Localizer::GetDefaultLanguage() {
    const std::string& locale = platform::Device().locale;
    const auto culture = engine::Culture::Named(locale);
    if (!culture) {
        engine::LogInfo("Can`t get default language: the locale '{}' is unknown", locale);
    } else if (const auto ofDevice = LanguageOfDevice(culture->ThreeLetterLanguage())) {
        return *ofDevice;
    }
    if (SocialSettings::PlatformOdnoklassniki() || SocialSettings::PlatformVkontakte()) return Russian;
    return LanguageOf(culture).value_or(English);
}

// Also true for Vietnamese, which has a script of its own in the table.
bool Localizer::IsAsianFont(LocalizationLanguage language) { return TraitsOf(language).script != ui::Script::Shared; }

void Localizer::SetLanguage(LocalizationLanguage language) {
    if (std::exchange(_language, language) != language) LoadDictionaryHandler();
}

// ---- loading

void Localizer::LoadDictionaryHandler() {
    // Two loads running at once would both write _locDictionary and _loaded, so the earlier one is
    // cancelled first.
    _ctsLoadDictionary.Cancel();
    LoadDictionaryAsync(_ctsLoadDictionary.Token());
}

engine::Flow Localizer::LoadDictionaryAsync(engine::CancelToken) {
    _loaded = false;
    // A copy, because _language can change during the read while the path and the parser's
    // messages must keep naming the same file.
    LocalizationLanguage language = _language;
    auto content = co_await engine::Resources::ReadAsync(LanguageFile::PathOf(language));

    // A missing file does not stop the load, since the game waits for it: the previous or the English texts are used.
    if (!content) Log::Error("Can't read the language file " + LanguageFile::PathOf(language), true);
    // English is read only when there are no texts at all. _language stays as chosen, so
    // Language() and the font still follow the player's choice.
    if (!content && !_locDictionary) {
        language = English;
        content = co_await engine::Resources::ReadAsync(LanguageFile::PathOf(language));
    }
    if (content) _locDictionary = std::make_shared<LanguageFile::Texts>(LanguageFile::Parse(*content, language));
    // Runs even if both reads failed; otherwise _loaded would stay false.
    CompleteLoad();
}

void Localizer::CompleteLoad() {
    // Must come before UpdateAgents, because GetTextWith returns empty strings until it is set.
    // The message goes out last, when the labels have been updated.
    _loaded = true;
    if (_locDictionary) NameKeys(*_locDictionary);
    UpdateAgents();
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::OnLanguageChangeMessage{});
}

void Localizer::UpdateAgents() {
    const ui::Batch oneLayoutPass;
    // The font comes before the texts. The loop runs over a copy of the list, so an agent added or
    // removed meanwhile does not invalidate the iteration.
    LoadFont();
    for (const auto& agent : std::vector(_agents))
        if (agent) engine::Guard(*agent, "LocalizeLabel", [&] { agent->LocalizeLabel(); });
}

void Localizer::LoadFont() {
    const ui::Script script = TraitsOf(_language).script;
    // The first load always passes, since an empty optional equals no script. A switch from
    // Russian to German stops here, as both use `Shared`.
    if (std::exchange(_currentFontData, script) == script) return;
    ui::Font::Prefer(script);
    for (const auto& agent : std::vector(_fontAgents))
        if (agent) agent->SetFontData(script);
}

// ---- texts

const std::string* Localizer::Find(std::string_view key) const {
    // The returned pointer leads into the dictionary and is valid only until the next load
    // replaces it, so callers copy the text.
    if (!_locDictionary) return nullptr;
    const auto found = _locDictionary->find(key);
    return found == _locDictionary->end() ? nullptr : &found->second;
}

bool Localizer::ContainsKey(std::string_view key) const { return _loaded && !key.empty() && Find(key); }

std::string Localizer::GetTextWith(std::string_view key, std::span<const std::string> parameters) const {
    if (!_loaded) {
        DT::LogWarning("Localization is not loaded. Trying to get value for key '{0}'", key);
        return {};
    }
    const std::string* found = Find(key);
    // An empty text counts as missing here, although ContainsKey accepts it.
    if (!found || found->empty()) {
        DT::LogError("Localization: key '{0}' not found.", key);
        return {};
    }
    std::string text = *found;
    // Each pass works on the result of the previous one: "%%0 of %%1" with "3" and "5" becomes "3
    // of %%1", then "3 of 5".
    for (std::size_t index = 0; index < parameters.size(); ++index)
        text = engine::Replace(text, fmt::format("%%{}", index), parameters[index]);
    return text;
}

bool Novaru::Core::Ex::LocalizerEx::ExTryGetText(const Localizer& localizer, std::string_view key, std::string& text) {
    if (!localizer.ContainsKey(key)) return false;
    text = localizer.GetText(key);
    return true;
}

// ---- agents

void Localizer::AddLabelAgent(LabelLocalizationAgent& agent) {
    _agents.emplace_back(&agent);
    // An agent that joins during a load gets its text from UpdateAgents instead.
    if (_loaded) agent.LocalizeLabel();
}

void Localizer::RemoveLabelAgent(LabelLocalizationAgent& agent) { std::erase(_agents, &agent); }

void Localizer::AddFontAgent(LocalizationFontAgent& agent) {
    _fontAgents.emplace_back(&agent);
    if (_loaded) agent.SetFontData(_currentFontData);
}

void Localizer::RemoveFontAgent(LocalizationFontAgent& agent) { std::erase(_fontAgents, &agent); }
