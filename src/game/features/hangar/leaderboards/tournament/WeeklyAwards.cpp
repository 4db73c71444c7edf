/*
 * Queues the prizes found in the profile and presents them one at a time. After the hangar has
 * started, and on later profile loads, new prizes move from the profile into the queue, and
 * WeeklyAwardsChangedMessage leads to OnAwardsChanged, which hands the page to the pager.
 * BeforeActivation takes the front prize off and shows it; the take button acknowledges it and
 * publishes the message again, which brings the next prize or, with none left, the main menu.
 */
#include "game/features/hangar/leaderboards/tournament/WeeklyAwards.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/leaderboards/tournament/AwardForPlace.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/social/ScreenshotSharing.h"
#include "game/state/config/OptionRecords.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::Global::Messages;
using engine::On;
using namespace Novaru::Core::Network::ServerSystem;
using Novaru::Core::Engine::KeyOf;
using NV::Models::WeeklyAward;

COMPONENT(WeeklyAwards, _awardForPlace, _shareButton, TakeWeeklyAwardsBtn, ShareWeeklyAwardsBtn);

void WeeklyAwards::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&WeeklyAwards::TakeAwardsFromProfile>(this));
    _messageBrokerGlobal->Receive<ApplyLoadedDataMessage>().Subscribe(On<&WeeklyAwards::OnProfileLoaded>(this));
    _messageBrokerGlobal->Receive<WeeklyAwardsChangedMessage>().Subscribe(On<&WeeklyAwards::OnAwardsChanged>(this));
}

/// A week may end while the game is open.
void WeeklyAwards::OnProfileLoaded() {
    // Until the hangar is ready, the prizes wait in the profile for AfterHangarInitMessage.
    if (IHangar::Current && IHangar::Current->IsInitialized()) TakeAwardsFromProfile();
}

void WeeklyAwards::TakeAwardsFromProfile() {
    // Emptying the profile's record keeps the next call from reading the same entries again.
    const JsonPrefs won(std::exchange(_profileInfo->weeklyAwardsDict, engine::Json::Object()));
    // The filter sees what was just copied, so of two entries with id 7 in one batch only the
    // first is queued.
    for (const auto& [area, awards] : WeeklyAwardsInfo::AwardsFromJSONPrefs(won))
        std::ranges::copy_if(awards, std::back_inserter(_weeklyAwards),
                             [this](const WeeklyAward& award) { return !IsKnown(award); });
    // While the page is up, the message would replace the prize before the player has taken it, so
    // new ones wait for the button.
    if (GUIPager::ActivePageName() != PAGE) _messageBrokerGlobal->Publish(WeeklyAwardsChangedMessage{});
}

/// The server repeats a prize until it hears that the player has taken note of it.
bool WeeklyAwards::IsKnown(const WeeklyAward& award) const {
    const std::optional<int>& id = award.NotificationId;
    // A prize without an id cannot be recognised and is always accepted.
    return id && (id == _shownId || std::ranges::count(_weeklyAwards, id, &WeeklyAward::NotificationId));
}

void WeeklyAwards::OnAwardsChanged() {
    const bool isShown = GUIPager::ActivePageName() == PAGE;
    if (_weeklyAwards.empty()) {
        if (isShown) GUIPager::ToMainMenu();
    } else if (isShown) {
        BeforeActivation();
    } else if (!GUIPager::QueueContainsPage(PAGE)) {
        // One entry in the pager's queue is enough for all waiting prizes.
        GUIPager::EnqueuePage(PAGE, {.ShowBlackAlphaLayer = true});
    }
}

void WeeklyAwards::BeforeActivation() {
    if (_weeklyAwards.empty()) return;
    const WeeklyAward award = _weeklyAwards.front();
    _weeklyAwards.pop_front();
    _shownId = award.NotificationId;
    _awardArea = award.Area;
    ShowArea(KeyOf(award.Area), award.AreaName);
    _awardForPlace->Show(std::to_string(award.Place), award.Award);
}

void WeeklyAwards::TakeWeeklyAwardsBtn() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    // Must come before the message, whose handling can put the next prize's id in _shownId.
    Acknowledge();
    _messageBrokerGlobal->Publish(WeeklyAwardsChangedMessage{});
}

void WeeklyAwards::Acknowledge() {
    if (!_shownId) return;
    auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/notification/callback");
    // Taking the id out of the member makes a second call send nothing for the same prize.
    request.AddField("id", *std::exchange(_shownId, {})).AddField("button", std::string("OK"));
    _networkProcessor->EnqueueRequest(request);
}

void WeeklyAwards::ShareWeeklyAwardsBtn() { _shareButton->Share(WeeklyAwardsInfo::ShareText(_awardArea)); }
