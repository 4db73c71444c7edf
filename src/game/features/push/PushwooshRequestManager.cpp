/*
 * Sends three kinds of request to the push service: tag the device, create a message, delete a
 * message. Each body is wrapped by `BodyOf` and goes out through `Post`, which reads the API root
 * from the settings and reports a missing one as an error in the response, so the requests have a
 * single failure path. The application code and the token come from the push options in the game
 * data. Two things outlast a request: the `TagsSetWP8` flag and the text of the last answer to a
 * created message, which goes to the preferences.
 */
#include "game/features/push/PushwooshRequestManager.h"

#include <utility>

#include "engine/network/Http.h"
#include "engine/network/Uri.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Settings.h"
#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/profile/ProfileInfo.h"

using engine::Json;
using engine::LogInfo;
using Novaru::Core::Analysis::Log;

COMPONENT(PushwooshRequestManager);

namespace {
/// The setting "push.apiRoot"; without it, the local server's.
std::string ApiRoot() {
    const Json& push = engine::Settings::Current()["push"];
    // Trailing slashes are cut because `Post` adds its own: a root ending in "json/" gives
    // "json/setTags" and not "json//setTags".
    return engine::WithoutTrailingSlashes(push["apiRoot"].StringOr(push["localApiRoot"].StringOr("")));
}

std::string BodyOf(Json::Map request) { return Json::Object({{"request", Json::Object(std::move(request))}}).ToText(); }

// The strings are taken by value, since the coroutine's frame must own them while it is suspended.
engine::Task<engine::HttpResponse> Post(std::string method, std::string json) {
    if (ApiRoot().empty()) {
        // An unsent request looks like a failed one to the callers, so `SetTagsApiRequest` leaves
        // its flag alone.
        engine::HttpResponse unsent;
        unsent.error = "no API root is set";
        co_return unsent;
    }
    auto request = engine::HttpRequest::PostEncoded(ApiRoot() + "/" + method, std::move(json));
    request.headers.Set("Content-Type", "text/json; charset=utf-8");
    request.maxAnswerSize = engine::MAX_UNSIGNED_ANSWER_SIZE;
    co_return co_await engine::SendWebRequest(std::move(request));
}
}  // namespace

engine::Task<> PushwooshRequestManager::SetTags(std::string hwid) {
    // The current server can be null, and the region is then sent as "Unknown".
    const auto& server = _serversList->Current();
    const Json tags = Json::Object({{"playerId", std::to_string(_profileInfo->profileId)},
                                    {"playerLevel", _profileInfo->Level()},
                                    {"region", server ? server->Name() : std::string("Unknown")}});
    const std::string& application = _gameData->push.pushwooshAppCode;
    const std::string json = BodyOf({{"application", application}, {"hwid", hwid}, {"tags", tags}});
    LogInfo("Setting tags for {0}, {1}", application, hwid);
    LogInfo("Tags: {0}", json);
    co_await SetTagsApiRequest(json);
}

engine::Task<> PushwooshRequestManager::SetTagsApiRequest(std::string json) {
    const engine::HttpResponse response = co_await Post("setTags", std::move(json));
    LogInfo("pushwoosh setTags response: {}", response.body);
    LogInfo("pushwoosh setTags error: {}", response.error);
    // The error text alone decides; the body is not examined. The flag is not cleared here on a
    // failure, so an earlier success stands.
    if (response.error.empty()) *TagsSetWP8 = true;
}

engine::Task<> PushwooshRequestManager::CreateMessage(Json notifications) {
    const PushOptions& options = _gameData->push;
    // Unlike the body of the tags, this one carries the API token, and it is not written to the
    // log.
    co_await CreateMessageApiRequest(BodyOf({{"application", options.pushwooshAppCode},
                                             {"auth", options.pushwooshApiToken},
                                             {"notifications", notifications}}));
}

engine::Task<> PushwooshRequestManager::CreateMessageApiRequest(std::string json) {
    // A static method has no `this`, so the log gets the type instead.
    Log::Debug(typeid(PushwooshRequestManager), "Creating a push message");
    const engine::HttpResponse response = co_await Post("createMessage", std::move(json));
    LogInfo("pushwoosh creating message, response: {}", response.body);
    LogInfo("pushwoosh creating message, error: {}", response.error);
    // This runs after a failure too: the preference holds the body of the latest attempt, not of
    // the latest success.
    engine::Preferences::Current().SetString("prevPushwooshResponse", response.body);
    LogInfo("saving pushwoosh response {0}", response.body);
}

engine::Task<> PushwooshRequestManager::DeleteMessageApiRequest(std::string message) {
    LogInfo("pushwoosh messageCode to delete: {0}", message);
    Log::Debug(this, "Sending the request to delete a push message");
    const engine::HttpResponse response =
        co_await Post("deleteMessage", BodyOf({{"auth", _gameData->push.pushwooshApiToken}, {"message", message}}));
    LogInfo("pushwoosh deleting message, response: {0}", response.body);
    LogInfo("pushwoosh deleting message, error: {0}", response.error);
}
