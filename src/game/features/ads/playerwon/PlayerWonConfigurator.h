#pragma once
#include "game/features/ads/playerwon/VideoAdRecords.h"

/// Fills the video provider's records with what the game knows about the player.
class PlayerWonConfigurator {
public:
    /// The advertising identifier; none until the first authorization.
    static const std::optional<std::string>& Idfa() { return *_idfa; }
    static void SetIdfa(std::optional<std::string> idfa) { *_idfa = std::move(idfa); }

    /// The provider's code of the player's country; "XX" for a country that it does not list.
    static std::string Country();
    /// Whether the player falls under the European privacy rules.
    static bool IsGdprUser();
    /// English for a language that the provider does not have.
    static std::string Language();

    static VideoAdSessionDetails GetSessionDetails();
    /// An empty slot id is none.
    static VideoAdClientDetails GetClientDetails(std::string clientIp, std::string slotId);

private:
    static inline engine::PerRun<std::optional<std::string>> _idfa;
};
