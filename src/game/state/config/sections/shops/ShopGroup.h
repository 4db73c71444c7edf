#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// What the options say to the shops, left unread.
class ShopGroup : public GameDataItemOf<ShopGroup> {
public:
    ShopGroup() : GameDataItemOf("Shop") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::optional<JsonPrefs> ShopJsonPrefs;
};

}  // namespace Novaru::Core::Engine
