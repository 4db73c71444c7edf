#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Network {

/// How a server was last chosen.
NAMED_ENUM(SelectionContext, std::int32_t, None, Automatic, ManualOnError, ManualFromSettings, AutoMigrated);

/// The data that the device stores for one server. Each server identifies the player by a separate device id.
struct ServerData {
    /// For the log: the device id is masked.
    std::string ToString() const;

    std::string Id;
    std::string DeviceId;
    SelectionContext LastSelectionContext = SelectionContext::None;
};

/// The saved state that returns the player to the same server and account at the next start. An empty id is none.
struct ServerSelectionContextData {
    /// Throws JsonError for a text that is not what ToJson writes.
    static ServerSelectionContextData FromJson(std::string_view text);
    std::string ToJson() const;
    ServerSelectionContextData WithMaskedDeviceIds() const;

    /// None for a server that the device has never used.
    auto* Find(this auto& self, std::string_view id) {
        const auto found = std::ranges::find(self.ServersList, id, &ServerData::Id);
        return found == self.ServersList.end() ? nullptr : &*found;
    }

    std::string HomeServerId;
    std::string LastServerId;
    bool ManualSelectionRequested = false;
    std::vector<ServerData> ServersList;
};

}  // namespace Novaru::Core::Network
