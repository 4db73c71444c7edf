#pragma once
#include "engine/Engine.h"

class ProfileInfo;

namespace Novaru::Core::Analysis::Sentry {

/// What every crash report says about the game's state. The static part may be read on any thread.
class SentryDataProxy : public engine::Service {
public:
    /// The server that the player chose by hand; "Unknown" before.
    static std::string ServerName();
    static void SetServerName(std::string name);
    /// The scene that was loaded last.
    static std::string Scene();
    static void SetScene(std::string name);
    /// The player's profile id as of this frame; 0 without a profile.
    static int ProfileId();

protected:
    void Initialize() override;

private:
    void OnSceneLoaded(const std::string& name);
    void CopyProfileId();

    engine::Inject<ProfileInfo> _profile;
};

}  // namespace Novaru::Core::Analysis::Sentry
