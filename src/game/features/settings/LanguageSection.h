#pragma once
#include "game/common/exchange/Services.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/features/settings/SettingsSection.h"

class Localizer;
namespace ui {
class TextMesh;
}

/// The language selector with its two arrows. A change applies at once, before the settings are submitted.
class LanguageSection : public SettingsSection {
public:
    void Load() override;
    void Store() override;

private:
    using LocalizationLanguage = Novaru::Core::Localization::Common::LocalizationLanguage;

    void NextLanguage() { Step(1); }
    void PreviousLanguage() { Step(-1); }
    void Step(int by);
    void SetLanguage(LocalizationLanguage language);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Localizer> _localizer;
    engine::Ref<ui::TextMesh> _lblLanguage;
    int _languageIndex = 0;
};
