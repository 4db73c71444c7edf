#pragma once
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// What the bank sells through the store. If the section is missing, the bank sells nothing and the load goes on.
class DonateCatalogGroup : public GameDataItemOf<DonateCatalogGroup> {
public:
    DonateCatalogGroup() : GameDataItemOf("DonateCatalog") {}
    bool TakePrefs(JsonPrefs& options) override {
        DonateCatalogStorage = options.ValueObjectList(ParsingKey());
        ProductCatalog = Bank::Common::ReadProductCatalog(options);
        SetIsSet(true);
        return true;
    }

    engine::Json DonateCatalogStorage = engine::Json::Array();
    Bank::Common::ProductCatalog ProductCatalog;
};

}  // namespace Novaru::Core::Engine
