/*
 * Replaces the loaded voice set on waking and whenever settings or the language change. Each check
 * cancels the previous load and starts Reload, which destroys the sets present, then clones the
 * one whose path suits the scene, the tutorial and the interface's short name. If the voice is
 * disabled or cannot be disabled in the first place, it stops after the destruction, and no set is
 * left.
 */
#include "game/features/voice/VoiceSwitcher.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/scene/UnusedAssets.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/voice/VoiceManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameIdentity.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/ProjectData.h"

using namespace engine;
using namespace Novaru::Global::Messages;
using Novaru::Core::Analysis::Log;

COMPONENT(VoiceSwitcher);

void VoiceSwitcher::OnWake() {
    const auto check = On<&VoiceSwitcher::CheckVoiceManager>(this);
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, check);
    _messageBrokerGlobal->Receive<SettingsSubmitedMessage>().Subscribe(check);
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(check);
    CheckVoiceManager();
}

void VoiceSwitcher::CheckVoiceManager() {
    // The old load is cancelled before the new token is taken, so the new load does not receive
    // the token of the one just stopped.
    _ctsCheckingVoiceManager.Cancel();
    Reload(_ctsCheckingVoiceManager.Token());
}

Flow VoiceSwitcher::Reload(CancelToken token) {
    // The loading scene gets no change at all: sets that are present stay.
    if (GameManager::CurrentMap() == MapId::LoadingScene) co_return;
    while (!Localizer::Instance->Loaded()) co_await NextFrame();

    // Inactive sets are included, and they go at once, so the old set is gone before the new one
    // is cloned.
    for (VoiceManager* present : Scenes::Current().FindAll<VoiceManager>(Inactive::Too)) present->Owner().DestroyNow();
    UnloadUnusedAssets();
    // Tested only after the old set is destroyed; otherwise switching the voice off would leave it
    // speaking.
    if (_profileInfo->isVoiceDisabled || !ProfileInfo::IsVoiceDisablingAvailable()) co_return;

    const std::string path = VoiceSetPath();
    if (const Template model = Template::Find(path)) {
        const Ref<SceneObject> voiceSet = co_await CloneAsync(model, &Owner(), token);
        if (voiceSet->Get<VoiceManager>()) co_return;
        // A clone without a VoiceManager is useless here, so it is removed and reported like a
        // missing template.
        voiceSet->DestroyNow();
    }
    Log::Error(fmt::format("Can't instantiate a voice set from {}", path));
}

// In a tutorial battle the name starts with "VoiceManagerBattleTutorial", followed by the short
// name. In the hangar the tutorial makes no difference.
std::string VoiceSwitcher::VoiceSetPath() const {
    const char* battle = _profileInfo->IsBattleTutorial() ? "BattleTutorial" : "Battle";
    return fmt::format("{}/VoiceManagers/VoiceManager{}{}", GameManager::CurrentResourcesFolder(),
                       Novaru::ProjectLayer::ProjectData::IsHangarScene() ? "Hangar" : battle,
                       GameIdentity::InterfaceShortName());
}
