#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Whether the text has only the characters of a host name or an IP address.
bool IsHostName(const std::string& text);
bool IsNumericHost(const std::string& host);
/// The host as an address spells it: an IPv6 address stands in brackets.
std::string HostInUrl(const std::string& host);

/// The IP addresses that this machine has now, by which networks know it.
std::vector<std::string> OwnAddresses();
bool IsLoopbackAddress(const std::string& address);
/// What limits for one sender count by: an IPv4 address, or the first 64 bits of an IPv6 address, since everybody has
/// the rest to himself. An IPv4 address may also be written as an IPv6 one, and either may stand in brackets.
std::string NetworkOf(std::string_view address);

}  // namespace engine
