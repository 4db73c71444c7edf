/*
 * Shows a price by switching two groups of sprites according to its currency, then showing the
 * amount. Both groups are set at each update, so the sprites of the previous currency go off when
 * the currency changes.
 */
#include "game/common/scene/MiscToolsCommon.h"
#include "game/ui/prices/PriceRenderer.h"

using Novaru::Core::Prices::Common::PriceCurrency;

/// Shows a price with separate sprites for gold and for silver.
class PriceRendererEx : public PriceRenderer {
protected:
    void UpdateElements() override {
        MiscToolsCommon::SetObjectsActivity(_goldSprites, Price().currency == PriceCurrency::Gold);
        MiscToolsCommon::SetObjectsActivity(_silverSprites, Price().currency == PriceCurrency::Silver);
        ShowAmount();
    }

private:
    std::vector<engine::Ref<ui::Sprite>> _goldSprites, _silverSprites;
};

COMPONENT(PriceRendererEx, _goldSprites, _silverSprites);
