#pragma once
#include "../lobby/InHangar.h"
#include "backend/World.h"
#include "engine/text/Format.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"

/// A veteran on his way into the unit shop.
struct InShop : InHangar {
    InShop() { Veteran(); }

    void Open() { Take("--until menu --click btnShopWindow"); }
    /// Changes the server's catalogue entry of a unit, before the game starts.
    void SetInCatalogue(std::size_t unitId, const char* key, const engine::Json& value) {
        server.Visit([&](backend::World& world) {
            world.options.Edit("TanksData").Edit("tanks").Edit(unitId - 1).Set(key, value);
        });
    }
    engine::Json Account() { return server.ProfileOf(Profile().profileId); }

    /// The ids of the models on the stand.
    static std::vector<int> Stand() {
        std::vector<int> ids;
        for (const auto& model : HangarVehiclesHolder::Instance->HangarVehicles())
            if (model->Owner().IsActive()) ids.push_back(model->IdFromObjectName());
        return ids;
    }
    /// The visible texts of an object, separated by "|".
    static std::string Texts(const engine::SceneObject& object) {
        return engine::Join(object.GetAllBelow<ui::TextMesh>() | std::views::transform(&ui::TextMesh::Text), "|");
    }
    static std::string Cell(int unitId) { return Texts(VehicleShop::FindCell(unitId)->Owner()); }
    static std::string Box() { return Texts(*MenuController::Instance->Owner().Below("shopBoxes")); }
};
