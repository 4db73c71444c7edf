#pragma once
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"

class GameData;
class Localizer;
class ProfileInfo;

/// Updates the top panel's time-dependent labels: the fuel, and the wait for the next can.
class TopPanelCaptions : public engine::Component {
protected:
    void OnWake() override;

private:
    void Show();
    std::string NextCanText() const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<Localizer> _localizer;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblFuel, _lblNextCan;
};
