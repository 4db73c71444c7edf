#pragma once
#include "game/state/catalogue/items/EntityData.h"
#include "game/state/catalogue/units/data/UnitParameter.h"

namespace Novaru::Core::Crews {

/// A crew of the catalogue: a team that multiplies the armor, damage, speed and rate of fire of the unit it serves.
class CrewInfo : public Shops::EntityData {
public:
    /// A crew's role in a battle.
    NAMED_ENUM_MEMBER(CrewType, int, Killer, Light, Medium, Heavy)

    /// The factors of one level.
    struct CrewInfoGains {
        float GetGain(UnitsData::Common::UnitParameter vehicleParameter) const {
            return parametersGains.at(vehicleParameter);
        }

        UnitsData::Common::ParameterTable parametersGains;
        float ConsumableEffectParametersGain = 0;
        float ConsumableItemParametersGain = 0;
    };
    /// Prices by level or by group.
    using UpgradesPrices = std::map<int, Prices::Common::Price>;

    /// A bad element of a list is logged and left out.
    explicit CrewInfo(const JsonPrefs& crew);

    Shops::ShopItemType Type() const override { return Shops::ShopItemType::Crew; }
    std::string Description() const override { return CrewName; }
    int IconNumber() const { return _iconNumber; }
    std::string HangarShopItemSprite() const;
    bool IsTemporary() const { return LifetimeHours > 0; }
    int CurrentCrewUpgradesMaxLevel() const { return int(_gains.size()); }

    /// The price of upgrading to a level; none if that level cannot be bought.
    std::optional<Prices::Common::Price> GetPriceForNextUpgrade(int nextLevel) const;
    /// The crew's price for a unit of this group, counted from 1.
    std::optional<Prices::Common::Price> GetActualPrice(int group) const;
    std::optional<Prices::Common::Price> GetActualDiscountPrice(int group) const {
        return Discounted(GetActualPrice(group));
    }

    /// The factor of a parameter; 0 if the crew does not change it. An unknown level adds nothing to the base gain.
    float FinalGain(UnitsData::Common::UnitParameter parameter, int upgradesLevel) const;
    float FinalGain(UnitsData::Common::UnitParameter parameter, int upgradesLevel, float& baseValue,
                    float& gainValue) const;
    UnitsData::Common::ParameterTable FinalGains(int upgradesLevel) const;

    std::string CrewName;
    CrewType TypeOfCrew;
    float UpgradePriceRatio;
    float LifetimeHours;  // 0: it serves without limit
    bool IsForAllUnits;
    std::optional<std::vector<int>> TargetIds;  // the units that it serves, unless it serves all

private:
    void ReadGains(const JsonPrefs& crew);
    UpgradesPrices ReadPrices(const JsonPrefs& crew, std::string_view listKey, std::string_view keyField) const;
    void ReportBadElement(std::string_view listKey) const;

    int _iconNumber;
    UnitsData::Common::ParameterTable _baseParams;
    std::map<int, CrewInfoGains> _gains;
    UpgradesPrices _upgradesPricesMap;
    UpgradesPrices _pricesToGroups;  // by the group minus 1
};

}  // namespace Novaru::Core::Crews
