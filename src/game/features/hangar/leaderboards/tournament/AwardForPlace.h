#pragma once
#include "engine/interface/Ui.h"
#include "game/common/prices/Price.h"

class LabelLocalizationAgent;

namespace NV::Models {

/// A line of the tournament's pages: a place, and the coin and amount of its prize.
class AwardForPlace : public engine::Component {
public:
    /// A prize without a price shows neither coin nor amount.
    void Show(std::string place, const std::optional<Novaru::Core::Prices::Common::Price>& award);

private:
    engine::Ref<LabelLocalizationAgent> _awardPlace;
    engine::Ref<ui::TextMesh> _awardAmount;
    engine::Ref<ui::Sprite> _moneyIcon;
};

}  // namespace NV::Models
