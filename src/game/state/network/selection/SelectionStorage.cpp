#include "game/state/network/selection/SelectionStorage.h"

#include "engine/storage/Preferences.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/servers/WorldRegion.h"
#include "platform/Host.h"

namespace Novaru::Core::Network::SelectionStorage {

using engine::Format;
using platform::Host;
using Context = ServerSelectionContextData;

namespace {
constexpr std::string_view LEGACY_VARIANT_SERVER_ID_PKEY = "CurrentServer";
constexpr std::string_view LEGACY_VARIANT_DEVICE_ID_PKEY_1 = "GUID";
constexpr std::string_view LEGACY_VARIANT_DEVICE_ID_PKEY_2 = "GUID_";

/// One of the context's two server ids, and where it waits while no list has its server.
struct RememberedServer {
    std::string Context::* id;
    std::string_view spareKey;
    std::string_view dropText;
};
constexpr RememberedServer LAST{&Context::LastServerId, "ServerSelection_DroppedLastServerId",
                                "Drop last attempted server: "};
constexpr RememberedServer HOME{&Context::HomeServerId, "ServerSelection_DroppedHomeServerId", "Drop home server: "};

engine::Preferences& Preferences() { return engine::Preferences::Current(); }

void Trace(std::string_view message, Log::Where where = Log::Where::current()) {
    Log::Debug(typeid(Context), message, NETWORK, where);
}

std::string LegacyDeviceIdKey(std::string_view serverName) {
    return std::string(LEGACY_VARIANT_DEVICE_ID_PKEY_2).append(serverName);
}

/// A device id is an account's password, so no host may learn, or replace, the one that another's server knows.
std::string ContextKey() { return Host::Current().KeyOf(SERVER_SELECTION_CONTEXT_DATA_PKEY); }

Context ReadStoredContext() {
    const std::string text = Preferences().GetString(ContextKey());
    try {
        return Context::FromJson(text);
    } catch (const engine::JsonError&) {
        Log::Warning(typeid(Context), "Could not parse previous context data", NETWORK);
        Preferences().SetString(UNREADABLE_CONTEXT_PKEY, text);
        return {};
    }
}

Context RecoverLegacyContext(const ServerInfos& selectable) {
    Trace("Creating new server selection context data");
    Context context;
    for (const auto& server : selectable) {
        const std::string deviceId = GetLegacyDeviceId(*server);
        if (deviceId.empty()) continue;
        Trace("legacyDeviceId: " + Masked(deviceId));
        Trace(Format("Recover legacy server: {0} deviceId: {1}.", server->Short(), Masked(deviceId)));
        context.ServersList.push_back({server->Short(), deviceId});
    }

    const std::string home = GetLegacyServerId();
    if (home.empty() || !FindServer(selectable, home)) return context;
    if (!context.Find(home)) context.ServersList.push_back({.Id = home});
    context.Find(home)->LastSelectionContext = SelectionContext::Automatic;
    context.HomeServerId = context.LastServerId = home;
    Trace("Recover old home server: " + home + ".");
    return context;
}
}  // namespace

bool IsNewWay() { return Host::Current().isChanged && !Preferences().HasKey(ContextKey()); }

void MigrateOldestPreference() {
    auto& preferences = Preferences();
    if (!preferences.HasKey(LEGACY_VARIANT_DEVICE_ID_PKEY_1)) return;
    preferences.SetString(LegacyDeviceIdKey(engine::NameOf(WorldRegion::Europe)),
                          preferences.GetString(LEGACY_VARIANT_DEVICE_ID_PKEY_1));
    preferences.SetInt(LEGACY_VARIANT_SERVER_ID_PKEY, std::to_underlying(WorldRegion::Europe));
    preferences.DeleteKey(LEGACY_VARIANT_DEVICE_ID_PKEY_1);
    preferences.Save();
}

std::string GetLegacyDeviceId(const ServerInfo& server) {
    return Preferences().GetString(Host::Current().KeyOf(LegacyDeviceIdKey(server.Name())));
}

std::string GetLegacyServerId() {
    if (!Preferences().HasKey(LEGACY_VARIANT_SERVER_ID_PKEY)) return {};
    switch (WorldRegion(Preferences().GetInt(LEGACY_VARIANT_SERVER_ID_PKEY))) {
        case WorldRegion::Europe: return "EU";
        case WorldRegion::Asia: return "SG";
        case WorldRegion::Debug: return "DE";
        default: return {};
    }
}

Context InitSelectionContext(const ServerInfos& selectable) {
    Context context = Preferences().HasKey(ContextKey()) ? ReadStoredContext() : RecoverLegacyContext(selectable);
    for (const RememberedServer& remembered : {LAST, HOME}) {
        std::string& id = context.*remembered.id;
        if (id.empty() || FindServer(selectable, id)) continue;
        Trace(Format("{0}{1} cause server not find in list", remembered.dropText, id));
        Preferences().SetString(remembered.spareKey, std::exchange(id, {}));
    }
    RestoreDroppedServers(context, selectable);
    return context;
}

bool RestoreDroppedServers(Context& context, const ServerInfos& selectable) {
    bool hasRestored = false;
    for (const RememberedServer& remembered : {LAST, HOME}) {
        const std::string dropped = Preferences().GetString(remembered.spareKey);
        if (dropped.empty() || !(context.*remembered.id).empty() || !FindServer(selectable, dropped)) continue;
        context.*remembered.id = dropped;
        hasRestored = true;
    }
    return hasRestored;
}

void ForgetDroppedHomeServer() { Preferences().DeleteKey(HOME.spareKey); }

bool SaveContext(const Context& context) {
    Trace("Saving server selection context data: " + context.WithMaskedDeviceIds().ToJson());
    for (const RememberedServer& remembered : {LAST, HOME})
        if (!(context.*remembered.id).empty()) Preferences().DeleteKey(remembered.spareKey);
    Preferences().SetString(ContextKey(), context.ToJson());
    return Preferences().Save();
}

void EraseData() {
    for (const std::string_view key : {LAST.spareKey, HOME.spareKey}) Preferences().DeleteKey(key);
    Preferences().DeleteKey(ContextKey());
}

}  // namespace Novaru::Core::Network::SelectionStorage
