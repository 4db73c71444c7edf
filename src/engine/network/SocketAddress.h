#pragma once
#include <string>
#include <vector>

namespace engine {

/// Whether the text has only the characters of a host name or an IP address.
bool IsHostName(const std::string& text);
bool IsNumericHost(const std::string& host);
/// The host as an address spells it: an IPv6 address stands in brackets.
std::string HostInUrl(const std::string& host);

/// The IP addresses of a host as texts, those of IPv4 first; empty if it has none. It may block for a name.
std::vector<std::string> ResolveHost(const std::string& host);
bool IsLoopbackAddress(const std::string& address);

}  // namespace engine
