/*
 * Keeps the sections of the options as typed objects and gives each a named accessor. The
 * constructor registers the sections once; every load then goes through the same objects in list
 * order, and the accessors hand out references to them. Ownership and order lie in _dataItemsList,
 * while _sectionsByType only points to the objects it owns, so both must be filled together. The
 * section classes are merely declared here, so code that uses a section's members has to include
 * that section's own header.
 */
#pragma once
#include "game/state/config/GameDataItem.h"

// These two are declared in the global namespace, unlike the ones below. Declaring them inside
// Novaru::Core::Engine would create different, undefined classes that hide these.
class TournamentAwardsGroup;
class WheelOfFortuneGroup;

namespace Novaru::Core::Engine {

class AdsServicesGroup;
class AdsVideoSettingsGroup;
class BonusItemsGroup;
class BonusesDataGroup;
class BotSettingsGroup;
class BroadcastMessengerGroup;
class ChatGroup;
class ClanSettingsGroup;
class ClientLocalizationGroup;
class CrewsGroup;
class DailyBattleBonusGroup;
class DailyBonusGroup;
class DailyTasksGroup;
class DiscountOfferItemsGroup;
class DonateCatalogGroup;
class GameDataGroup;
class HangarControllerGroup;
class KitsGroup;
class LeagueGroup;
class MailruGCGroup;
class MapsGroup;
class MatchmakerSettingsGroup;
class NovaruOfferGroup;
class PhotonSettingsGroup;
class PlatoonsGroup;
class ProfileInfoSectionGroup;
class PushwooshSettingsGroup;
class RedirectProfileGroup;
class ShopGroup;
class SocialPlatformsGroup;
class SocialSettingsGroup;
class TapjoySettingsGroup;
class UnitsDataGroup;
class VIPRenewalGroup;

/// One typed object for each section of the options. A load refills them in place, so references stay valid.
class GameDataContainer : public engine::Service {
public:
    // Creates all sections at once, so the accessors already work before the first load and then
    // return the sections as their constructors left them.
    GameDataContainer();

    /// Reads the sections in order from a reader positioned at "options". False if a mandatory section is missing, or
    /// if the token is cancelled between two sections. A section that throws ends the load with an OptionsError.
    engine::Task<bool> LoadServerOptions(JsonPrefs options, engine::CancelToken token = {});
    /// In the order in which they are read.
    const std::vector<std::unique_ptr<GameDataItem>>& DataItemsList() const { return _dataItemsList; }

    // The accessors are const but return mutable references, so a holder of a const container can
    // still change a section. Each call looks the section up by its type.
    GameDataGroup& GameData() const { return Section<GameDataGroup>(); }
    VIPRenewalGroup& VIPRenewal() const { return Section<VIPRenewalGroup>(); }
    BonusesDataGroup& BonusesData() const { return Section<BonusesDataGroup>(); }
    HangarControllerGroup& HangarController() const { return Section<HangarControllerGroup>(); }
    SocialSettingsGroup& SocialSettings() const { return Section<SocialSettingsGroup>(); }
    DonateCatalogGroup& DonateCatalog() const { return Section<DonateCatalogGroup>(); }
    DiscountOfferItemsGroup& DiscountOfferItems() const { return Section<DiscountOfferItemsGroup>(); }
    KitsGroup& Kits() const { return Section<KitsGroup>(); }
    DailyBonusGroup& DailyBonus() const { return Section<DailyBonusGroup>(); }
    BotSettingsGroup& BotSettings() const { return Section<BotSettingsGroup>(); }
    MatchmakerSettingsGroup& MatchmakerSettings() const { return Section<MatchmakerSettingsGroup>(); }
    TournamentAwardsGroup& TournamentAwards() const { return Section<TournamentAwardsGroup>(); }
    ChatGroup& Chat() const { return Section<ChatGroup>(); }
    ProfileInfoSectionGroup& ProfileInfoSection() const { return Section<ProfileInfoSectionGroup>(); }
    MapsGroup& Maps() const { return Section<MapsGroup>(); }
    AdsServicesGroup& AdsServices() const { return Section<AdsServicesGroup>(); }
    TapjoySettingsGroup& TapjoySettings() const { return Section<TapjoySettingsGroup>(); }
    WheelOfFortuneGroup& WheelOfFortune() const { return Section<WheelOfFortuneGroup>(); }
    PushwooshSettingsGroup& PushwooshSettings() const { return Section<PushwooshSettingsGroup>(); }
    ClanSettingsGroup& ClanSettings() const { return Section<ClanSettingsGroup>(); }
    NovaruOfferGroup& NovaruOffer() const { return Section<NovaruOfferGroup>(); }
    PhotonSettingsGroup& PhotonSettings() const { return Section<PhotonSettingsGroup>(); }
    PlatoonsGroup& Platoons() const { return Section<PlatoonsGroup>(); }
    MailruGCGroup& MailruGC() const { return Section<MailruGCGroup>(); }
    ClientLocalizationGroup& ClientLocalization() const { return Section<ClientLocalizationGroup>(); }
    CrewsGroup& Crews() const { return Section<CrewsGroup>(); }
    BroadcastMessengerGroup& BroadcastMessenger() const { return Section<BroadcastMessengerGroup>(); }
    ShopGroup& Shop() const { return Section<ShopGroup>(); }
    AdsVideoSettingsGroup& AdsVideoSettings() const { return Section<AdsVideoSettingsGroup>(); }
    SocialPlatformsGroup& SocialGroupLinks() const { return Section<SocialPlatformsGroup>(); }
    // From here on an accessor has the same name as its type and hides it within the class. The
    // Engine:: prefix is needed to name the type.
    Engine::DailyBattleBonusGroup& DailyBattleBonusGroup() const { return Section<Engine::DailyBattleBonusGroup>(); }
    Engine::DailyTasksGroup& DailyTasksGroup() const { return Section<Engine::DailyTasksGroup>(); }
    Engine::BonusItemsGroup& BonusItemsGroup() const { return Section<Engine::BonusItemsGroup>(); }
    Engine::LeagueGroup& LeagueGroup() const { return Section<Engine::LeagueGroup>(); }
    Engine::RedirectProfileGroup& RedirectProfileGroup() const { return Section<Engine::RedirectProfileGroup>(); }
    Engine::UnitsDataGroup& UnitsDataGroup() const { return Section<Engine::UnitsDataGroup>(); }

private:
    // Defined in the source file, where the section types are complete, and therefore usable only
    // there.
    template <class... Sections> void Add();
    // The key must be formed exactly as in Add. at() throws for a type that was never added. The
    // cast from void* compiles for a class that is only declared, whereas a downcast from
    // GameDataItem would need its definition.
    template <class T> T& Section() const { return *static_cast<T*>(_sectionsByType.at(engine::IdOf<T, "">())); }
    // Does the work of LoadServerOptions. It asks isCancelled before each section and never within
    // one, so no section is left half read by a cancellation.
    engine::Task<bool> LoadEach(JsonPrefs options, std::function<bool()> isCancelled);

    // Owns the sections. Its order is set by the constructor and decides both the order of reading
    // and which neighbours are read together on a worker.
    std::vector<std::unique_ptr<GameDataItem>> _dataItemsList;
    std::unordered_map<engine::TypeId, void*> _sectionsByType;  // spares this header the sections' headers
};

}  // namespace Novaru::Core::Engine
