// How the profile's money is shown.
#include "engine/interface/TextMesh.h"
#include "game/common/math/HelpTools.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"

using namespace Novaru::Core::Prices::Common;
using Novaru::ProjectLayer::Project;

namespace {

/// The colour of a currency in one interface, each channel from 0 to 255.
struct MoneyColor {
    Interface interface;
    PriceCurrency currency;
    float red, green, blue;
};
constexpr MoneyColor MONEY_COLORS[] = {
    {Interface::Marrowgate, PriceCurrency::Gold, 210, 135, 55},
    {Interface::Marrowgate, PriceCurrency::Silver, 130, 175, 175},
};

constexpr float KEEP_ALPHA = -1;

constexpr int GOLD_PER_HEAP = 5;
constexpr int SILVER_PER_HEAP = 1000;
constexpr int LARGEST_HEAP = 5;

}  // namespace

ui::Color ProfileInfo::GetMoneySpecificColor(const Price& price) {
    for (const auto& [interface, currency, red, green, blue] : MONEY_COLORS)
        if (interface == Project::CurInterface() && currency == price.currency)
            return {red / 255, green / 255, blue / 255};
    return {};
}

void ProfileInfo::SetMoneySpecificColorIfCan(ui::TextMesh* label, const std::optional<Price>& price,
                                             float customAlpha) {
    if (!label || !price || !label->HasColors()) return;
    label->SetColor({1, 1, 1, HelpTools::Approximately(customAlpha, KEEP_ALPHA) ? label->Color().a : customAlpha});
    label->SetText(HelpTools::ToColorCodeString(GetMoneySpecificColor(*price)) + label->Text());
}

std::string ProfileInfo::GetBankSpriteByPriceRange(const Price& price) {
    if (price.value < 0) return "gold_0";
    const bool isGold = price.currency == PriceCurrency::Gold;
    const int heap = std::min((price.value - 1) / (isGold ? GOLD_PER_HEAP : SILVER_PER_HEAP), LARGEST_HEAP);
    return fmt::format("{}_{}", isGold ? "gold" : "silver", heap);
}
