/*
 * Measures two costs of notices in a veteran's main menu: the longest frame while a message with a
 * picture arrives, and the making of the notice pages from their templates. The first feeds the
 * manager a message whose picture comes from the game's own server, then times frames one by one
 * until the page is open.
 */
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <vector>

#include "VeteranInMenu.h"
#include "engine/async/UnderWay.h"
#include "engine/interface/look/Pixels.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

namespace {
/// A veteran's game in the main menu.
struct NoticeBench : VeteranInMenu {
    /// The seconds that one frame takes.
    double TimeFrame() {
        const auto start = std::chrono::steady_clock::now();
        loop.RunFrame(FRAME);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }
};

/// The longest frame from a message's arrival until its picture is shown.
void NoticeWithPictureLongestFrame(benchmark::State& state) {
    NoticeBench game;
    // Only the width is given; the height follows from the number of pixels, 1024 × 512 / 1024 =
    // 512.
    game.server.Script("/picture", backend::Fault::Answer(
                                       ui::EncodePng({1024, std::vector<std::uint32_t>(1024uz * 512, 0xFF204060)})));
    const engine::Json message = engine::Json::Object({{"id", 1}, {"imageUri", game.server.Address() + "/picture"}});
    double longest = 0;
    for (auto _ : state) {
        // The list has to hold the message before the manager is told to process it.
        game.services.Get<ProfileInfo>().notificationsList = engine::Json::Array({message});
        NotificationsManager::Instance->ProcessNotifications();
        while (GUIPager::ActivePageName() != NotificationsManager::PAGE) {
            // Outside the timed frame, so what is waited for here does not count as part of it.
            engine::UnderWay::WaitForAll(1);
            longest = std::max(longest, game.TimeFrame());
        }
        // One more frame after the page has become the active one, since showing it can be the
        // most costly step.
        state.SetIterationTime(std::max(longest, game.TimeFrame()));
    }
}
BENCHMARK(NoticeWithPictureLongestFrame)->UseManualTime()->Iterations(1);
const bool HAS_PICTURE_AIM = (Aim::Under("NoticeWithPictureLongestFrame", 8), true);

/// What the pages and the offer's tile add to the hangar's start.
void NoticePagesAreMade(benchmark::State& state) {
    NoticeBench game;
    engine::SceneObject& canvas = *NotificationsManager::Instance->Owner().Parent();
    for (auto _ : state) {
        engine::SceneObject& pages = canvas.AddChild("pages");
        for (const char* name : {"Rating", "Update", "Feedback", "MoreGames", "SupportTile", "Offer"})
            engine::Template(std::string("Hangar/Notices/") + name).CopyTo(pages);
        // Removed at once, so that pages do not pile up from round to round. This is timed along
        // with the making.
        pages.DestroyNow();
    }
}
AIM(NoticePagesAreMade, Under, 5);
}  // namespace
