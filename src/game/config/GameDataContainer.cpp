#include "game/config/GameDataContainer.h"

#include "game/config/OptionRecords.h"
#include "game/config/sections/battle/MapsGroup.h"
#include "game/config/sections/battle/MatchmakerSettingsGroup.h"
#include "game/config/sections/battle/PhotonSettingsGroup.h"
#include "game/config/sections/contests/LeagueGroup.h"
#include "game/config/sections/contests/TournamentAwardsGroup.h"
#include "game/config/sections/contests/WheelOfFortuneGroup.h"
#include "game/config/sections/game/BotSettingsGroup.h"
#include "game/config/sections/game/DonateCatalogGroup.h"
#include "game/config/sections/game/GameDataGroup.h"
#include "game/config/sections/game/HangarControllerGroup.h"
#include "game/config/sections/rewards/BonusItemsGroup.h"
#include "game/config/sections/rewards/BonusesDataGroup.h"
#include "game/config/sections/rewards/DailyBattleBonusGroup.h"
#include "game/config/sections/rewards/DailyBonusGroup.h"
#include "game/config/sections/rewards/DailyTasksGroup.h"
#include "game/config/sections/services/AdsServicesGroup.h"
#include "game/config/sections/services/AdsVideoSettingsGroup.h"
#include "game/config/sections/services/ClientLocalizationGroup.h"
#include "game/config/sections/services/MailruGCGroup.h"
#include "game/config/sections/services/PushwooshSettingsGroup.h"
#include "game/config/sections/services/TapjoySettingsGroup.h"
#include "game/config/sections/shops/CrewsGroup.h"
#include "game/config/sections/shops/DiscountOfferItemsGroup.h"
#include "game/config/sections/shops/KitsGroup.h"
#include "game/config/sections/shops/NovaruOfferGroup.h"
#include "game/config/sections/shops/ShopGroup.h"
#include "game/config/sections/shops/UnitsDataGroup.h"
#include "game/config/sections/shops/VIPRenewalGroup.h"
#include "game/config/sections/social/BroadcastMessengerGroup.h"
#include "game/config/sections/social/ChatGroup.h"
#include "game/config/sections/social/ClanSettingsGroup.h"
#include "game/config/sections/social/PlatoonsGroup.h"
#include "game/config/sections/social/ProfileInfoSectionGroup.h"
#include "game/config/sections/social/RedirectProfileGroup.h"
#include "game/config/sections/social/SocialPlatformsGroup.h"
#include "game/config/sections/social/SocialSettingsGroup.h"

namespace Novaru::Core::Engine {

template <class... Sections> void GameDataContainer::Add() {
    const auto add = [this]<class T>(std::unique_ptr<T> section) {
        _sectionsByType[engine::IdOf<T, "">()] = section.get();
        _dataItemsList.push_back(std::move(section));
    };
    (add(std::make_unique<Sections>()), ...);
}

GameDataContainer::GameDataContainer() {
    Add<GameDataGroup, VIPRenewalGroup, BonusesDataGroup, HangarControllerGroup, SocialSettingsGroup,
        DonateCatalogGroup, DiscountOfferItemsGroup, KitsGroup, DailyBonusGroup, BotSettingsGroup,
        MatchmakerSettingsGroup, TournamentAwardsGroup, ChatGroup, ProfileInfoSectionGroup, MapsGroup, AdsServicesGroup,
        TapjoySettingsGroup, WheelOfFortuneGroup, PushwooshSettingsGroup, ClanSettingsGroup, NovaruOfferGroup,
        PhotonSettingsGroup, PlatoonsGroup, MailruGCGroup, ClientLocalizationGroup, CrewsGroup, BroadcastMessengerGroup,
        ShopGroup, AdsVideoSettingsGroup, SocialPlatformsGroup, Engine::DailyBattleBonusGroup, Engine::DailyTasksGroup,
        Engine::BonusItemsGroup, Engine::LeagueGroup, Engine::RedirectProfileGroup, Engine::UnitsDataGroup>();
}

engine::Task<bool> GameDataContainer::LoadServerOptions(JsonPrefs options, engine::CancelToken token) {
    // Handed to the coroutine itself, the token would break off the section that is being read.
    return LoadEach(std::move(options), [token] { return token.IsCancelled(); });
}

engine::Task<bool> GameDataContainer::LoadEach(JsonPrefs options, std::function<bool()> isCancelled) {
    bool isComplete = true;
    for (const auto& section : _dataItemsList) {
        if (isCancelled()) co_return false;
        try {
            isComplete &= co_await section->TryTakePrefs_Async(options);
        } catch (const std::exception& failure) {
            throw OptionsError(fmt::format("{}: {}", section->ParsingKey(), failure.what()));
        }
    }
    co_return isComplete;
}

}  // namespace Novaru::Core::Engine
