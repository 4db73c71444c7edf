/*
 * Keeps the server name, scene and profile id in variables shared by the whole process, which the
 * static methods read and write. One mutex guards both strings, and the id is atomic. The service
 * itself fills in the scene at its start and after each load, and the id every frame.
 */
#include "game/features/diagnostics/SentryDataProxy.h"

#include <mutex>

#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Analysis::Sentry {
namespace {

std::mutex textsMutex;
std::string serverName = "Unknown";
std::string scene;
std::atomic<int> profileId = 0;

}  // namespace

std::string SentryDataProxy::ServerName() {
    // The returned copy is made while the lock is held, so a writer cannot change the string
    // midway.
    std::lock_guard lock(textsMutex);
    return serverName;
}

void SentryDataProxy::SetServerName(std::string name) {
    std::lock_guard lock(textsMutex);
    serverName = std::move(name);
}

std::string SentryDataProxy::Scene() {
    std::lock_guard lock(textsMutex);
    return scene;
}

void SentryDataProxy::SetScene(std::string name) {
    std::lock_guard lock(textsMutex);
    scene = std::move(name);
}

int SentryDataProxy::ProfileId() { return profileId; }

void SentryDataProxy::Initialize() {
    engine::Scenes& scenes = engine::Scenes::Current();
    SetScene(scenes.ActiveName());
    scenes.onLoaded.Add(engine::On<&SentryDataProxy::OnSceneLoaded>(this));
    CopyProfileId();
    engine::EveryFrame().Subscribe(engine::On<&SentryDataProxy::CopyProfileId>(this));
}

void SentryDataProxy::OnSceneLoaded(const std::string& name) { SetScene(name); }

// The profile hangs on the service instance, which the static getter cannot reach, so its id is
// copied out here.
void SentryDataProxy::CopyProfileId() { profileId = _profile->profileId; }

}  // namespace Novaru::Core::Analysis::Sentry
