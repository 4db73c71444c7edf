#include "game/ui/prices/PriceRendererEx.h"

#include "game/common/scene/MiscToolsCommon.h"

COMPONENT(PriceRendererEx, _goldSprites, _silverSprites);

using Novaru::Core::Prices::Common::PriceCurrency;

void PriceRendererEx::UpdateElements() {
    MiscToolsCommon::SetObjectsActivity(_goldSprites, Price().currency == PriceCurrency::Gold);
    MiscToolsCommon::SetObjectsActivity(_silverSprites, Price().currency == PriceCurrency::Silver);
    ShowAmount();
}
