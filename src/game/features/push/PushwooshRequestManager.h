#pragma once

#include <string>

#include "engine/Engine.h"
#include "engine/data/Json.h"

class GameData;
class ProfileInfo;
namespace Novaru::Core::Network {
class ServersList;
}

/// The client of the push service's JSON API. Answers are only logged, nothing is tried again, and without an API root
/// in the settings nothing is sent.
class PushwooshRequestManager : public engine::Component {
public:
    static inline engine::Ref<PushwooshRequestManager> Instance;
    /// Whether a tag request has succeeded in this run.
    static inline engine::PerRun<bool> TagsSetWP8;

    /// Tags the device with the player's id, level and server.
    engine::Task<> SetTags(std::string hwid);
    engine::Task<> SetTagsApiRequest(std::string json);
    engine::Task<> CreateMessage(engine::Json notifications);
    static engine::Task<> CreateMessageApiRequest(std::string json);
    engine::Task<> DeleteMessageApiRequest(std::string message);

protected:
    void OnWake() override { Instance = this; }

private:
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Core::Network::ServersList> _serversList;
};
