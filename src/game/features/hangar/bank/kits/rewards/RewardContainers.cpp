/*
 * Implements the kinds of reward as classes. Each ValidateData hands its offer type and its check
 * to Make, which returns either null or a container of that class. The other methods turn the
 * stored value into a caption, a value text and a picture's name. Gold and silver share the last
 * two through RewardContainerMoney, while the catalogue kinds look up their item by id at each
 * call and return an empty text if it is not found.
 */
#include "game/features/hangar/bank/kits/rewards/RewardContainers.h"

#include "engine/interface/Sprite.h"
#include "game/common/data/JsonConversion.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"

namespace BankKits::BaseKit {

using engine::Json;
using Novaru::Core::Bank::Common::NovaruProduct;
using enum SpecialOfferType;
namespace CrewsExtensions = Novaru::Core::Crews::CrewsExtensions;

namespace {

constexpr std::string_view VIP_SPRITE_PREFIX = "vip", SPITE_PREFIX_CREW = "crew_preview_";
constexpr double MIN_DAYS_FOR_INFINITE_DECAL = 9999;  // compared with hours

bool AnyAmount(int) { return true; }

// The common path of the ValidateData functions. Only the truth of what exists returns counts, so
// it can be a predicate or a pool's Find that returns something like a pointer.
template <class Kind>
Reward Make(SpecialOfferType type, const Json& rawValue, const RewardContainer::Collections& collections, auto exists) {
    int value = 0;
    // The tests run from left to right, so a lookup is never asked for an id of 0 or below, nor
    // for a value that failed to convert.
    if (!ConvertJson(rawValue, value) || value < 1 || !exists(value)) return nullptr;
    return std::make_shared<Kind>(type, value, collections);
}

// The fixed text steps in whenever the lookup leaves the text empty, so a caption is blank only if
// both are.
std::string TextOr(std::string_view key, std::string_view fixedText) {
    std::string text;
    Novaru::Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, key, text);
    return text.empty() ? std::string(fixedText) : text;
}

// The lifetime counts hours, and the timer's text needs whole seconds: 0.5 hours become 1800.
// Rounding to the nearest second comes before the conversion to an integer.
std::string RentTime(const Bodykit& item) {
    return Clock::GetTimerString(engine::ToInt<std::int64_t>(std::nearbyint(item.lifetime * Clock::HOUR_SECONDS)));
}

// An item without an icon sprite is shown under its id, so the picture's collection is searched by
// that name.
std::string IconName(const Bodykit& item) {
    return item.IconSprite() ? item.IconSprite()->ImageName() : item.IdString();
}

}  // namespace

// ---- money and VIP time

std::string RewardContainerMoney::GetSpriteName() const {
    using enum NovaruProduct::ProductType;
    std::vector<const NovaruProduct*> lots;
    // Only active lots of the reward's own currency compete. The test for a price must stay,
    // because the sort and the name below read Price unchecked.
    for (const auto& [id, product] : GameData::Instance->productCatalog)
        if (product.IsActive && product.Price && product.Type == (RewardOfferType() == GoldOffer ? Gold : Silver))
            lots.push_back(&product);
    if (lots.empty()) return {};

    // The 64-bit type keeps the subtraction below from overflowing.
    const auto amountOf = [](const NovaruProduct* lot) { return std::int64_t(lot->Price->value); };
    // The descending order gives each lot its number for the built name: 0 for the largest amount,
    // 1 for the next.
    std::ranges::stable_sort(lots, std::greater(), amountOf);
    // With lots of 2000, 800 and 200, a reward of 250 is 1750, 550 and 50 away, so index 2 is
    // chosen. For 500 the last two are both 300 away, and the earlier one, 800, is taken.
    const auto nearest =
        std::ranges::min_element(lots, {}, [&](auto* lot) { return std::abs(amountOf(lot) - Value()); });
    if (!(*nearest)->SpriteName.empty()) return (*nearest)->SpriteName;
    // Reached only if the lot names no picture itself. Index 2 then gives the price's sprite name
    // followed by "_2".
    return fmt::format("{0}_{1}", (*nearest)->Price->SpriteName(), nearest - lots.begin());
}

std::string RewardContainerMoney::GetFriendlyUserValueString() const {
    return MiscTools::GetCultureSpecificFormatOfNumber(Value(), GameData::Instance->cultureInfo);
}

