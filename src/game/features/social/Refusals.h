#pragma once

#include <initializer_list>
#include <string_view>

#include "game/state/network/requests/NetworkError.h"

/// Tells the player why the server has refused a request.
namespace Refusals {

/// The key of the text that explains one of the server's error codes.
struct Reason {
    Novaru::Http::Error code;
    std::string_view key;
};

/// Shows the reason for the error's code in a message box, or a general text if there is none.
void Tell(const Novaru::Core::Network::NetworkError& error, std::initializer_list<Reason> reasons = {});

}  // namespace Refusals
