/*
 * On each tick of the hangar's timer, works out the seconds left in the weekly tournament and
 * shows them on the label and, if it is open, on the awards page. At zero the tick also asks the
 * server for the next end time, which goes into the shared _gameData. Once that lies in the
 * future, the score is sent again through ScoresManager.
 */
#include "game/features/hangar/leaderboards/TournamentTimer.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/leaderboards/ScoresManager.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/ProjectData.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using engine::On;

COMPONENT(TournamentTimer, _timer);

static constexpr double SECONDS_BETWEEN_QUESTIONS = 10;

/// The box is created while the message of the hangar's start is being delivered, too late to receive it.
void TournamentTimer::OnInjected() { IHangar::OnTimerTick->Add(On<&TournamentTimer::ScoresWeeklyBonus>(this)); }

std::int64_t TournamentTimer::SecondsLeft() const {
    const auto now = std::int64_t(Novaru::ProjectLayer::ProjectData::CorrectedCurrentTimeStamp().seconds);
    // Never negative: an end of 1000 gives 60 at time 940, and 0 at 1000 or later.
    return std::max(_gameData->weeklyTournamentEndTime, now) - now;
}

void TournamentTimer::ScoresWeeklyBonus() {
    const std::int64_t secondsLeft = SecondsLeft();
    if (secondsLeft == 0) AskForEndTime();

    const std::string text = Clock::GetTimerString(secondsLeft);
    if (_timer && !text.empty()) _timer->SetParameter(text);
    if (GUIPager::ActivePageName() == WeeklyAwardsInfo::PAGE) WeeklyAwardsInfo::Instance->ShowTimeLeft(text);
}

engine::Flow TournamentTimer::AskForEndTime() {
    // The ticks go on while the time left is zero, so this lets through one question at a time,
    // with starts at least ten seconds apart.
    if (_isAsking || engine::Time().real < _nextQuestionTime) co_return;
    _isAsking = true;
    _nextQuestionTime = engine::Time().real + SECONDS_BETWEEN_QUESTIONS;
    const auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/tournament/info");
    const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed());
    // Cleared before the error check, so that a failed question can be repeated once the wait is
    // over.
    _isAsking = false;
    if (!answer) co_return Novaru::Core::Analysis::Log::Error("Failed to get weeklyTournamentEndTime");
    _gameData->weeklyTournamentEndTime = JsonPrefs(answer->Data()).ValueLong("endTime");
    // If the new end has already passed, nothing is sent and a later tick asks again.
    if (SecondsLeft() > 0) ScoresManager::Instance->SaveScoresToServer();  // brings the new week's boards
}
