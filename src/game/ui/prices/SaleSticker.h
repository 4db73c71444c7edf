#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"

/// A sticker that advertises a discount.
class SaleSticker : public engine::Component {
public:
    void SetText(std::string text);
    /// Formats the label's text with the values. If the format needs more values, it logs that and empties the label.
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
