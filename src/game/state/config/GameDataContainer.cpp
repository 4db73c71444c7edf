/*
 * Creates the sections of the options and loads them in a fixed order. Sections that can be copied
 * are read as drafts on a worker, a whole run of neighbours at a time, and then adopted one by
 * one; a section that cannot be copied is read directly between two such runs. The queue of drafts
 * always matches the front of the sections still to be loaded, and the whole load depends on that.
 * Live sections change only in LoadEach, so a load that stops early leaves the sections before
 * that point with new values.
 */
#include "game/state/config/GameDataContainer.h"

#include <deque>

#include "game/state/config/OptionRecords.h"
#include "game/state/config/legacy/ChatGroup.h"
#include "game/state/config/legacy/DonateCatalogGroup.h"
#include "game/state/config/legacy/GameDataGroup.h"
#include "game/state/config/legacy/HangarControllerGroup.h"
#include "game/state/config/legacy/NovaruOfferGroup.h"
#include "game/state/config/legacy/PushwooshSettingsGroup.h"
#include "game/state/config/legacy/VIPRenewalGroup.h"
#include "game/state/config/sections/battle/MapsGroup.h"
#include "game/state/config/sections/battle/MatchmakerSettingsGroup.h"
#include "game/state/config/sections/battle/PhotonSettingsGroup.h"
#include "game/state/config/sections/contests/LeagueGroup.h"
#include "game/state/config/sections/contests/TournamentAwardsGroup.h"
#include "game/state/config/sections/contests/WheelOfFortuneGroup.h"
#include "game/state/config/sections/game/BotSettingsGroup.h"
#include "game/state/config/sections/rewards/BonusItemsGroup.h"
#include "game/state/config/sections/rewards/BonusesDataGroup.h"
#include "game/state/config/sections/rewards/DailyBattleBonusGroup.h"
#include "game/state/config/sections/rewards/DailyBonusGroup.h"
#include "game/state/config/sections/rewards/DailyTasksGroup.h"
#include "game/state/config/sections/services/AdsServicesGroup.h"
#include "game/state/config/sections/services/AdsVideoSettingsGroup.h"
#include "game/state/config/sections/services/ClientLocalizationGroup.h"
#include "game/state/config/sections/services/MailruGCGroup.h"
#include "game/state/config/sections/services/TapjoySettingsGroup.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/config/sections/shops/DiscountOfferItemsGroup.h"
#include "game/state/config/sections/shops/KitsGroup.h"
#include "game/state/config/sections/shops/ShopGroup.h"
#include "game/state/config/sections/shops/UnitsDataGroup.h"
#include "game/state/config/sections/social/BroadcastMessengerGroup.h"
#include "game/state/config/sections/social/ClanSettingsGroup.h"
#include "game/state/config/sections/social/PlatoonsGroup.h"
#include "game/state/config/sections/social/ProfileInfoSectionGroup.h"
#include "game/state/config/sections/social/RedirectProfileGroup.h"
#include "game/state/config/sections/social/SocialPlatformsGroup.h"
#include "game/state/config/sections/social/SocialSettingsGroup.h"

namespace Novaru::Core::Engine {
namespace {

/// A copy of a section that a worker fills, with the outcome.
struct Draft {
    std::shared_ptr<GameDataItem> section;
    // What TakePrefs returned; it stays false for a draft that was never read.
    bool isThere = false;
    // Carries an exception from the worker to AdoptFirst, which throws it again when the section's
    // turn comes.
    std::exception_ptr failure{};
};
using Drafts = std::deque<Draft>;

/// Copies the sections up to the first one that needs the main thread.
Drafts MakeDrafts(std::span<const std::unique_ptr<GameDataItem>> sections) {
    Drafts drafts;
    for (const auto& section : sections) {
        auto copy = section->MakeDraft();
        // Stopping here, rather than skipping the section, keeps the drafts free of gaps, so that
        // the first draft belongs to the first section, the second to the second, and so on.
        if (!copy) break;
        drafts.push_back({std::move(copy)});
    }
    return drafts;
}

/// Reads all drafts in one job, since each round trip to a worker costs a frame. Stops at the first failure.
engine::Task<Drafts> ReadOnWorker(Drafts drafts, JsonPrefs options) {
    return engine::OnWorker([drafts = std::move(drafts), options]() mutable {
        for (Draft& draft : drafts) {
            try {
                draft.isThere = draft.section->TakePrefs(options);
            } catch (const std::exception&) {
                draft.failure = std::current_exception();
                // The drafts after this one stay unread. They are never adopted, because
                // AdoptFirst throws at the failed one first.
                break;
            }
        }
        // A captured variable is not moved implicitly on return; without std::move the whole queue
        // would be copied.
        return std::move(drafts);
    });
}

// Moves the front draft into its section and tells whether the options contained it. The caller
// must pass the section from which that draft was made. If reading failed, the exception is thrown
// before Adopt, so the section keeps its former contents.
bool AdoptFirst(Drafts& drafts, GameDataItem& section) {
    const Draft draft = std::move(drafts.front());
    drafts.pop_front();
    if (draft.failure) std::rethrow_exception(draft.failure);
    section.Adopt(std::move(*draft.section));
    return draft.isThere;
}

}  // namespace

template <class... Sections> void GameDataContainer::Add() {
    const auto add = [this]<class T>(std::unique_ptr<T> section) {
        // The pointer must be taken before the next line moves the section away. It stays valid
        // when the list grows, since only the unique_ptr moves and not the section. It is stored
        // as exactly T, the type to which Section casts it back.
        _sectionsByType[engine::IdOf<T, "">()] = section.get();
        _dataItemsList.push_back(std::move(section));
    };
    (add(std::make_unique<Sections>()), ...);
}

// The order of the types is the order of reading. A type that is left out here makes its accessor
// throw, because the lookup by type finds nothing.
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
    // If the coroutine took the token itself, a cancellation would interrupt a section halfway.
    return LoadEach(std::move(options), [token] { return token.IsCancelled(); });
}

engine::Task<bool> GameDataContainer::LoadEach(JsonPrefs options, std::function<bool()> isCancelled) {
    bool isComplete = true;
    Drafts drafts;
    for (std::span rest(_dataItemsList); !rest.empty(); rest = rest.subspan(1)) {
        // Sections that were loaded before the cancellation keep their new values.
        if (isCancelled()) co_return false;
        // No drafts are left when a run is used up, or when the first remaining section has to be
        // read directly. If A, B and D can be copied but C cannot, A and B share one job, C is
        // read by itself, and D starts a second job.
        if (drafts.empty()) {
            drafts = MakeDrafts(rest);
            if (!drafts.empty()) drafts = co_await ReadOnWorker(std::move(drafts), options);
        }
        GameDataItem& section = *rest.front();
        try {
            // A mandatory section that is absent only clears the flag; the sections after it are
            // still read.
            isComplete &= drafts.empty() ? co_await section.TryTakePrefs_Async(options) : AdoptFirst(drafts, section);
            section.DropRead(options);
        } catch (const std::exception& failure) {
            // Puts the section's key in front of the message, so that the log tells which section
            // failed. The sections after it have not been touched and keep their former values.
            throw OptionsError(fmt::format("{}: {}", section.ParsingKey(), failure.what()));
        }
    }
    co_return isComplete;
}

}  // namespace Novaru::Core::Engine
