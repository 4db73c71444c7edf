/*
 * Turns the raw values of a kit's record into rewards and works out what each one shows. A table
 * drives this: a row holds the record's key, the caption and three functions, which check the
 * value, name the picture and write the value's text. ValidateData runs the check and builds the
 * container, whose getters later go through the same row. Items are looked up by id again when a
 * text is needed, so the functions also handle an item that is no longer found.
 */
#include "game/features/hangar/bank/kits/rewards/RewardContainer.h"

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

using Novaru::Core::Bank::Common::NovaruProduct;
using enum SpecialOfferType;
namespace CrewsExtensions = Novaru::Core::Crews::CrewsExtensions;

namespace {

constexpr std::string_view VIP_SPRITE_PREFIX = "vip", SPITE_PREFIX_CREW = "crew_preview_";
constexpr double MIN_DAYS_FOR_INFINITE_DECAL = 9999;  // compared with hours

// An empty text after the lookup counts as missing, so a translation that is empty also gives way
// to the fixed text.
std::string TextOr(std::string_view key, std::string_view fixedText) {
    std::string text;
    Novaru::Core::Ex::LocalizerEx::ExTryGetText(*Localizer::Instance, key, text);
    return text.empty() ? std::string(fixedText) : text;
}

bool AnyAmount(int) { return true; }
// Find is a template argument, not a captured value, so that the result still fits the plain
// function pointer in RewardKind.
template <auto Find> bool IsInCatalogue(int id) { return Find(id) != nullptr; }
std::string NoPicture(const RewardContainer&) { return {}; }
std::string NoValue(int) { return {}; }

// ---- money and VIP time

/// The picture of the bank's lot with the nearest amount.
std::string MoneySprite(const RewardContainer& reward) {
    using enum NovaruProduct::ProductType;
    // The gold and the silver row share this function, so the reward's type decides which lots are
    // searched.
    const auto type = reward.RewardOfferType() == GoldOffer ? Gold : Silver;
    std::vector<const NovaruProduct*> lots;
    // Lots without a price are left out here, because the steps below read Price without a check.
    for (const auto& [id, product] : GameData::Instance->productCatalog)
        if (product.IsActive && product.Price && product.Type == type) lots.push_back(&product);
    if (lots.empty()) return {};

    // Widened to 64 bits, so the difference from the reward's value cannot overflow an int.
    const auto amountOf = [](const NovaruProduct* lot) { return std::int64_t(lot->Price->value); };
    // Largest amount first, because a lot's position in this order becomes the number in the
    // fallback name. The stable sort keeps lots of equal amount in the catalogue's order.
    std::ranges::stable_sort(lots, std::greater(), amountOf);
    // With lots of 1000, 500 and 100, a reward of 400 is 600, 100 and 300 away, so index 1 wins. A
    // reward of 300 is equally far from 500 and 100; the first one found wins, which is the
    // larger.
    const auto nearest =
        std::ranges::min_element(lots, {}, [&](auto* lot) { return std::abs(amountOf(lot) - reward.Value()); });
    // A lot's own picture name has priority. Otherwise the name is built from the price's sprite
    // and the index, so index 1 gives a name ending in "_1".
    if (!(*nearest)->SpriteName.empty()) return (*nearest)->SpriteName;
    return fmt::format("{0}_{1}", (*nearest)->Price->SpriteName(), nearest - lots.begin());
}

std::string Amount(int value) {
    return MiscTools::GetCultureSpecificFormatOfNumber(value, GameData::Instance->cultureInfo);
}

// Takes the first name that contains the prefix at any place, so the collection's order decides.
// The number of days plays no part.
std::string VipSprite(const RewardContainer& reward) {
    if (!reward.SpriteCollection()) return {};
    for (const std::string& name : reward.SpriteCollection()->SpriteNames())
        if (name.contains(VIP_SPRITE_PREFIX)) return name;
    return {};
}

std::string Days(int value) { return fmt::format("{0} {1}", value, Localizer::Instance->GetText("TimeDays")); }

// ---- items of the catalogue

template <auto Find> std::string BodykitSprite(const RewardContainer& reward) {
    const auto item = Find(reward.Value());
    if (!item) return {};
    return item->IconSprite() ? item->IconSprite()->ImageName() : item->IdString();
}

std::string RentTime(const Bodykit& item) {
    return Clock::GetTimerString(engine::ToInt<std::int64_t>(std::nearbyint(item.lifetime * Clock::HOUR_SECONDS)));
}

std::string PatternTime(int id) {
    const auto pattern = PatternPool::Find(id);
    return pattern ? RentTime(*pattern) : "";
}

std::string DecalTime(int id) {
    const auto decal = DecalPool::Find(id);
    // A lifetime above the limit counts as unlimited and shows no time: 9999 still gives a text,
    // 10000 gives none.
    return decal && decal->lifetime <= MIN_DAYS_FOR_INFINITE_DECAL ? RentTime(*decal) : "";
}

std::string CrewSprite(const RewardContainer& reward) {
    const auto crew = CrewsExtensions::FindInfo(reward.Value());
    return crew ? std::string(SPITE_PREFIX_CREW) + crew->HangarShopItemSprite() : "";
}

std::string ServiceTime(int id) {
    const auto crew = CrewsExtensions::FindInfo(id);
    // A crew that is not temporary has no service time to show, so its value stays empty.
    if (!crew || !crew->IsTemporary()) return {};
    return Clock::GetTimerString(engine::ToInt<std::int64_t>(CrewsExtensions::GetSecondsServiceTime(*crew)));
}

/// While crews are switched off, no crew is found, so kits have no crew rewards.
constexpr RewardKind KINDS[] = {
    {"gold", "RewardContainerGold", GoldOffer, "lblGoldMode", "GOLD", AnyAmount, MoneySprite, Amount},
    {"silver", "RewardContainerSilver", SilverOffer, "lblSilverMode", "SILVER", AnyAmount, MoneySprite, Amount},
    {"vip", "RewardContainerVip", VipOffer, "lblVipMode", "VIP DAY('S)", AnyAmount, VipSprite, Days},
    {"tankId", "RewardContainerVehicle", VehicleOffer, "", "", IsInCatalogue<VehiclePool::Find>, NoPicture, NoValue},
    {"camouflageId", "RewardContainerCamo", PatternOffer, "lblPattern", "CAMOUFLAGE", IsInCatalogue<PatternPool::Find>,
     BodykitSprite<PatternPool::Find>, PatternTime},
    {"decalId", "RewardContainerDecal", DecalOffer, "lblDecal", "DECAL", IsInCatalogue<DecalPool::Find>,
     BodykitSprite<DecalPool::Find>, DecalTime},
    {"crewId", "RewardContainerCrew", CrewOffer, "lblCrewUpper", "COMMANDER", IsInCatalogue<CrewsExtensions::FindInfo>,
     CrewSprite, ServiceTime}};

}  // namespace

