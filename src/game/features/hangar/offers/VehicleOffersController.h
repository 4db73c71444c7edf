#pragma once
#include "game/features/hangar/offers/ListedOffersController.h"

class VehicleInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::ProjectLayer {
class ProjectData;
}

namespace Novaru::SubCore::SpecialOffers {

/// The units that are on sale, and the page about the unit that is given away.
class VehicleOffersController : public ListedOffersController {
public:
    static inline engine::Ref<VehicleOffersController> Instance;

    /// The discounted price of a unit; none if it is not on sale, or while the hangar has no offers.
    static std::optional<Price> SalePriceOf(int unitId);

    void ShowFreeVehicleDetails();
    void OnRecieveFreeVehicleClick();
    void OnCancelRecieveFreeVehicleClick();

protected:
    void OnWake() override;
    void AfterHangarInitMessageHandler() override;
    void ParseOffers() override;
    std::optional<Price> GetOfferPrice(const JsonPrefs& entry) const override;
    bool IsAdvertised(const SpecialOffer& offer) const override;

private:
    static const VehicleInfo* FindListedUnit(int unitId);
    void SetFreeVehicleDetails();
    void OnProfileLoaded();
    static void HideFreeVehicleFrames();

    engine::Inject<ProjectLayer::ProjectData> _projectData;
    engine::Ref<ui::TextMesh> _lblFreeTankDetails;
    engine::Ref<ui::Sprite> _sprFreeUnit;
};

}  // namespace Novaru::SubCore::SpecialOffers
