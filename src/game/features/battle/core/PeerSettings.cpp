#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/CutName.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/core/BattleProperties.h"
#include "game/features/battle/units/VehicleController.h"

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
    unit->SetPlayerSettings(CutName(parts.at(0)), parts.size() > 1 && engine::Trim(parts[1]) == "True");
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::FlagSettingsChangedMessage{});
}
