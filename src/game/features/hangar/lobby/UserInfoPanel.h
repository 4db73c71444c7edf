#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"
#include "game/common/status/IStatusSource.h"

class CountingLabel;
class GameData;
class ProfileInfo;
class ProgressBar;
namespace Novaru::Global::Messages {
struct ChangeElementStateRequestMessage;
}

/// Shows who the player is and what they have: level, experience, name, unit, silver and gold.
class UserInfoPanel : public engine::Component, public IStatusSource {
public:
    /// Refreshes everything on the panel except the money.
    void ShowPlayer();
    /// Refreshes the money labels, which count to the new amounts.
    void ShowMoney();
    /// Shows the double-experience label if this unit earns double experience today.
    void SetActiveDoubleExpText(int unitId);
    void HideDoubleExpText() { _doubleExpWrapper->SetActive(false); }
    /// Shows the double-experience indicator if any of the player's units earns it today.
    void ShowDoubleExpIndicator();
    /// Scales the level label for the current language, as Asian fonts need a different size.
    void ScaleLevelForLanguage();

    std::vector<std::string> StatusLines() const override;

protected:
    void OnWake() override;

private:
    void OnStateRequested(const Novaru::Global::Messages::ChangeElementStateRequestMessage& request);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblUserLevel, _lblUserName, _lblVehicleName;
    engine::Ref<CountingLabel> _lblSilver, _lblGold;
    engine::OptionalRef<ui::TextMesh> _experienceLabel;
    engine::Ref<ProgressBar> _userLevelBar;
    engine::Ref<engine::SceneObject> _unitPlate, _doubleExpWrapper, _hasDoubleExpTanksIndicator;
    float _lblUserLevelEuropianFontScale = 1, _lblUserLevelChineseFontScale = 1;
};
