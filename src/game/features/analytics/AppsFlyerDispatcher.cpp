/*
 * Translates what happens in the game into named events for AppsFlyerImpl. Hangar news arrives as
 * messages from the injected broker, and battle news as numbered events from the Dispatcher; both
 * kinds end in Track. The component keeps no progress of its own: the values come from the
 * message, the event's argument or the profile at the moment the handler runs.
 */
#include "game/features/analytics/AppsFlyerDispatcher.h"

#include "game/common/data/EnumExtensions.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/analytics/AppsFlyerImpl.h"
#include "game/features/analytics/GAEvent.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(AppsFlyerDispatcher);

namespace {
// The completion event is sent from three places. The content id tells which tutorial was
// completed, and is absent when the event answers AppInstalledMessage.
constexpr const char *TUTORIAL_COMPLETION = "af_tutorial_completion", *CONTENT_ID = "af_content_id";

// Handlers need not check whether the service has started: without an instance, AppsFlyerImpl logs
// an error and drops the event.
void Track(std::string_view event, const std::map<std::string, std::string>& values = {}) {
    AppsFlyerImpl::TrackRichEvent(event, values);
}

// Several causes may share an action: both Timeouted and BattleEnd give LeftBattleTimeouted. A
// cause without a case of its own, such as one added later, is reported as LeftBattleUnknownCause.
GAEvent::Action ActionOf(EndBattleCause cause) {
    switch (cause) {
        case EndBattleCause::Timeouted:
        case EndBattleCause::BattleEnd: return GAEvent::Action::LeftBattleTimeouted;
        case EndBattleCause::Inactivity: return GAEvent::Action::LeftBattleInactive;
        case EndBattleCause::ApplicationPaused: return GAEvent::Action::LeftBattlePaused;
        case EndBattleCause::AlreadyInBattle: return GAEvent::Action::LeftBattleForSecondEnter;
        case EndBattleCause::FinishedTutorial: return GAEvent::Action::LeftBattleCompletedTutorial;
        default: return GAEvent::Action::LeftBattleUnknownCause;  // leaving by hand has an event of its own
    }
}
}  // namespace

void AppsFlyerDispatcher::OnInjected() {
    using Self = AppsFlyerDispatcher;
    // The broker is an injected member, so these subscriptions have to wait until injection is
    // done.
    auto& broker = *_messageBrokerGlobal;
    // Makes a handler for events that carry no values. It captures the pointer and not the
    // characters, so the name must live as long as the subscription, as a literal does.
    const auto track = [this](const char* event) { return On(this, [event] { Track(event); }); };
    broker.Receive<ChangeNick>().Subscribe(On<&Self::OnNicknameChanged>(this));
    broker.Receive<AppInstalledMessage>().Subscribe(track(TUTORIAL_COMPLETION));
    broker.Receive<TutorialModuleBoughtMessage>().Subscribe(track("af_tutorial_bought_module"));
    broker.Receive<TutorialCamouflageBoughtMessage>().Subscribe(track("af_tutorial_bought_camouflage"));
    // Single and squad battles share a handler that takes no message, so the event does not tell
    // them apart.
    broker.Receive<WentToBattleMessage>().Subscribe(On<&Self::OnWentToBattle>(this));
    broker.Receive<SquadWentToBattleMessage>().Subscribe(On<&Self::OnWentToBattle>(this));
    broker.Receive<UnitBoughtMessage>().Subscribe(On<&Self::OnUnitBought>(this));
    broker.Receive<PlayerLevelChangedMessage>().Subscribe(On<&Self::OnLevelChanged>(this));
    broker.Receive<StarterKitBoughtMessage>().Subscribe(On<&Self::OnKitBought>(this));
}

void AppsFlyerDispatcher::OnWake() {
    Dispatcher::Subscribe(EventId::TutorialCompleted, On<&AppsFlyerDispatcher::OnTutorialCompleted>(this));
    Dispatcher::Subscribe(EventId::BattleLessonAccomplished, On<&AppsFlyerDispatcher::OnLessonAccomplished>(this));
    Dispatcher::Subscribe(EventId::PlayerFled, On<&AppsFlyerDispatcher::OnPlayerFled>(this));
    Dispatcher::Subscribe({EventId::BattleEnd, EventId::SquadBattleEnd}, On<&AppsFlyerDispatcher::OnBattleEnd>(this));
}

// ---- in the hangar

void AppsFlyerDispatcher::OnNicknameChanged(const ChangeNick& message) {
    // The message also stands for other steps of changing a name; only the completed change is
    // reported.
    if (message.ChangeNicknameActionType == ChangeNick::ActionType::NicknameChanged)
        Track("af_player_nickname_changed_manualy", {{"player_nickname", message.NewNickname}});
}

void AppsFlyerDispatcher::OnWentToBattle() {
    Track("af_went_to_battle", {{"af_battle_is_tutorial", _profileInfo->IsBattleTutorial() ? "True" : "False"}});
}

void AppsFlyerDispatcher::OnUnitBought(const UnitBoughtMessage& message) {
    Track("af_vehicle_bought", {{"af_vehicle_id", std::to_string(message.UnitId)}});
}

// The message only triggers the report. Level and experience are read from the profile, so the
// profile must already hold the new values when the message is published.
void AppsFlyerDispatcher::OnLevelChanged() {
    Track("af_level_achieved", {{"af_level", std::to_string(_profileInfo->Level())},
                                {"af_score", std::to_string(_profileInfo->Experience())}});
}

void AppsFlyerDispatcher::OnKitBought(const StarterKitBoughtMessage& message) {
    Track("af_on_starter_kit_bought", {{"af_content_type", message.ProductId}});
}

// ---- in a battle

void AppsFlyerDispatcher::OnTutorialCompleted(int tutorial) {
    // The Dispatcher hands over a plain integer, which must be the value of a Tutorials member.
    Track(TUTORIAL_COMPLETION, {{CONTENT_ID, EnumExtensions::ToFriendlyString(Tutorials(tutorial))}});
}

void AppsFlyerDispatcher::OnLessonAccomplished(int lesson) {
    Track("af_battle_lesson_accomplished",
          {{CONTENT_ID, EnumExtensions::ToFriendlyString(BattleTutorial::BattleLessons(lesson))}});
}

// Leaving by hand does not pass through ActionOf, which therefore has no case for it.
void AppsFlyerDispatcher::OnPlayerFled() { Track("af_left_battle_manually"); }

// The integer is an EndBattleCause. ApplicationPaused, for example, becomes the action
// LeftBattlePaused, whose name is sent as the cause.
void AppsFlyerDispatcher::OnBattleEnd(int cause) {
    Track("af_battle_end", {{"af_cause", std::string(engine::NameOf(ActionOf(EndBattleCause(cause))))}});
    // The tutorial's instance may be null, so it is tested before it is asked. After a completed
    // battle tutorial, the completion event follows the battle's end event.
    if (BattleTutorial::Instance && BattleTutorial::Instance->IsCompleted())
        Track(TUTORIAL_COMPLETION, {{CONTENT_ID, EnumExtensions::ToFriendlyString(Tutorials::battleTutorial)}});
}
