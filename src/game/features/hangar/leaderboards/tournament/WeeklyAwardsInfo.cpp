/*
 * Reads the prizes of each area from JSON and shows those of one area on a page.
 * AwardsFromJSONPrefs does the reading both for the offer in the game's options and for the prizes
 * that WeeklyAwards finds in the profile. ShowWeeklyAwardsInfoPage remembers the area, fills the
 * lines and then opens the page; the share button later works on the remembered area.
 */
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"
#include "game/features/hangar/leaderboards/tournament/AwardForPlace.h"
#include "game/features/social/ScreenshotSharing.h"
#include "game/state/config/GameData.h"
#include "game/state/config/OptionRecords.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Core::Engine::KeyOf;
using Novaru::Core::Prices::Common::Price;
using Novaru::Global::Messages::PlaySoundMessage;
using NV::Models::WeeklyAward;
using NV::Models::WeeklyAwardsArea;

COMPONENT(WeeklyAwardsInfo, _lblTimer, _playerPlace, _awardsForPlaces, _shareButton, OnShareButtonPress,
          OnOKButtonPress);

static constexpr std::size_t LINE_OF_THE_REST = 3;  // stands for the places 4 to 10

// ---- the prizes on offer

std::optional<WeeklyAwardsArea> WeeklyAwardsInfo::WeeklyAwardAreaFromKey(std::string_view key) {
    return HelpTools::FindEnumValue<WeeklyAwardsArea>(key, true);
}

WeeklyAwardsInfo::AwardsByArea WeeklyAwardsInfo::AwardsFromJSONPrefs(const JsonPrefs& section) {
    AwardsByArea awards;
    for (const WeeklyAwardsArea area : engine::ValuesOf<WeeklyAwardsArea>()) {
        const engine::Json entries = section.ValueObjectList(KeyOf(area));
        for (const engine::Json& entry : entries.Items()) {
            try {
                // Built before awards[area] is touched: an entry that throws then leaves no empty
                // list behind, and FirstAward relies on each list having a front.
                WeeklyAward award(area, JsonPrefs(entry));
                awards[area].push_back(std::move(award));
            } catch (const std::exception& failure) {
                engine::LogWarning("A weekly award is skipped: {}", failure.what());
            }
        }
    }
    return awards;
}

WeeklyAwardsInfo::AwardsByArea WeeklyAwardsInfo::WeeklyAwards() const {
    // Options without this section are read as an empty one.
    return AwardsFromJSONPrefs(_gameData->tournamentAwardsJSONPrefs.value_or(JsonPrefs()));
}

std::optional<Price> WeeklyAwardsInfo::FirstAward(WeeklyAwardsArea area) const {
    const AwardsByArea awards = WeeklyAwards();
    // No value can mean two things: the area has no prizes, or its first one has no price.
    return awards.contains(area) ? awards.at(area).front().Award : std::nullopt;
}

// ---- the page

void WeeklyAwardsInfo::ShowWeeklyAwardsInfoPage(std::optional<int> place, std::string_view area,
                                                std::string_view areaName) {
    const AwardsByArea awards = WeeklyAwards();
    // An unknown key leaves the member empty, and the share button then does nothing.
    _weeklyAwardsAreaKey = WeeklyAwardAreaFromKey(area);
    if (!_weeklyAwardsAreaKey || !awards.contains(*_weeklyAwardsAreaKey)) return;

    ShowArea(area, areaName);
    _playerPlace->Owner().SetActive(place.has_value());
    if (place) _playerPlace->SetParameter(std::to_string(*place));
    ShowPrizes(awards.at(*_weeklyAwardsAreaKey));
    // Removes the time left over from an earlier opening, until ShowTimeLeft is called again.
    ShowTimeLeft("");
    GUIPager::SetActivePage(PAGE, {.AddToHistory = false, .ShowBlackAlphaLayer = true});
}

void WeeklyAwardsInfo::ShowPrizes(const std::vector<WeeklyAward>& prizes) {
    for (std::size_t index = 0; index < _awardsForPlaces.size(); ++index) {
        NV::Models::AwardForPlace& line = *_awardsForPlaces[index];
        line.Owner().SetActive(index < prizes.size());
        if (index < prizes.size())
            line.Show(index == LINE_OF_THE_REST ? "4 - 10" : std::to_string(index + 1), prizes[index].Award);
    }
}

std::string WeeklyAwardsInfo::ShareText(WeeklyAwardsArea area) {
    // For the key "world" the text is looked up as "textTournamentWorldPost".
    return Localizer::Instance->GetText(fmt::format("textTournament{}Post", Capitalized(KeyOf(area))));
}

void WeeklyAwardsInfo::OnShareButtonPress() {
    // While a post is under way, a further press is ignored.
    if (_shareButton->IsPosting() || !_weeklyAwardsAreaKey) return;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    _shareButton->Share(ShareText(*_weeklyAwardsAreaKey));
}

void WeeklyAwardsInfo::OnOKButtonPress() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    GUIPager::Back();
}
