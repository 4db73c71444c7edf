#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/time/TimeStamps.h"

class ProfileInfo;

namespace Novaru::SubCore::SpecialOffers {

class SpecialOfferPrefab;

/// The name of a component's class, without its namespaces.
std::string_view ClassNameOf(const engine::Component& component);

/// One offer: it fills the frame on its object, and hides it when the offer ends.
class SpecialOffer : public engine::Component {
public:
    /// 0 for the bank and VIP.
    int Id() const { return _id; }
    /// Whole seconds until it ends; it is on sale while that is above 0.
    std::int64_t Remain() const;
    /// Whether the player has used up the discounted purchases of its kind.
    virtual bool IsLimited() const { return false; }
    /// Whether the player can take it now, and so sees its frame.
    virtual bool IsOffered() const { return Remain() > 0 && !IsLimited(); }

    /// Shows or hides the frame, and updates what the offer changes in its shop.
    virtual void UpdateItem();
    void SubscribeOnTimer();
    void UnsubscribeFromTimer() { _ticks.End(); }

protected:
    /// Subscribes to the messages that call for an update.
    virtual void DoSubscription();
    virtual void SetBtn();
    virtual void SetPrice() = 0;
    virtual void SetSprite() = 0;
    virtual void SetInfo() = 0;
    virtual void SetOfferSaleSticker() = 0;
    virtual void BtnBuyClickHandler() = 0;
    virtual void OnLanguageChangeMessageHandler();

    void InitializeOfferFrame(UnixTimeStamp endTime, SpecialOfferPrefab& frame);
    /// Buys a product of the store, with the waiting indicator on the frame's button.
    engine::Flow BuyProduct(std::string productId);
    /// Sets the picture when the page opens, not earlier, since some pictures are slow to draw.
    void OnEnabled() override;

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    int _id = 0;
    engine::Ref<SpecialOfferPrefab> _offerFrame;

private:
    void OnTick();

    UnixTimeStamp _endTime;
    engine::Subscription _ticks;
};

}  // namespace Novaru::SubCore::SpecialOffers
