#pragma once
#include "game/state/network/selection/ServerSelectionContextData.h"
#include "game/state/network/servers/ServerInfo.h"

/// The selection context in the preferences, and what older versions of the game left there.
namespace Novaru::Core::Network::SelectionStorage {

inline constexpr std::string_view SERVER_SELECTION_CONTEXT_DATA_PKEY = "ServerSelectionContextData";
/// A stored context that could not be read is put here before it is written over.
inline constexpr std::string_view UNREADABLE_CONTEXT_PKEY = "ServerSelectionContextData_Unreadable";

/// Whether somebody has changed what the host has signed, so that the player begins anew.
bool IsNewWay();

/// Renames the one device id of the oldest versions, which supported only one server.
void MigrateOldestPreference();
/// Empty if older versions had none for this server.
std::string GetLegacyDeviceId(const ServerInfo& server);
std::string GetLegacyServerId();

/// The stored context, else what older versions left. A home or last server is set aside while it is not selectable.
ServerSelectionContextData InitSelectionContext(const ServerInfos& selectable);
/// Restores the ids that were set aside and whose servers are selectable now. True if there were any.
bool RestoreDroppedServers(ServerSelectionContextData& context, const ServerInfos& selectable);
void ForgetDroppedHomeServer();

/// Saves the context. A home or last server id that is set discards the one that was set aside for it.
/// False if it cannot be written.
bool SaveContext(const ServerSelectionContextData& context);
void EraseData();

}  // namespace Novaru::Core::Network::SelectionStorage
