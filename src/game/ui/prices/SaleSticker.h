#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"

/// The sticker that tells of a discount.
class SaleSticker : public engine::Component {
public:
    void SetText(std::string text);
    /// Fills its own format with the values. A format that asks for more is logged, and empties the label.
    template <class... Values> void SetTextWithFormatString(const Values&... values) {
        ShowFormatted(std::array<engine::FormatArgument, sizeof...(Values)>{values...});
    }
    void SetActive(bool active) { _sprSaleSticker->SetActive(active); }

private:
    void ShowFormatted(engine::FormatArguments values);

    engine::Ref<engine::SceneObject> _sprSaleSticker;
    engine::OptionalRef<ui::TextMesh> _lblSaleText;
    std::string _formatString;
};
