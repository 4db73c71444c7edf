#pragma once
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/prices/Price.h"
#include "game/state/catalogue/kits/KitCommon.h"
#include "game/state/catalogue/kits/LocalizationRecords.h"

namespace Novaru::Core::BankKits::Common {

/// A kit that the server composes of a unit, its gear and money, with texts that the server supplies.
class BaseKitModelCommon : public KitCommon {
public:
    using KitCommon::KitCommon;

    /// Updates the members that the record contains. If it contains a duration, the sale starts now. Throws for a
    /// malformed value.
    void RefreshData(const engine::Json& record);

    std::string Name;
    std::string ItemId;
    std::string FakeItemId;  // the product whose price is shown as the old one
    std::string UnitId;
    std::string CamouflageId;
    std::string DecalId;
    std::string CrewId;
    std::string DecorationId;
    std::string Gold;
    std::string Silver;
    std::string Vip;
    int Profit = 0;             // in percent
    std::int64_t Duration = 0;  // of the sale, in seconds
    bool Infinite = false;
    std::int64_t PaymentDuration = 0;
    int MaxPurchaseCount = 0;
    std::optional<Prices::Common::Price> PriceToDisplay;
    std::optional<Prices::Common::Price> DailyPayment;
    std::map<Localization::Common::LocalizationLanguage, Common::LocalizationRecords> LocalizationRecords;

private:
    void RefreshTexts(const JsonPrefs& record);
    void SetupILimitedKit_Data();
    void SetUp_LocalizationRecords(const JsonPrefs& record);
};

}  // namespace Novaru::Core::BankKits::Common
