#pragma once
#include "engine/graphics/models/Material.h"
#include "game/common/exchange/Services.h"

/// Gives its object's renderer one of several materials, a row for each: `+ settings minGraphicsLevel=2 material=...`.
class MaterialSwitcher : public engine::Component {
public:
    /// The material for this quality level and those above it.
    struct Setting {
        int minGraphicsLevel = 0;
        engine::MaterialPointer material;
    };

    /// Below every setting's level the material stays.
    void Switch(int graphicsLevel);

private:
    std::vector<Setting> _settings;
};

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
