#pragma once
#include "engine/Engine.h"
#include "platform/networks/StandInDialog.h"

namespace platform {

/// A stand-in's login at the networks' double. The device keeps it across runs.
struct StandInLogin {
    /// The login that is kept for "vk" or "ok".
    static std::optional<StandInLogin> Kept(const std::string& network);
    static void Forget(const std::string& network);
    /// Asks the player for a name until the double accepts one, and keeps the login. False if the player cancels.
    static engine::Task<bool> Ask(std::string network);
    /// Registers the name for this device, and keeps the login with a new token.
    static engine::Task<std::optional<StandInDialog::Refusal>> SignIn(std::string network, std::string name,
                                                                      engine::PartOfWait = {});

    std::string name;
    int userId = 0;
    std::string token;
    engine::Date issued;
};

}  // namespace platform
