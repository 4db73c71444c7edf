#pragma once

#include "engine/graphics/models/Material.h"

class GameData;
namespace engine {
class MeshRenderer;
}

/// Dresses a unit in an outline while it is marked, and in a blinking rim light while it is invulnerable.
class VehicleMarker : public engine::Component {
public:
    /// Ignored in the marker's first half second.
    void SetMarkedStatus(bool status);
    /// In the marker's first half second it takes effect when that is over.
    void SetInvulnerableGraphic(bool status);

protected:
    void OnWake() override { SetUp(); }
    void OnFrame() override;

private:
    enum class Look { Normal, Marked, Invulnerable };
    struct Dressed {
        engine::Ref<engine::MeshRenderer> renderer;
        engine::MaterialPointer normal, worn;
    };

    engine::Flow SetUp();
    void Show(Look look);
    void Undress();
    engine::MaterialPointer MakeMaterial(const engine::MaterialPointer& normal) const;
    float OutlineWidth() const;
    ui::Color RimColor() const;
    void OnZoomStateChanged(bool isZoom);

    engine::Inject<GameData> _gameData;
    std::vector<Dressed> _vehicleRenderers;
    /// The worn materials by the normal ones, so that renderers which shared one still do.
    std::map<engine::MaterialPointer, engine::MaterialPointer> _materials;
    Look _look = Look::Normal;
    float _invulnerableTimeGone = 0;
    bool _initialized = false, _marked = false, _invulnerable = false, _isZoomed = false;
};
