#pragma once
#include "engine/interface/Sprite.h"

/// A row of the scene's tables of notices and of effect icons.
struct BonusData {
    std::string name, locKey, sprite;
    glm::vec3 spriteScale{2, 2, 1};
    std::vector<engine::Ref<engine::SceneObject>> objectsToActivate{};
    engine::OptionalRef<ui::Sprite> icon{};  // shows the row's image in place of the usual one

    /// The last row of that name; null if there is none.
    static const BonusData* Find(const std::vector<BonusData>& rows, std::string_view name) {
        const auto found = std::ranges::find(rows.rbegin(), rows.rend(), name, &BonusData::name);
        return found == rows.rend() ? nullptr : &*found;
    }
};

RECORD(BonusData, name, locKey, sprite, spriteScale, objectsToActivate, icon);
