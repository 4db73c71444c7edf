#pragma once
#include "game/features/hangar/offers/BodykitOffersController.h"
#include "game/state/project/Game.h"

namespace ui {
class TextMesh;
}

namespace Novaru::SubCore::SpecialOffers {

/// The offers of the pattern shop, and the text about the free unit's pattern.
class PatternOffersController : public BodykitOffersController {
public:
    static inline engine::Ref<PatternOffersController> Instance;
    /// The id of the pattern that comes with the free unit, by game.
    static inline const std::map<Identity::Game, int> FreeVehicleCamos{
        {Identity::Game::Marrowgate, 1}, {Identity::Game::Vantorra, 1}, {Identity::Game::Trelmo2, 11}};

protected:
    void OnWake() override;
    void AfterHangarInitMessageHandler() override;
    const engine::Json& OffersList() const override;
    std::shared_ptr<Bodykit> FindItem(int itemId) const override;
    bool IsListed(int itemId) const override;
    ShopOffer& CreateOfferFor(int itemId) override;

private:
    void SetFreePatternDetails();

    engine::Ref<ui::TextMesh> _lblFreeCamo;
    engine::Ref<engine::SceneObject> _freeCamoPlate;  // hidden if the pattern adds no damage
};

}  // namespace Novaru::SubCore::SpecialOffers
