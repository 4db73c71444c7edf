#include "game/features/hangar/promotion/OfferButtonBase.h"

#include <exception>
#include <string>

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/prices/MoneyIcon.h"

using HelpTools::ToColorCodeString;
using Novaru::Global::Messages::OnLanguageChangeMessage;

COMPONENT(OfferButtonBase, _iconUp, _lblGameName, _lblReward, _rewardLine, _moneyIcon, _offerButton, _gameNameTextColor,
          _gameNameColor, _awardTextColor);

void OfferButtonBase::OnWake() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&OfferButtonBase::UpdateElements>(this));
    _offerButton->onClick.Add(engine::On<&OfferButtonBase::OnClick>(this));
}

void OfferButtonBase::SetGame(const Offer& offer) {
    _gameOffer = offer;
    Owner().SetName("btnOffer_" + offer.Id);
    try {
        ShowIcon();
        UpdateElements();
    } catch (const std::exception& failure) {
        Novaru::Core::Analysis::Log::Exception(failure);
    }
}

void OfferButtonBase::UpdateElements() {
    const Localizer& texts = *Localizer::Instance;
    _lblGameName->SetText(texts.GetText("lblNovaruGameOfferName", ToColorCodeString(_gameNameTextColor),
                                        ToColorCodeString(_gameNameColor), _gameOffer.Name));
    const auto& award = _gameOffer.Award;
    _rewardLine->SetActive(award.value > 0);
    if (award.value <= 0) return;
    const auto codeOf = [this](const ui::Color& color) {
        return _lblReward->HasColors() ? ToColorCodeString(color) : std::string();
    };
    _lblReward->SetText(texts.GetText("lblNovaruGameOfferReward", codeOf(_awardTextColor),
                                      codeOf(ProfileInfo::GetMoneySpecificColor(award)), award.ValueFormat_N0()));
    _moneyIcon->SetIsGold(award.currency == Novaru::Core::Prices::Common::PriceCurrency::Gold);
}

void OfferButtonBase::OnClick() {
    if (!RightPanel::Instance || !RightPanel::Instance->IsSwiping()) Clicked.Raise(this);
}
