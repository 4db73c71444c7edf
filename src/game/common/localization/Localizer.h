#pragma once
#include "engine/Engine.h"
#include "engine/text/Format.h"

class LabelLocalizationAgent;
class LocalizationFontAgent;
namespace ui {
enum class Script : int;
}
namespace LanguageFile {
struct Texts;
}
namespace NV {
class IMailRuData;
}
namespace Novaru::Core::Localization::Common {
enum class LocalizationLanguage : int;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Provides the texts of the player's language, and updates labels and their fonts when the language changes.
class Localizer : public engine::Component {
public:
    using LocalizationLanguage = Novaru::Core::Localization::Common::LocalizationLanguage;

    static inline engine::Ref<Localizer> Instance;

    /// Picks the start language from the device's locale and the social network.
    static LocalizationLanguage GetDefaultLanguage();
    static bool IsAsianFont(LocalizationLanguage language);

    LocalizationLanguage Language() const { return _language; }
    /// Switches the language. Its texts load within a few frames; an OnLanguageChangeMessage announces them.
    void SetLanguage(LocalizationLanguage language);
    /// False while a language is being read: there are no texts then.
    bool Loaded() const { return _loaded; }
    /// The script that the language is written in; none before the first load.
    std::optional<ui::Script> CurrentFontData() const { return _currentFontData; }

    /// Returns the text with "%%0", "%%1"... replaced by the parameters. A missing text is logged and returned as
    /// empty.
    template <class... Args> std::string GetText(std::string_view key, const Args&... parameters) const {
        return GetTextWith(key, std::array<std::string, sizeof...(Args)>{engine::ToText(parameters)...});
    }
    /// An overload for an optional first parameter: if that is empty, the placeholders are left unfilled.
    template <class First, class... Args>
    std::string GetText(std::string_view key, const std::optional<First>& first, const Args&... others) const {
        return first ? GetText(key, *first, others...) : GetText(key);
    }
    std::string GetTextWith(std::string_view key, std::span<const std::string> parameters) const;
    /// Whether the loaded language has the key, even with an empty text.
    bool ContainsKey(std::string_view key) const;

    void AddLabelAgent(LabelLocalizationAgent& agent);
    void RemoveLabelAgent(LabelLocalizationAgent& agent);
    void AddFontAgent(LocalizationFontAgent& agent);
    void RemoveFontAgent(LocalizationFontAgent& agent);

protected:
    void OnInjected() override { CheckInstance(); }
    void OnWake() override;

private:
    void CheckInstance();
    LocalizationLanguage GetStartLanguage() const;
    void LoadDictionaryHandler();
    engine::Flow LoadDictionaryAsync(engine::CancelToken token);
    void CompleteLoad();
    void UpdateAgents();
    void LoadFont();
    const std::string* Find(std::string_view key) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::InjectIfBound<NV::IMailRuData> _myGamesData;

    LocalizationLanguage _language{};
    std::shared_ptr<const LanguageFile::Texts> _locDictionary;  // none before the first load
    bool _loaded = false;
    std::optional<ui::Script> _currentFontData;
    engine::CancelSource _ctsLoadDictionary;
    std::vector<engine::Ref<LabelLocalizationAgent>> _agents;
    std::vector<engine::Ref<LocalizationFontAgent>> _fontAgents;
};

namespace Novaru::Core::Ex::LocalizerEx {

/// Leaves `text` unchanged if the localizer does not have the key.
bool ExTryGetText(const Localizer& localizer, std::string_view key, std::string& text);

}  // namespace Novaru::Core::Ex::LocalizerEx
