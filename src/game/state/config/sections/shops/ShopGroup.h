#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The shops' section of the options as unparsed JSON.
class ShopGroup : public GameDataItemOf<ShopGroup> {
public:
    ShopGroup() : GameDataItemOf("Shop") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::optional<JsonPrefs> ShopJsonPrefs;
};

}  // namespace Novaru::Core::Engine
