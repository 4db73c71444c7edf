#include "game/features/hangar/menu/FuelBarManagerZP.h"

#include "game/state/project/GameIdentity.h"

COMPONENT(FuelBarManagerZP, _spaceBetweenCans, _emptyCanSpriteName, _filledCanSpriteName, _disabledCanSpriteName);

void FuelBarManagerZP::OnWake() {
    if (_emptyFuelCan) MakeCans(*_emptyFuelCan);
    FuelBarManager::OnWake();
}

void FuelBarManagerZP::MakeCans(ui::Sprite& first) {
    const engine::SceneObject& model = first.Owner();
    _fuelBars.emplace_back(&first);
    for (int index = 1; index < GameIdentity::MAX_GAME_FUEL_AMOUNT; ++index) {
        engine::SceneObject& can = model.CopyTo(*model.Parent());
        can.SetName(fmt::format("Can_{:02}", index));
        can.SetPosition(model.Position() + glm::vec3(float(index) * (_fuelCanWidth + _spaceBetweenCans), 0, 0));
        _fuelBars.emplace_back(can.Get<ui::Sprite>());
    }
}

FuelBarManager::Sprites FuelBarManagerZP::GetFuelBonusBars() const {
    auto extra = _fuelBars | std::views::drop(GameIdentity::STANDART_FUEL_CAN_AMOUNT);
    return {extra.begin(), extra.end()};
}

void FuelBarManagerZP::DrawCans(int filled) {
    for (int index = 0; const auto& can : _fuelBars) {
        if (index >= GameIdentity::STANDART_FUEL_CAN_AMOUNT && !HasExtraCans()) can->SetImage(_disabledCanSpriteName);
        else can->SetImage(index < filled ? _filledCanSpriteName : _emptyCanSpriteName);
        ++index;
    }
}
