#pragma once
#include "engine/Engine.h"

class NewbieKitsDetails;
namespace BankKits {
class NewbieKitModel;
namespace BaseKit {
class BaseKitInfoPage;
class BaseKitModel;
}  // namespace BaseKit
}  // namespace BankKits

/// Opens the details page of any kit, for the bank and for the shops.
class KitsDetails : public engine::Component {
public:
    static constexpr std::string_view BASEKIT_PAGENAME = "BaseKit_details";
    static constexpr std::string_view BASEKIT_WITHOUTUNIT_PAGENAME = "BaseKitWithoutUnit";
    static inline engine::Ref<KitsDetails> Instance;

    /// Null is ignored.
    static void Show(const std::shared_ptr<BankKits::NewbieKitModel>& kit);
    static void Show(const std::shared_ptr<BankKits::BaseKit::BaseKitModel>& kit);

protected:
    void OnWake() override {
        if (!Instance) Instance = this;
    }

private:
    engine::Ref<NewbieKitsDetails> _vipKitOffer, _goldKitOffer, _vehicleKitOffer;
    engine::Ref<BankKits::BaseKit::BaseKitInfoPage> _baseKitOffer, _baseKitOfferWithoutUnit;
};
