#pragma once
#include "game/common/exchange/Services.h"
#include "game/state/project/quality/MaterialSwitcher.h"

/// A material switcher that switches by itself whenever the player's quality level changes.
class MaterialSwitcherAuto : public engine::Component {
public:
    void Switch();

protected:
    void OnInjected() override;
    void OnEnabled() override { Switch(); }

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<MaterialSwitcher::Setting> _settings;
    int _currentGraphicsLevel = 0;
};

/// Only names two materials, so that they stay loaded with its object.
class SimpleMaterialSwither : public engine::Component {
    engine::MaterialPointer _winPhoneMaterial, _placeForMaterial;
};
