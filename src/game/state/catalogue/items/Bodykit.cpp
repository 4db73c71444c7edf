/*
 * Builds the shops' pattern or decal from its definition and works out its price and bonus text.
 * The constructor copies the values, so a later change of the definition does not reach an
 * existing item. The price depends on the shops' current unit at the time of the call, whereas the
 * text depends on the item's own gains and the player's language.
 */
#include "game/state/catalogue/items/Bodykit.h"

#include "engine/interface/Sprite.h"
#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorEx.h"

Bodykit::Bodykit(const BodykitInEditor& definition, std::string_view markPrefix)
    : SceneShopItem(markPrefix),
      lifetime(definition.lifetime),
      damageGain(definition.damageGain),
      rocketDamageGain(definition.rocketDamageGain),
      speedGain(definition.speedGain),
      armorGain(definition.armorGain),
      rofGain(definition.rofGain),
      magazineGain(definition.magazineGain),
      reloadGain(definition.reloadTimeGain),
      ircmRofGain(definition.ircmRofGain),
      description(definition.description),
      pricesToGroups(definition.pricesToGroups),
      _iconSprite(definition.Owner().Get<ui::Sprite>()) {
    // These fields are inherited, so the initializer list cannot set them. LoadUnblockedMark()
    // runs after them and finds the id in place.
    id = definition.id;
    isHidden = definition.isHidden;
    isVip = definition.isVip;
    isSpecial = definition.isSpecial;
    availabilityLevel = definition.availabilityLevel;
    LoadUnblockedMark();
}

std::optional<Novaru::Core::Prices::Common::Price> Bodykit::Price() const {
    // The group is read only if there is a unit, because CurrentVehicleGroup() dereferences it.
    // Group 0 stands for no unit and fails the range check. Groups count from 1: with three
    // prices, group 3 reads index 2 and group 4 has no price.
    const int group = IShopSelection::CurrentVehicle ? IShopSelection::CurrentVehicleGroup() : 0;
    if (group < 1 || group > std::ssize(pricesToGroups)) return {};
    return pricesToGroups[group - 1];
}

float Bodykit::GetParameterValue(Novaru::Core::UnitsData::Common::UnitParameter parameter) const {
    return Novaru::Core::UPC::UnitParameterCalculatorEx::ExGetParameterValue(*this, parameter);
}

std::string Bodykit::GetBonusesText() const {
    std::vector<std::string> lines;
    const auto add = [&](float value, std::string_view unit, std::string_view key) {
        // A negative value brings its own minus sign, so only the plus has to be added.
        lines.push_back(fmt::format("{}{}{} {}", value > 0 ? "+" : "", engine::ToText(value, "G7"), unit,
                                    Localizer::Instance->GetText(key)));
    };
    // These gains are shares, so 0.03 is shown as +3%. Both kinds of damage use the same text key,
    // so an item with both gets two lines with the same label.
    for (const auto& [gain, key] : {std::pair{damageGain, "ForDamageGain"},
                                    {rocketDamageGain, "ForDamageGain"},
                                    {armorGain, "ForArmorGain"},
                                    {speedGain, "ForSpeedGain"},
                                    {rofGain, "ForROFGain"}})
        if (gain > 0) add(gain * 100, "%", key);
    // The magazine's gain is a number of rounds, hence neither the factor 100 nor a percent sign.
    if (magazineGain > 0) add(magazineGain, "", "forMagazineGain");
    // Tests for any change, because a reload gain may also be negative: -0.1 gives -10%.
    if (reloadGain != 0) add(reloadGain * 100, "%", "forReloadGain");
    return engine::Join(lines, "\n");
}
