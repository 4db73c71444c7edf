#pragma once
#include <string>
#include <string_view>

class ProfileInfo;

/// A text that differs for each account, to name what the device keeps for it. Each server hands out device ids of its
/// own, while player ids repeat from server to server.
std::string AccountKey(const ProfileInfo& profile);
/// The key of what the preferences keep for this account alone.
std::string AccountPreference(const ProfileInfo& profile, std::string_view key);
