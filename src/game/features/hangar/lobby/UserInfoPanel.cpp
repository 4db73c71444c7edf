#include "game/features/hangar/lobby/UserInfoPanel.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/indicators/ProgressBar.h"
#include "game/ui/prices/CountingLabel.h"

using Novaru::Global::Messages::ChangeElementStateRequestMessage;

COMPONENT(UserInfoPanel, _lblUserLevel, _lblUserName, _lblVehicleName, _lblSilver, _lblGold, _experienceLabel,
          _userLevelBar, _unitPlate, _doubleExpWrapper, _hasDoubleExpTanksIndicator, _lblUserLevelEuropianFontScale,
          _lblUserLevelChineseFontScale);

namespace {
float LevelProgress(const ProfileInfo& profile) {
    const int span = profile.NextExperience() - profile.PrevExperience();
    return span == 0 ? 1 : float(profile.Experience() - profile.PrevExperience()) / float(span);
}

/// In the player's language, if that has the catalogue's name as a key.
std::string CurrentUnitName() {
    if (!Shop::CurrentVehicle) return "";
    const std::string& key = Shop::CurrentVehicle->Info().vehicleName;
    return Localizer::Instance->ContainsKey(key) ? Localizer::Instance->GetText(key) : engine::Replace(key, "_", " ");
}
}  // namespace

void UserInfoPanel::OnWake() {
    _messageBrokerGlobal->Receive<ChangeElementStateRequestMessage>().Subscribe(
        engine::On<&UserInfoPanel::OnStateRequested>(this));
}

/// A tutorial's arrow needs the place of the unit's name.
void UserInfoPanel::OnStateRequested(const ChangeElementStateRequestMessage& request) {
    if (request.ForMe(typeid(UserInfoPanel))) _unitPlate->SetActive(request.State);
}

void UserInfoPanel::ShowPlayer() {
    _lblUserLevel->SetText(std::to_string(_profileInfo->Level()));
    _lblVehicleName->SetText(CurrentUnitName());
    _lblUserName->SetText(_profileInfo->PlayerName());
    _userLevelBar->SetPercentage(LevelProgress(*_profileInfo));
    if (_experienceLabel)
        _experienceLabel->SetText(engine::ToText(_profileInfo->Experience(), "N0", _gameData->cultureInfo));
}

void UserInfoPanel::ShowMoney() {
    _lblGold->SetValue(_profileInfo->Gold());
    _lblSilver->SetValue(_profileInfo->Silver());
}

void UserInfoPanel::SetActiveDoubleExpText(int unitId) {
    _doubleExpWrapper->SetActive(std::ranges::count(_profileInfo->doubleExpVehicles, unitId) > 0);
}

void UserInfoPanel::ShowDoubleExpIndicator() {
    _hasDoubleExpTanksIndicator->SetActive(!_profileInfo->doubleExpVehicles.empty());
}

void UserInfoPanel::ScaleLevelForLanguage() {
    const bool isAsian = Localizer::IsAsianFont(Localizer::Instance->Language());
    const float scale = isAsian ? _lblUserLevelChineseFontScale : _lblUserLevelEuropianFontScale;
    _lblUserLevel->Owner().SetScale({scale, scale, 1});
    _lblVehicleName->SetText(CurrentUnitName());
}

std::vector<std::string> UserInfoPanel::StatusLines() const {
    return {fmt::format("player: level={} experience={} silver={} gold={}", _profileInfo->Level(),
                        _profileInfo->Experience(), _profileInfo->Silver(), _profileInfo->Gold())};
}
