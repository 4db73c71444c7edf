#pragma once
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/prices/Price.h"
#include "game/features/hangar/bank/kits/models/AbstractKit.h"
#include "game/state/catalogue/kits/LocalizationRecords.h"

namespace Novaru::SubCore {
class SpriteCollectionsContainer;
}

namespace BankKits::BaseKit {

class RewardContainer;

/// A kit whose goods, texts and picture the server chooses. Each load of the profile makes new models.
class BaseKitModel : public AbstractKit {
public:
    using Language = Novaru::Core::Localization::Common::LocalizationLanguage;
    using Texts = Novaru::Core::BankKits::Common::LocalizationRecords;

    using AbstractKit::AbstractKit;

    /// Applies the keys that the record has; "duration" counts from now. Throws at a value of the wrong type.
    void RefreshData(const engine::Json& record);
    /// Fills Rewards from the kit's record.
    void CollectAndValidateRewards(const engine::Json& record,
                                   const Novaru::SubCore::SpriteCollectionsContainer& spriteCollections);

    // In the player's language, or else in English. Languages with a font of their own get English texts.
    std::string GetCurrentLocalizedTitle() const;
    std::string GetCurrentLocalizedPhrase() const { return GetText(&Texts::Body); }
    std::string GetCurrentUrlForBackgroundSprite() const;

    bool operator==(const BaseKitModel& other) const { return ItemId() == other.ItemId(); }

    std::string Name;
    std::string FakeItemId;                         // the product whose price is shown as the old one
    int UnitId = 0, CamouflageId = 0, DecalId = 0;  // 0 is none
    int Gold = 0, Silver = 0;
    int Vip = 0;     // days
    int Profit = 0;  // the advertised discount, in per cent
    bool Infinite = false;
    int PaymentDuration = 0, MaxPurchaseCount = 0;
    std::optional<Novaru::Core::Prices::Common::Price> PriceToDisplay, DailyPayment;
    std::vector<std::pair<Language, Texts>> LocalizationRecords;
    std::vector<std::shared_ptr<RewardContainer>> Rewards;

    bool NeedToShow() const { return _needToShow; }
    void SetNeedToShow(bool needToShow) { _needToShow = needToShow; }

private:
    void ReadLocalizationRecords(const engine::Json& records);
    std::string TextIn(Language language, std::string Texts::* field) const;
    std::string GetText(std::string Texts::* field) const;

    bool _needToShow = true;
};

}  // namespace BankKits::BaseKit
