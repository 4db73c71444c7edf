#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Shops {

/// The store's product that buys an item directly for real money.
struct DirectInAppData {
    explicit DirectInAppData(const JsonPrefs& item) : InAppId(item.ValueString("innapId")) {}
    /// None for an item that names no product.
    static std::optional<DirectInAppData> CreateOrNull(const JsonPrefs& item);

    bool IsAvailableFromStore() const;

    std::string InAppId;
};

}  // namespace Novaru::Core::Shops
