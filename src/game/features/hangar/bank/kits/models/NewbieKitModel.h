#pragma once
#include "game/features/hangar/bank/kits/models/AbstractKit.h"
#include "game/state/catalogue/kits/ContentKits.h"

namespace BankKits {

/// A starter kit. Later records update it in place, so its views stay attached.
class NewbieKitModel : public AbstractKit {
public:
    using Content = Novaru::Core::BankKits::Common::Content;
    using KitsType = Novaru::Core::BankKits::Common::KitsType;

    static constexpr std::string_view VIP_KIT = "novaru.vip_kit", GOLD_KIT = "novaru.gold_kit",
                                      VEHICLE_KIT = "novaru.vehicle_kit";
    /// The gold that the gold kit brings at once.
    static constexpr int GOLD_KIT_INAPP_CURRENCY_VAL = 100;

    using AbstractKit::AbstractKit;

    /// Values that are missing or do not convert are set to their defaults.
    void Update(const engine::Json& record);
    bool NeedToShow() const { return _needToShow; }
    void SetNeedToShow(bool needToShow);
    bool HasContent() const { return !content.empty(); }
    /// The name of its details page.
    std::string Page() const { return fmt::format("{0}_details", PrefabName()); }
    /// The path of its lot's template.
    std::string PrefabPath() const;

    engine::Event<bool> OnNeedToShowChanged;
    KitsType type = KitsType::Newbie;
    std::map<Content, int> content;  // ids of the catalogue
    int displayedAmount = 0, dailyReward = 0;

private:
    void ReadContent(const engine::Json& entries);

    bool _needToShow = false;
};

}  // namespace BankKits
