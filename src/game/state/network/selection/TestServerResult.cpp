/*
 * Turns a probe's outcome into one line of text, testing success first, then deployment, then the
 * kinds of error.
 */
#include "game/state/network/selection/TestServerResult.h"

#include "engine/text/Format.h"

namespace Novaru::Core::Network {

std::string TestServerResult::ToString() const {
    if (IsSuccess)
        return engine::Format("Test is successful. Elapsed time: {0} ms. Received data: {1}.", ElapsedMilliSeconds,
                              engine::Join(NetSettings.Regions, ", "));
    if (IsDeploying) return "Test is not successful cause of server deploying.";
    if (IsNetworkError) return "Test is not successful cause of network error. Error: " + ErrorMessage + ".";
    if (IsServerError) return "Test is not successful cause of server error. Error: " + ErrorMessage + ".";
    // Reached when no flag is set, as with a common error or a cancelled probe, whose message is
    // empty.
    return "Test is not successful cause of error. Error: " + ErrorMessage + ".";
}

}  // namespace Novaru::Core::Network
