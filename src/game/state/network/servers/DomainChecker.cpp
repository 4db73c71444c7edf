/*
 * Keeps one set of tables with the hosts of each interface and region, and updates it by probing.
 * The settings are read on first access through Known, and the first host of each list is in use
 * from then on. CheckDomains may replace that choice with a host that answers, and ResponseChecker
 * separately records which web domains answer. The getters return references into these tables, so
 * they show the latest finished check.
 */
#include "game/state/network/servers/DomainChecker.h"

#include "engine/network/Http.h"
#include "engine/network/Uri.h"
#include "engine/storage/Settings.h"

namespace {
using Hosts = DomainChecker::Hosts;
template <class T> using ByRegion = DomainChecker::ByRegion<T>;

/// All that is known about hosts and domains in this run.
struct Tables {
    std::string protocol;
    std::map<Interface, ByRegion<std::string>> domainForUse;
    std::map<Interface, ByRegion<Hosts>> serverDomains;
    ByRegion<Hosts> domainsAll;
    ByRegion<Hosts> domainsResponsed;
};

// Each of the three regions ends up with at least one host, because an empty list gets the
// fallback.
ByRegion<Hosts> ReadHosts(const engine::Json& byRegion, const std::string& fallback) {
    ByRegion<Hosts> table;
    for (const WorldRegion region : {WorldRegion::Debug, WorldRegion::Europe, WorldRegion::Asia}) {
        Hosts& hosts = table[region];
        for (const engine::Json& host : byRegion[engine::NameOf(region)].Items()) hosts.push_back(host.AsString());
        if (hosts.empty()) hosts.push_back(fallback);
    }
    return table;
}

Tables ReadTables() {
    const auto& settings = engine::Settings::Current();
    const engine::Json& domains = settings["domains"];
    const std::string firstAddress = settings["serversList"]["profileServerList"][0]["endpointHttps"].StringOr("");
    // An address that cannot be parsed gives https and localhost, so the tables can be filled in
    // any case.
    const auto firstServer =
        engine::Uri::Parse(firstAddress).value_or(engine::Uri{.scheme = "https", .host = "localhost"});

    Tables tables;
    tables.protocol = domains["protocol"].StringOr(firstServer.scheme);
    tables.domainsAll = ReadHosts(domains["web"], firstServer.Authority());
    for (const Interface interface : {Interface::Marrowgate, Interface::Vantorra, Interface::Trelmo2}) {
        tables.serverDomains[interface] = ReadHosts(domains[engine::NameOf(interface)], firstServer.Authority());
        // ReadHosts leaves no list empty, so front() is valid here.
        for (const auto& [region, hosts] : tables.serverDomains[interface])
            tables.domainForUse[interface][region] = hosts.front();
    }
    return tables;
}

Tables& Known() {
    static engine::PerRun<std::optional<Tables>> tables;
    if (!*tables) *tables = ReadTables();
    return **tables;
}

// Sends a HEAD request, as the body is not needed. Only the status OK counts; any other one is no
// answer.
engine::Task<bool> Answers(std::string host) {
    const auto response = co_await engine::SendWebRequest(engine::HttpRequest::Head(Known().protocol + "://" + host));
    co_return response.status == engine::HttpStatus::OK;
}

// Digits, dots and colons only, so a port may follow the address.
bool IsNumericAddress(std::string_view host) { return host.find_first_not_of("0123456789.:") == host.npos; }
}  // namespace

const std::string& DomainChecker::Protocol() { return Known().protocol; }

const ByRegion<std::string>& DomainChecker::DomainForUse(Interface interface) {
    return Known().domainForUse.at(interface);
}

const ByRegion<Hosts>& DomainChecker::DomainsResponsed() { return Known().domainsResponsed; }

std::string DomainChecker::GetOnlyDomain(Interface interface, WorldRegion region) {
    const std::string& host = DomainForUse(interface).at(region);
    const auto dot = host.find('.');
    // "a.b.c:80" gives "b.c:80". A host without a dot stays whole, and so does a numeric address,
    // which would be useless without its first number.
    return dot == host.npos || IsNumericAddress(host) ? host : host.substr(dot + 1);
}

engine::Task<> DomainChecker::CheckDomains(Interface interface) {
    // The loop stays valid across the waits because only domainForUse is changed, not the table it
    // walks.
    for (const auto& [region, hosts] : Known().serverDomains.at(interface)) {
        if (region == WorldRegion::Debug) continue;
        for (const std::string& host : hosts) {
            // Hosts are tried one after another in the settings' order. If none answers, the
            // region keeps the host it had.
            if (!co_await Answers(host)) continue;
            Known().domainForUse[interface][region] = host;
            break;
        }
    }
}

engine::Task<> DomainChecker::ResponseChecker() {
    for (const auto& [region, domains] : Known().domainsAll) {
        if (region == WorldRegion::Debug) continue;
        // Collected apart and stored once the region is done, so readers never see a half-filled
        // list. A region where nothing answers gets an empty list, and Debug gets no entry.
        Hosts answering;
        for (const std::string& domain : domains)
            if (co_await Answers(domain)) answering.push_back(domain);
        Known().domainsResponsed[region] = std::move(answering);
    }
}
