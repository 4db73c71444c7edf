#pragma once
#include "game/features/hangar/bank/kits/rewards/RewardContainer.h"

namespace ui {
class TextMesh;
}

namespace BankKits::BaseKits {

/// The card of one reward in a kit's strip.
class BaseKitDetailsAwardItem : public engine::Component {
public:
    void Initialize(const BaseKit::RewardContainer& reward);
    glm::vec2 GetSize() const { return Owner().Size(); }

private:
    engine::Ref<ui::Sprite> _itemSprite;
    engine::Ref<engine::SceneObject> _maxLimitSize;  // the picture fits into its rectangle
    engine::OptionalRef<ui::TextMesh> _lblCaption;
    engine::Ref<ui::TextMesh> _lblValue;
};

}  // namespace BankKits::BaseKits
