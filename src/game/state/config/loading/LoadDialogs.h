#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"
#include "game/state/network/requests/Exceptions.h"

/// Shows the player the progress of an options load, and its failure.
class LoadDialogs : public engine::Service {
public:
    static constexpr const char* SERVER_DATA_ERROR = "Server data error";
    static constexpr const char* CONNECTING = "Connecting to server...";
    static constexpr const char* USING_CACHE = "Using cached game data. Some features may be outdated.";

    /// Shows or hides the loading indicator; the message is only logged.
    void ShowLoadingIndicator(bool isShown, const std::string& message);
    void HideWaitingIndicatorAndClearServerChoose() { ShowLoadingIndicator(false, ""); }
    /// Shows a fatal error; closing the box quits the game.
    void CriticalError(const std::string& text);
    void ShowConnectionError();
    void ShowPlayerBannedWindow(const Novaru::Core::Network::Exceptions::PlayerBannedException& ban);
    /// Asks whether to try again; any other answer quits the game.
    void ShowNetworkErrorDialog(const engine::Callback<>& tryAgain);
    static void ShowWarningMessage(std::string_view text);

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
};
