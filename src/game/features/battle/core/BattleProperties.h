#pragma once

#include "realtime/types/Value.h"

namespace realtime {
class Client;
class Player;
}  // namespace realtime

/// Applies the properties that players and the room publish to the units. A bot's figures are room properties, under
/// "bt", the figure's key and the bot's id: "btsc901". A value of the wrong type is skipped.
class BattleProperties : public engine::Component {
public:
    static constexpr std::string_view PHOTON_BT_WORD = "bt";

    /// A unit also calls this with all of its owner's properties when it is created.
    static void OnPlayerPropertiesChanged(int playerId, const realtime::Table& changes);

    /// Raised with a player's id and the text of the settings that he shares with the others.
    static inline engine::PerRun<engine::Event<int, const std::string&>> OnPlayerSettings;

protected:
    void OnWake() override;

private:
    void OnRoomPropertiesUpdate(const realtime::Table& changes);
    void OnPlayerPropertiesUpdate(realtime::Player& player, const realtime::Table& changes);
    void ApplyGoldRush(const realtime::Table& changes);

    engine::Inject<realtime::Client> _client;
};
