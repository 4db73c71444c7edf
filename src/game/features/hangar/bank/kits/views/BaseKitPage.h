#pragma once
#include "game/features/hangar/bank/kits/models/BaseKitModel.h"
#include "game/features/hangar/bank/kits/views/KitLot.h"

class SpriteFromUrl;

namespace BankKits::BaseKit {

/// The lot of a base kit: its title, picture, money and countdown. It deletes the kit when its time is up.
class BaseKitPage : public KitLot {
protected:
    BaseKitModel& Model() const { return dynamic_cast<BaseKitModel&>(*Kit()); }
    virtual void UpdateElements();
    virtual void UpdateAwards();
    virtual void TimeIsUp();

    void OnInjected() override;

private:
    void UpdateDataModel() override { UpdateElements(); }
    void CountDown() override;
    void UpdateHeader();
    void ShowDetails();

    engine::OptionalRef<ui::TextMesh> _lblHeader, _lblGoldAward, _lblSilverAward, _lblVipAward;
    engine::OptionalRef<SpriteFromUrl> _spriteFromUrl;
};

}  // namespace BankKits::BaseKit
