#include "game/state/network/requests/NetworkResponse.h"

#include "engine/core/Log.h"
#include "game/state/network/requests/NetworkTools.h"

namespace Novaru::Core::Network::ServerSystem {

using engine::Json;

namespace {

Json ReadData(const std::string& text) {
    try {
        const Json root = Json::Parse(text);
        return root.IsObject() ? root : Json();
    } catch (const engine::JsonError& error) {
        engine::LogWarning("JSON parse error: {}, text: ({} bytes)", error.what(), text.size());
        return Json::Object();
    }
}

}  // namespace

NetworkResponse::NetworkResponse(std::string text, bool isInitializedNow, std::int64_t statusCode)
    : _text(std::move(text)), _statusCode(statusCode) {
    if (isInitializedNow) _prefs.emplace(Data());
}

const Json& NetworkResponse::Data() const {
    if (!_data) _data = ReadData(_text);
    return *_data;
}

JsonPrefs& NetworkResponse::Prefs() const {
    if (!_prefs) _prefs.emplace(Data());
    return *_prefs;
}

// Each reads from the root, even if a caller has moved Prefs() into a group.
int NetworkResponse::Status() const { return JsonPrefs(Data()).ValueInt("status"); }

int NetworkResponse::PlayerId() const { return JsonPrefs(Data()).ValueInt("playerId"); }

std::string NetworkResponse::Message() const { return Data()["message"].StringOr(""); }

std::string NetworkResponse::Token() const { return Data()["token"].StringOr(""); }

std::string NetworkResponse::Device() const { return Data()["device"].StringOr(""); }

Novaru::Http::Error NetworkResponse::ServerError() const {
    const int code = JsonPrefs(Data()).ValueInt("error");
    return NetworkTools::IsKnownServerErrorCode(code) ? Novaru::Http::Error(code) : Novaru::Http::Error::UNKNOWN_ERROR;
}

bool NetworkResponse::HasProfileChanges() const { return Data().Has("profileChanges"); }

Json NetworkResponse::ProfileChanges() const {
    const Json& changes = Data()["profileChanges"];
    return changes.IsObject() ? changes : Json();
}

}  // namespace Novaru::Core::Network::ServerSystem
