#pragma once
#include <string>
#include <string_view>

namespace ui {
class TextMesh;
}

/// What the store's products cost in real money.
namespace PriceLocalizationAgent {

/// The store's own price once it is ready, until then the catalogue's. A currency sign that the label cannot draw gives
/// way to the currency's code.
std::string GetLocalizedString(std::string_view productId, const ui::TextMesh& label);

}  // namespace PriceLocalizationAgent
