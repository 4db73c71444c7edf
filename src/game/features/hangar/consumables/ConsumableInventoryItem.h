#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/Services.h"

class GameData;
class ProfileInfo;

/// Shows one battle slot. A click empties it.
class ConsumableInventoryItem : public engine::Component {
public:
    bool IsEmpty() const { return _id < 0; }
    void SetId(int id);

private:
    void ClickRemoveSelf();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::SceneObject> _countWrapper, _emptyCell;
    engine::Ref<ui::TextMesh> _lblCount;
    engine::Ref<ui::Sprite> _sprite;
    int _id = -1;
};
