/*
 * Compares the player's silver and gold with the totals of the previous call, and sends each
 * difference to the games service as an amount gained or spent. If the player is not signed in,
 * the report waits for the result of a sign-in check.
 */
#include "game/features/hangar/achievements/GPGSWrapper.h"

#include "game/features/hangar/achievements/Achievments.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/ServiceSettings.h"
#include "platform/GamesService.h"

namespace {

using ServiceSettingsKeys::Field;

/// The totals of the last call, and whose they are.
engine::PerRun<int> previousSilverAmountTotal, previousGoldAmountTotal, previousAccount;

void ReportChange(int& previous, int total, Field getting, Field spending) {
    const std::int64_t change = std::int64_t(total) - previous;
    // The new total is stored in either case. A previous total of 0 means that there is nothing to
    // compare with, so nothing is sent. Going from 500 to 350 sends 150 to the spending event.
    if (std::exchange(previous, total) == 0 || change == 0) return;
    if (const auto* service = ServiceSettings::Services->Item(ServiceSettingsKeys::Service::GooglePlayGames))
        platform::GamesService::Current->IncrementEvent(service->Item(change > 0 ? getting : spending),
                                                        std::abs(change));
}

}  // namespace

void GPGSWrapper::LogBalanceChange(int silverTotal, int goldTotal) {
    if (GameIdentity::IsGame(GameIdentity::Game::AmazonBuild)) return;
    const auto report = [silverTotal, goldTotal](bool isSignedIn) {
        if (!isSignedIn)
            return engine::LogInfo("Cant LogBalanceChange silver: {0}, gold: {1} because social authentication failed!",
                                   silverTotal, goldTotal);
        const int account = ProfileInfo::Instance->profileId;
        // Without this reset, the difference between two accounts' money would be reported as a
        // gain or an expense.
        if (std::exchange(*previousAccount, account) != account)
            *previousSilverAmountTotal = *previousGoldAmountTotal = 0;
        ReportChange(*previousSilverAmountTotal, silverTotal, Field::GettingSilverEventKey,
                     Field::SpendingSilverEventKey);
        ReportChange(*previousGoldAmountTotal, goldTotal, Field::GettingGoldEventKey, Field::SpendingGoldEventKey);
    };
    if (Achievments::IsSignedIn()) report(true);
    else if (Achievments::Instance) Achievments::Instance->AuthenticateIfNeeded(engine::On(report));
}
