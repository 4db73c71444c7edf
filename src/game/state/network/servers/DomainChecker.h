#pragma once
#include "engine/Engine.h"
#include "game/state/network/servers/WorldRegion.h"
#include "game/state/project/Interface.h"

/// The hosts of the older request layer and the maker's web domains, from the settings' "domains", and which of them
/// answer. What the settings leave out is the first game server's host. A host may have a port.
class DomainChecker {
public:
    using Hosts = std::vector<std::string>;
    template <class T> using ByRegion = engine::OrderedMap<WorldRegion, T>;

    /// "https", unless the hosts are reached otherwise.
    static const std::string& Protocol();
    /// Throws for an interface that has no hosts, as do the two below.
    static const ByRegion<std::string>& DomainForUse(Interface interface);
    /// The region's host without its first label.
    static std::string GetOnlyDomain(Interface interface, WorldRegion region);
    /// Gives each region the first of its hosts that answers.
    static engine::Task<> CheckDomains(Interface interface);

    /// Finds out which web domains answer.
    static engine::Task<> ResponseChecker();
    static const ByRegion<Hosts>& DomainsResponsed();
};