Reward RewardContainerGold::ValidateData(const Json& rawValue, const Collections& collections) {
    // Money has no entry in the catalogue to look up, so each amount from 1 up passes.
    return Make<RewardContainerGold>(GoldOffer, rawValue, collections, AnyAmount);
}

std::string RewardContainerGold::GetCaption() const { return TextOr("lblGoldMode", "GOLD"); }

Reward RewardContainerSilver::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerSilver>(SilverOffer, rawValue, collections, AnyAmount);
}

std::string RewardContainerSilver::GetCaption() const { return TextOr("lblSilverMode", "SILVER"); }

Reward RewardContainerVip::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerVip>(VipOffer, rawValue, collections, AnyAmount);
}

std::string RewardContainerVip::GetCaption() const { return TextOr("lblVipMode", "VIP DAY('S)"); }

std::string RewardContainerVip::GetFriendlyUserValueString() const {
    return fmt::format("{0} {1}", Value(), Localizer::Instance->GetText("TimeDays"));
}

std::string RewardContainerVip::GetSpriteName() const {
    // Without a collection there are no names to search, and the reward has no picture.
    if (!SpriteCollection()) return {};
    for (const std::string& name : SpriteCollection()->SpriteNames())
        if (name.contains(VIP_SPRITE_PREFIX)) return name;
    return {};
}

// ---- items of the catalogue

Reward RewardContainerVehicle::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerVehicle>(VehicleOffer, rawValue, collections, VehiclePool::Find);
}

std::string RewardContainerVehicle::GetCaption() const {
    const auto unit = VehiclePool::Find(Value());
    // The description is the key and the fallback at once, so a unit without a translation still
    // shows its description.
    return unit ? TextOr(unit->Description(), unit->Description()) : "";
}

Reward RewardContainerCamo::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerCamo>(PatternOffer, rawValue, collections, PatternPool::Find);
}

std::string RewardContainerCamo::GetCaption() const { return TextOr("lblPattern", "CAMOUFLAGE"); }

// Unlike a decal, a pattern has no limit above which the time is left out, so each one that is
// found gets a text.
std::string RewardContainerCamo::GetFriendlyUserValueString() const {
    const auto pattern = PatternPool::Find(Value());
    return pattern ? RentTime(*pattern) : "";
}

std::string RewardContainerCamo::GetSpriteName() const {
    const auto pattern = PatternPool::Find(Value());
    return pattern ? IconName(*pattern) : "";
}

Reward RewardContainerDecal::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerDecal>(DecalOffer, rawValue, collections, DecalPool::Find);
}

std::string RewardContainerDecal::GetCaption() const { return TextOr("lblDecal", "DECAL"); }

std::string RewardContainerDecal::GetFriendlyUserValueString() const {
    const auto decal = DecalPool::Find(Value());
    // The limit itself still counts as rented: a lifetime of 9999 shows a time, a longer one
    // leaves the text empty.
    return decal && decal->lifetime <= MIN_DAYS_FOR_INFINITE_DECAL ? RentTime(*decal) : "";
}

std::string RewardContainerDecal::GetSpriteName() const {
    const auto decal = DecalPool::Find(Value());
    return decal ? IconName(*decal) : "";
}

Reward RewardContainerCrew::ValidateData(const Json& rawValue, const Collections& collections) {
    return Make<RewardContainerCrew>(CrewOffer, rawValue, collections, CrewsExtensions::FindInfo);
}

std::string RewardContainerCrew::GetCaption() const { return TextOr("lblCrewUpper", "COMMANDER"); }

std::string RewardContainerCrew::GetFriendlyUserValueString() const {
    const auto crew = CrewsExtensions::FindInfo(Value());
    // The null test must come first, since the second test reads the crew. A crew that is not
    // temporary gets no time.
    if (!crew || !crew->IsTemporary()) return {};
    return Clock::GetTimerString(engine::ToInt<std::int64_t>(CrewsExtensions::GetSecondsServiceTime(*crew)));
}

std::string RewardContainerCrew::GetSpriteName() const {
    const auto crew = CrewsExtensions::FindInfo(Value());
    // The prefix is added only for a crew that is found, so the prefix alone never passes for a
    // picture's name.
    return crew ? std::string(SPITE_PREFIX_CREW) + crew->HangarShopItemSprite() : "";
}

}  // namespace BankKits::BaseKit
