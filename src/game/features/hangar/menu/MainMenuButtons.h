/*
 * Gives other code direct access to seven scene objects held by one component. Each accessor
 * dereferences its field, so that field must be set before the call. The accessors are const, yet
 * the objects they return can be changed.
 */
#pragma once
#include "engine/Engine.h"

/// The buttons of the main menu that the tutorials point at.
class MainMenuButtons : public engine::Component {
public:
    engine::SceneObject& VehicleShopBtn() const { return *_vehicleShopBtn; }
    engine::SceneObject& ModuleShopBtn() const { return *_moduleShopBtn; }
    engine::SceneObject& PatternShopBtn() const { return *_patternShopBtn; }
    engine::SceneObject& DecalShopBtn() const { return *_decalShopBtn; }
    engine::SceneObject& GoToBattleBtn() const { return *_goToBattleBtn; }
    engine::SceneObject& BackBtn() const { return *_backBtn; }
    engine::SceneObject& DrawerBtn() const { return *_drawerBtn; }

private:
    engine::Ref<engine::SceneObject> _vehicleShopBtn, _moduleShopBtn, _patternShopBtn, _decalShopBtn, _goToBattleBtn,
        _backBtn, _drawerBtn;
};
