#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/state/project/GameIdentity.h"

/// Zephrine's fuel bar: twelve sprites, each with the picture of a filled, an empty or a locked can.
class FuelBarManagerZP : public FuelBarManager {
public:
    Sprites GetFuelBonusBars() const override {
        auto extra = _fuelBars | std::views::drop(GameIdentity::STANDART_FUEL_CAN_AMOUNT);
        return {extra.begin(), extra.end()};
    }

protected:
    void OnWake() override {
        if (_emptyFuelCan) MakeCans(*_emptyFuelCan);
        FuelBarManager::OnWake();
    }
    void DrawCans(int filled) override {
        for (int index = 0; const auto& can : _fuelBars) {
            if (index >= GameIdentity::STANDART_FUEL_CAN_AMOUNT && !HasExtraCans())
                can->SetImage(_disabledCanSpriteName);
            else can->SetImage(index < filled ? _filledCanSpriteName : _emptyCanSpriteName);
            ++index;
        }
    }

private:
    void MakeCans(ui::Sprite& first) {
        const engine::SceneObject& model = first.Owner();
        _fuelBars.emplace_back(&first);
        for (int index = 1; index < GameIdentity::MAX_GAME_FUEL_AMOUNT; ++index) {
            engine::SceneObject& can = model.CopyTo(*model.Parent());
            can.SetName(fmt::format("Can_{:02}", index));
            can.SetPosition(model.Position() + glm::vec3(float(index) * (_fuelCanWidth + _spaceBetweenCans), 0, 0));
            _fuelBars.emplace_back(can.Get<ui::Sprite>());
        }
    }

    float _spaceBetweenCans = 0;
    std::string _emptyCanSpriteName = "fuel_empty", _filledCanSpriteName = "fuel_filled",
                _disabledCanSpriteName = "fuel_disabled";
    Sprites _fuelBars;
};

COMPONENT(FuelBarManagerZP, _spaceBetweenCans, _emptyCanSpriteName, _filledCanSpriteName, _disabledCanSpriteName);
