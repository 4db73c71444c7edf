#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Nakama::Realtime {

/// One endpoint of the open-source game server.
struct NakamaServer {
    std::string_view Scheme() const { return Secure ? "https" : "http"; }
    /// The address, never the key.
    std::string ToString() const;
    bool operator==(const NakamaServer&) const = default;

    std::string Host = "localhost";
    int Port = 7350;
    bool Secure = false;
    std::string ServerKey;
};

/// A region of the open-source game server; its id serves as the region's code.
struct NakamaRegion {
    bool operator==(const NakamaRegion&) const = default;

    std::string Region;
    NakamaServer Server;
};

/// The master servers of the open-source back end, for any thread.
class NakamaSettings {
public:
    std::vector<NakamaRegion> MasterServers() const;
    void SetMasterServers(std::vector<NakamaRegion> regions);
    /// An empty id stands for the first region.
    std::optional<NakamaServer> GetServerByRegion(std::string_view region) const;

private:
    mutable std::mutex _masterServersLock;
    std::vector<NakamaRegion> _masterServers;
};

}  // namespace Nakama::Realtime