// The rows have static storage, which the containers rely on: each keeps a pointer to its row, not
// a copy.
std::span<const RewardKind> RewardContainer::Kinds() { return KINDS; }

Reward RewardContainer::ValidateData(const RewardKind& kind, const engine::Json& rawValue,
                                     const Collections& collections) {
    int value = 0;
    // The order matters: the value means something only after a successful conversion, and the
    // kind's check sees only numbers from 1 up.
    if (!ConvertJson(rawValue, value) || value < 1 || !kind.exists(value)) return nullptr;
    return std::make_shared<RewardContainer>(kind, value, collections);
}

// Worked out at the first call and then kept, so later changes in the catalogue do not alter it.
// An empty result is not remembered, so a reward without a picture repeats the search at each
// call.
const std::string& RewardContainer::SpriteName() const {
    if (_spriteName.empty()) _spriteName = _kind->spriteName(*this);
    return _spriteName;
}

std::string RewardContainer::GetCaption() const {
    // The vehicle row has no caption of its own, so the name comes from the pool. The description
    // serves both as the key and as the text to fall back on.
    if (_kind->type != VehicleOffer) return TextOr(_kind->captionKey, _kind->fixedCaption);
    const auto unit = VehiclePool::Find(_value);
    return unit ? TextOr(unit->Description(), unit->Description()) : "";
}

}  // namespace BankKits::BaseKit
