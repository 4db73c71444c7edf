#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"

class ProfileInfo;
namespace Novaru::SubCore {
class SpriteCollectionsContainer;
}
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// The base of a newbie kit's details: shows the price, and sets the buy button's name to the product's id.
class NewbieKitsDetails : public engine::Component {
public:
    void Show(std::shared_ptr<BankKits::NewbieKitModel> kit);

protected:
    /// The key of the line that names the price.
    virtual std::string_view LocalizeKey() const = 0;
    /// Shows what the kit brings.
    virtual void ShowGoods(const BankKits::NewbieKitModel& kit) = 0;

    void OnWake() override;

private:
    void SetupKitsWindows();
    void UpdatePriceLabels();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::Ref<ui::TextMesh>> _kitPriceLabels;
    engine::Ref<ui::TextMesh> _lblDescription;
    engine::Ref<engine::SceneObject> _btnBuyKit;
    std::shared_ptr<BankKits::NewbieKitModel> _newbieKitModel;
};

/// The kit of VIP days.
class VipKitDetails : public NewbieKitsDetails {
public:
    /// A rate of 1.5 is 50 per cent more.
    static int RecalcPercent(float rate) { return engine::ToInt(std::nearbyint((rate - 1) * 100)); }

private:
    std::string_view LocalizeKey() const override { return "lblOneTimeOfferVIP30DaysDetails"; }
    void ShowGoods(const BankKits::NewbieKitModel& kit) override;

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblDescriptionVipOfferDetails1, _lblDescriptionVipOfferDetails2;
};

/// The kit of gold, most of which comes day by day.
class GoldKitDetails : public NewbieKitsDetails {
private:
    std::string_view LocalizeKey() const override { return "lblOneTimeOfferGoldSubscriptionDetails"; }
    void ShowGoods(const BankKits::NewbieKitModel& kit) override;

    engine::Ref<ui::TextMesh> _lblDescriptionGoldOfferDetails1, _lblDescriptionGoldOfferDetails2;
    engine::Ref<ui::TextMesh> _lblGoldKitFullAwardAmount;
};

/// The kit of a soldier with a pattern and a weapon. Each of the three labels lies in a group that shows as a whole.
class VehicleKitDetails : public NewbieKitsDetails {
private:
    std::string_view LocalizeKey() const override { return "lblOneTimeOfferStarterPackDetails"; }
    void ShowGoods(const BankKits::NewbieKitModel& kit) override;
    void ShowVehicle(int unitId);
    void ShowPattern(int patternId);
    void ShowDecal(int decalId);

    engine::Ref<Novaru::SubCore::SpriteCollectionsContainer> _spriteCollections;
    engine::Ref<ui::TextMesh> _vehicleName, _kitPatternStats, _kitDecalStats;
    engine::Ref<ui::Sprite> _kitVehicleImage, _kitPatternImage, _kitDecalImage;
};
