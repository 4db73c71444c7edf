/*
 * Fills one prize line, which can be reused for different prizes, so the coin is switched on or
 * off on each call.
 */
#include "game/features/hangar/leaderboards/tournament/AwardForPlace.h"

#include "game/common/localization/LabelLocalizationAgent.h"

COMPONENT(NV::Models::AwardForPlace, _awardPlace, _awardAmount, _moneyIcon);

void NV::Models::AwardForPlace::Show(std::string place,
                                     const std::optional<Novaru::Core::Prices::Common::Price>& award) {
    _awardPlace->SetParameter(std::move(place));
    _awardAmount->SetText(award ? award->ValueFormat_N0() : "");
    _moneyIcon->Owner().SetActive(award.has_value());
    // Without a prize the old image stays on the hidden icon.
    if (award) _moneyIcon->SetImage(award->SpriteName());
}
