/*
 * Fills one reward card from a reward container: the object's name, the picture scaled into its
 * limit, the value and the caption, which a card may lack.
 */
#include "game/features/hangar/bank/kits/rewards/BaseKitDetailsAwardItem.h"

#include "engine/interface/TextMesh.h"
#include "game/common/presentation/Pictures.h"

using BankKits::BaseKits::BaseKitDetailsAwardItem;

COMPONENT(BaseKitDetailsAwardItem, _itemSprite, _maxLimitSize, _lblCaption, _lblValue);

void BaseKitDetailsAwardItem::Initialize(const BaseKit::RewardContainer& reward) {
    Owner().SetName(reward.Id());
    const SpriteCollection* pictures = reward.SpriteCollection();
    if (pictures && pictures->Show(*_itemSprite, reward.SpriteName()))
        _itemSprite->Owner().SetSize(MiscToolsCommon::GetLimitedSpriteSize(_maxLimitSize.Get(), _itemSprite.Get()));
    else _itemSprite->Owner().SetActive(false);

    // The value is set first, because the caption is switched on here only when the value's text
    // turns out empty, as it does for a vehicle.
    _lblValue->SetText(reward.GetFriendlyUserValueString());
    if (!_lblCaption) return;
    _lblCaption->SetText(reward.GetCaption());
    if (_lblValue->Text().empty()) _lblCaption->Owner().SetActive(true);
}
