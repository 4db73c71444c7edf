#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/leaderboards/AreaWindow.h"
#include "game/state/catalogue/rewards/IWeeklyAwardsInfo.h"

class GameData;
class LabelLocalizationAgent;
class ScreenshotSharing;
namespace NV::Models {
class AwardForPlace;
}

/// The tournament's page: the prizes of one area, the player's place there, and the time left.
class WeeklyAwardsInfo : public AreaWindow, public IWeeklyAwardsInfo {
public:
    using AwardsByArea = std::map<NV::Models::WeeklyAwardsArea, std::vector<NV::Models::WeeklyAward>>;

    static constexpr std::string_view PAGE = "WeeklyAwardsInfo";
    static inline engine::Ref<WeeklyAwardsInfo> Instance;

    /// The area with this key, in any letter case.
    static std::optional<NV::Models::WeeklyAwardsArea> WeeklyAwardAreaFromKey(std::string_view key);
    /// The awards under the areas' keys. One that cannot be read is skipped, and an area without any is left out.
    static AwardsByArea AwardsFromJSONPrefs(const JsonPrefs& section);
    /// What is posted about an area's tournament.
    static std::string ShareText(NV::Models::WeeklyAwardsArea area);

    /// Reads the prizes on offer anew from the latest options.
    AwardsByArea WeeklyAwards() const;
    std::optional<Novaru::Core::Prices::Common::Price> FirstAward(NV::Models::WeeklyAwardsArea area) const override;
    /// Opens the page, unless the area has no prizes.
    void ShowWeeklyAwardsInfoPage(std::optional<int> place, std::string_view area, std::string_view areaName);
    void ShowTimeLeft(std::string text) { _lblTimer->SetText(std::move(text)); }

protected:
    void OnWake() override { Instance = this; }

private:
    void ShowPrizes(const std::vector<NV::Models::WeeklyAward>& prizes);
    void OnShareButtonPress();
    void OnOKButtonPress();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Ref<ui::TextMesh> _lblTimer;
    engine::Ref<LabelLocalizationAgent> _playerPlace;
    std::vector<engine::Ref<NV::Models::AwardForPlace>> _awardsForPlaces;
    engine::Ref<ScreenshotSharing> _shareButton;

    std::optional<NV::Models::WeeklyAwardsArea> _weeklyAwardsAreaKey;
};
