#include "engine/interface/TextMesh.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"
#include "game/features/hangar/bank/kits/views/KitLot.h"
#include "game/features/hangar/bank/kits/views/KitsDetails.h"

namespace BankKits {

/// The lot of a newbie kit. It stays when its time has run out, until the server withdraws the kit.
class GoodsKit : public KitLot {
private:
    void UpdateDataModel() override {
        if (_lblDisplayedAmount && Kit()->ItemId() == NewbieKitModel::GOLD_KIT)
            _lblDisplayedAmount->SetText(std::to_string(KitAs<NewbieKitModel>()->displayedAmount));
    }
    void CountDown() override { ShowTimeRemains(); }
    void ShowDetails() {
        PlayClickSound();
        KitsDetails::Show(KitAs<NewbieKitModel>());
    }

    engine::OptionalRef<ui::TextMesh> _lblDisplayedAmount;
};

}  // namespace BankKits

using BankKits::GoodsKit;

COMPONENT(GoodsKit, _lblDisplayedAmount, ShowDetails);
