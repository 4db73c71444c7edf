#pragma once
#include "engine/interface/controls/TextInput.h"
#include "game/features/loading/Waiting.h"
#include "game/features/settings/SettingsSection.h"

class GameData;
class PriceRenderer;
namespace Novaru::Core::Network {
class NetworkError;
namespace ServerSystem {
class INetworkProcessor;
}
}  // namespace Novaru::Core::Network

/// Shows the player's nickname and the price of renaming. Only the server can change it, so nothing is stored here.
class NicknameSection : public SettingsSection {
public:
    void Load() override;
    void ShowPrice();

    /// The name as it is currently typed in the field.
    const std::string& PlayerName() const { return _nickName->Text(); }
    bool IsChanged() const;
    /// Gives whether the server has accepted the name. Shows the waiting indicator until it answers; a second name is
    /// ignored meanwhile.
    engine::Task<bool> Send(std::string name, engine::Outlives = {});

private:
    void OnNickChanged(engine::Ref<ui::TextInput> input);
    engine::Flow SendToBank();
    void OnRefused(const Novaru::Core::Network::NetworkError& error);

    engine::Inject<GameData> _gameData;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Ref<ui::TextInput> _nickName;
    engine::Ref<PriceRenderer> _nickChangePrice;
    engine::Ref<engine::SceneObject> _lblFirstNickFree;
    std::optional<Waiting> _waiting;
};
