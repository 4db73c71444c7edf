#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/CutName.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/report/PlayerStat.h"

/// Applies the settings that the players of a battle share: their names, and whether their flags are hidden.
class PeerSettings : public engine::Component {
protected:
    void OnWake() override {
        BattleProperties::OnPlayerSettings->Add(engine::On<&PeerSettings::ChangePlayerSettings>(this));
    }

private:
    void ChangePlayerSettings(int playerId, const std::string& settings);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};

COMPONENT(PeerSettings);

/// The text is "Marlow, True". Without its second part the flag is shown.
void PeerSettings::ChangePlayerSettings(int playerId, const std::string& settings) {
    VehicleController* unit = BattleController::FindVehicle(playerId);
    if (!unit || settings.empty()) return;
    const auto parts = engine::Split(settings, ',');
    unit->data.playerName = CutName(parts.at(0));
    unit->data.hideMyFlag = parts.size() > 1 && engine::Trim(parts[1]) == "True";
    unit->Statistics().playerName = unit->data.playerName;
    unit->Statistics().countryCode = unit->data.hideMyFlag ? "" : unit->data.country;
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::FlagSettingsChangedMessage{});
}
