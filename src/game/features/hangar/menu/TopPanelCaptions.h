#pragma once
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"

class GameData;
class Localizer;
class ProfileInfo;

/// The words of the top panel that change with time: the fuel, the wait for the next can, what is left of VIP.
class TopPanelCaptions : public engine::Component {
protected:
    void OnWake() override;

private:
    void Show();
    std::string NextCanText() const;
    std::string VipText() const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<Localizer> _localizer;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblFuel, _lblNextCan, _lblVipTime;
};
