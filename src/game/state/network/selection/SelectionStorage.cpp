#include "game/state/network/selection/SelectionStorage.h"

#include "engine/crypto/SuccessorId.h"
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

/// One for each host. A device id is an account's password, so no host may learn, or replace, the one that another's
/// server knows.
std::string ContextKey() { return Host::Current().KeyOf(SERVER_SELECTION_CONTEXT_DATA_PKEY); }

/// For settings that the host has not signed, or not yet.
std::string UnsignedContextKey(const Host& host) {
    return Host{.digest = host.digest}.KeyOf(SERVER_SELECTION_CONTEXT_DATA_PKEY);
}

/// Older versions had one context for all hosts. It is kept to find the accounts of their time.
void KeepSharedContext() {
    if (ContextKey() == SERVER_SELECTION_CONTEXT_DATA_PKEY || Preferences().HasKey(SHARED_CONTEXT_PKEY)) return;
    Preferences().SetString(SHARED_CONTEXT_PKEY, Preferences().GetString(SERVER_SELECTION_CONTEXT_DATA_PKEY));
}

Context ReadContext(std::string_view key) {
    const std::string text = Preferences().GetString(key);
    try {
        return text.empty() ? Context() : Context::FromJson(text);
    } catch (const engine::JsonError&) {
        Log::Warning(typeid(Context), "Could not parse previous context data", NETWORK);
        Preferences().SetString(UNREADABLE_CONTEXT_PKEY, text);
        return {};
    }
}

/// The disk has refused the successors, without which the next start would not find their accounts. So they are not
/// used before it takes them, and nothing else may take their place.
engine::PerRun<bool> isTemporary;

/// For a host without a context of its own. Of the ids from before he gets only successors: if he knows an id, he finds
/// the account, and else he learns nothing.
Context BeginWithHost(const Host& host) {
    if (host.key.empty()) return {};
    const std::string unsignedKey = UnsignedContextKey(host);  // the same settings, before he signed them
    Context context = ReadContext(Preferences().HasKey(unsignedKey) ? unsignedKey : SHARED_CONTEXT_PKEY);
    for (ServerData& server : context.ServersList)
        if (!server.DeviceId.empty()) server.DeviceId = engine::SuccessorId::Make(server.DeviceId, host.key);
    Preferences().SetString(ContextKey(), context.ToJson());
    if (Preferences().Save()) return context;
    Preferences().DeleteKey(ContextKey());
    *isTemporary = true;
    return {};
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

bool IsUnsureOfAccount() {
    const Host host = Host::Current();
    if (host.digest.empty() || !host.key.empty() || host.isChanged || Preferences().HasKey(ContextKey())) return false;
    return std::ranges::any_of(ReadContext(SHARED_CONTEXT_PKEY).ServersList,
                               [](const ServerData& server) { return !server.DeviceId.empty(); });
}

bool IsNewWay() { return Host::Current().isChanged && !Preferences().HasKey(ContextKey()); }

Context ReadSharedContext() { return ReadContext(SHARED_CONTEXT_PKEY); }

std::string NameForFiles(const std::string& deviceId) {
    const Host host = Host::Current();
    if (!host.isAtHome) return host.digest.empty() ? deviceId : deviceId + ContextKey();
    for (const ServerData& server : ReadSharedContext().ServersList)
        if (engine::SuccessorId::Succeeds(deviceId, engine::Sha256Hex(server.DeviceId), host.key))
            return server.DeviceId;
    return deviceId;
}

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
    if (ContextKey() != SERVER_SELECTION_CONTEXT_DATA_PKEY) return {};  // its host is not the one of that time
    return Preferences().GetString(LegacyDeviceIdKey(server.Name()));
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
    KeepSharedContext();
    const std::string key = ContextKey();
    const bool isOwnList = key == SERVER_SELECTION_CONTEXT_DATA_PKEY;
    Context context = Preferences().HasKey(key) ? ReadContext(key)
                      : isOwnList               ? RecoverLegacyContext(selectable)
                                                : BeginWithHost(Host::Current());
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
    if (*isTemporary) return false;
    Trace("Saving server selection context data: " + context.WithMaskedDeviceIds().ToJson());
    for (const RememberedServer& remembered : {LAST, HOME})
        if (!(context.*remembered.id).empty()) Preferences().DeleteKey(remembered.spareKey);
    const std::string text = context.ToJson();
    Preferences().SetString(ContextKey(), text);
    const Host host = Host::Current();
    // An older version of the game finds the account at home, and an unsigned copy of the settings the one elsewhere.
    if (host.isAtHome) Preferences().SetString(SERVER_SELECTION_CONTEXT_DATA_PKEY, text);
    else if (!host.key.empty()) Preferences().SetString(UnsignedContextKey(host), text);
    return Preferences().Save();
}

void EraseData() {
    for (const std::string& key : {ContextKey(), UnsignedContextKey(Host::Current())}) Preferences().DeleteKey(key);
    for (const std::string_view key :
         {SERVER_SELECTION_CONTEXT_DATA_PKEY, SHARED_CONTEXT_PKEY, LAST.spareKey, HOME.spareKey})
        Preferences().DeleteKey(key);
}

}  // namespace Novaru::Core::Network::SelectionStorage
