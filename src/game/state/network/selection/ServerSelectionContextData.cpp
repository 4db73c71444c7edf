#include "game/state/network/selection/ServerSelectionContextData.h"

#include "game/state/network/NetworkLog.h"

namespace Novaru::Core::Network {

using engine::Json;

namespace {
std::string TextOrEmpty(const Json& value) { return value.IsNull() ? "" : value.AsString(); }

Json TextOrNull(const std::string& text) { return text.empty() ? Json() : Json(text); }

ServerData ReadServer(const Json& server) {
    if (!server.IsObject()) throw engine::JsonError("a server's record is no object");
    const auto context = engine::FromNumber<SelectionContext>(server["LastSelectionContext"].IntegerOr(0));
    return {TextOrEmpty(server["Id"]), TextOrEmpty(server["DeviceId"]), context.value_or(SelectionContext::None)};
}
}  // namespace

std::string ServerData::ToString() const {
    return engine::Format("Id: {0} DeviceId: {1} LastSelectionContext: {2}", Id, Masked(DeviceId),
                          LastSelectionContext);
}

ServerSelectionContextData ServerSelectionContextData::FromJson(std::string_view text) {
    const Json root = Json::Parse(text);
    if (!root.IsObject() && !root.IsNull()) throw engine::JsonError("the context is no object");
    ServerSelectionContextData context{TextOrEmpty(root["HomeServerId"]),
                                       TextOrEmpty(root["LastServerId"]),
                                       root["ManualSelectionRequested"].BoolOr(false),
                                       {}};
    if (root["ServersList"].IsNull()) return context;
    for (const Json& server : root["ServersList"].AsArray()) context.ServersList.push_back(ReadServer(server));
    return context;
}

std::string ServerSelectionContextData::ToJson() const {
    Json servers = Json::Array();
    for (const ServerData& server : ServersList)
        servers.Add(Json::Object({{"Id", server.Id},
                                  {"DeviceId", TextOrNull(server.DeviceId)},
                                  {"LastSelectionContext", std::to_underlying(server.LastSelectionContext)}}));
    const Json root = Json::Object({{"HomeServerId", TextOrNull(HomeServerId)},
                                    {"LastServerId", TextOrNull(LastServerId)},
                                    {"ManualSelectionRequested", ManualSelectionRequested},
                                    {"ServersList", servers}});
    return root.ToText();
}

ServerSelectionContextData ServerSelectionContextData::WithMaskedDeviceIds() const {
    ServerSelectionContextData copy = *this;
    for (ServerData& server : copy.ServersList) server.DeviceId = Masked(server.DeviceId);
    return copy;
}

}  // namespace Novaru::Core::Network
