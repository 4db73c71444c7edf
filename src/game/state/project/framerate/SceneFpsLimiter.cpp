/*
 * Picks a vertical sync count and a target frame rate for the build's platform and writes both to
 * the screen. The base class chooses between the mobile, standalone and web cases, and the hangar
 * and battle classes supply the numbers. The preset is applied on initialization and again on
 * messages: four kinds for the hangar, only a change of the quality level for a battle.
 */
#include "game/state/project/framerate/SceneFpsLimiter.h"

#include "engine/graphics/Screen.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/project/framerate/FpsLimiterProject.h"
#include "platform/Build.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::ProjectLayer::FpsLimiter;
using Novaru::Core::Analysis::Log;

void SceneFpsLimiter::SetUpPresets() {
    const Preset preset = PresetOfBuild();
    _screen->verticalSyncCount = preset.verticalSyncCount;
    _screen->targetFrameRate = preset.targetFrameRate;
}

SceneFpsLimiter::Preset SceneFpsLimiter::PresetOfBuild() const {
    using enum platform::Target;
    const platform::Target target = platform::Build().target;
    if (target == Android || target == IOS) return MobilePreset();
    if (target != Web) return StandalonePreset();

    // The browser's sync count is read and written back unchanged. In the hangar, a count of 0
    // gives the limit of 50 by default, while a count of 1 gives -1 and leaves the pace to the
    // display.
    const int blanks = _screen->verticalSyncCount;
    return {blanks, blanks == Limits().noVerticalSync ? WebLimit() : Limits().platformsDefaultFrameRate};
}

const FPSLimiterDataContainer& SceneFpsLimiter::Limits() const { return _fpsLimiterProject->Limits(); }

// ---- the hangar

void FpsLimiterHangar::SubscribeToTriggers(Exchange::IMessageBrokerGlobal& broker, engine::Object& owner,
                                           const std::function<void()>& apply) {
    // Takes the owner and the action as parameters and is static, so that another object can
    // follow the same messages with an action of its own.
    broker.Receive<QualityLevelChangedMessage>().Subscribe(engine::On(&owner, apply));
    broker.Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(engine::On(&owner, apply));
    broker.Receive<AfterLocalizationLoadMessage>().Subscribe(engine::On(&owner, apply));
    broker.Receive<AfterHangarInitMessage>().Subscribe(engine::On(&owner, apply));
}

void FpsLimiterHangar::OnInjected() {
    SubscribeToTriggers(*_messageBrokerGlobal, *this, [this] { SetUpPresets(); });
}

SceneFpsLimiter::Preset FpsLimiterHangar::MobilePreset() const {
    return {Limits().noVerticalSync, Limits().hangarLimitFPS_Mobile};
}

SceneFpsLimiter::Preset FpsLimiterHangar::StandalonePreset() const {
    return {Limits().noVerticalSync, Limits().hangarLimitFPS_PC};
}

int FpsLimiterHangar::WebLimit() const { return Limits().hangarLimitFPS_PC; }

// ---- a battle

void FpsLimiterBattle::OnInjected() {
    _messageBrokerGlobal->Receive<QualityLevelChangedMessage>().Subscribe(
        engine::On<&SceneFpsLimiter::SetUpPresets>(this));
}

SceneFpsLimiter::Preset FpsLimiterBattle::MobilePreset() const {
    // A weak device has a recommendation of 60 and stops here. The -1 of a strong one, or the 0
    // from before the rating, goes on to the screen's refresh rate.
    if (const int limit = _fpsLimiterProject->RecommendedBattleFPS(); limit >= 1) {
        Log::Info(this, fmt::format("[FpsLimiterBattle] Weak device detected - limiting battle FPS to {0}", limit));
        return {Limits().noVerticalSync, limit};
    }
    const int rate = MaxRefreshRate();
    Log::Info(this, fmt::format("[FpsLimiterBattle] Strong device detected - using max refresh rate: {0}", rate));
    return {Limits().noVerticalSync, rate};
}

SceneFpsLimiter::Preset FpsLimiterBattle::StandalonePreset() const {
    return {Limits().everyBlankSync, Limits().battleLimitFPS_Mobile};
}

int FpsLimiterBattle::WebLimit() const { return Limits().battleLimitFPS_PC; }

int FpsLimiterBattle::MaxRefreshRate() const {
    // The maximum of an empty list is undefined, so a screen that lists no resolutions gives its
    // current rate. Otherwise the highest listed rate counts, even if the current resolution has a
    // lower one; the cast drops any fraction.
    if (_screen->resolutions.empty()) return int(_screen->CurrentResolution().refreshRate);
    return int(std::ranges::max(_screen->resolutions, {}, &engine::Resolution::refreshRate).refreshRate);
}
