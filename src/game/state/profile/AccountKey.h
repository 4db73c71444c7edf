#pragma once
#include <string>

class ProfileInfo;

/// A text that differs for each account, to name what the device keeps for it. Each server hands out device ids of its
/// own, while player ids repeat from server to server.
std::string AccountKey(const ProfileInfo& profile);
