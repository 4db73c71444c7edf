/*
 * Shows the chosen language and applies it as soon as an arrow is pressed. Only Store writes it to
 * the profile, so loading again brings the stored language back. An index is the numeric value of
 * the language's enumerator.
 */
#include "game/features/settings/LanguageSection.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(LanguageSection, _lblLanguage, NextLanguage, PreviousLanguage);

namespace {

/// Index 0 is no language.
constexpr int FIRST_INDEX = 1;

// The enum's values must run from 0 without gaps: with 12 of them, the last index is 11.
int LastIndex() { return int(engine::ValuesOf<Localizer::LocalizationLanguage>().size()) - 1; }

}  // namespace

void LanguageSection::Load() {
    const int index = _profileInfo->LanguageIndex;
    if (index < FIRST_INDEX) return SetLanguage(Localizer::GetDefaultLanguage());
    if (index <= LastIndex()) return SetLanguage(LocalizationLanguage(index));

    Log::Error(fmt::format("Wrong languageIndex <{0}> was received from server! Set Language To English!", index));
    SetLanguage(LocalizationLanguage::English);
}

void LanguageSection::Store() { _profileInfo->LanguageIndex = _languageIndex; }

void LanguageSection::Step(int by) {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::SmallArrow});
    // Wraps at both ends: if the last index is 11, a step forward from 11 gives 12 and becomes 1,
    // and a step back from 1 gives 0 and becomes 11.
    int index = _languageIndex + by;
    if (index > LastIndex()) index = FIRST_INDEX;
    if (index < FIRST_INDEX) index = LastIndex();
    SetLanguage(LocalizationLanguage(index));
}

void LanguageSection::SetLanguage(LocalizationLanguage language) {
    _languageIndex = int(language);
    _lblLanguage->SetText(std::string(engine::NameOf(language)));
    _localizer->SetLanguage(language);
}
