#pragma once
#include "backend/World.h"
#include "backend/rooms/RoomServer.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Battle.h"
#include "support/Squads.h"

/// A veteran in the hangar, and two guests who can be his squad.
struct InSquad : testing::Test, Battle {
    using Battle::Run;
    using Command = PhotonSquad::Command;
    using State = PhotonSquad::State;

    static constexpr const char* TO_CONSUMABLES = "--click btnToBattle --click scnb_Marrowgate_1";

    InSquad() : Battle(Mode::Deathmatch, Start::InHangar) {}

    static int MyId() { return ProfileInfo::Instance->profileId; }
    backend::ConnectionFaults& MyFaults() { return server.Rooms().FaultsOf(std::to_string(MyId())); }
    bool HasPlatoon(std::int64_t playerId) {
        bool hasOne = false;
        server.Visit([&](backend::World& world) { hasOne = world.platoons.Of(playerId).has_value(); });
        return hasOne;
    }
    /// The guest sends a command, and it has time to arrive.
    void Say(Guest& guest, Command command, realtime::Value data = {}, std::int64_t claimedId = 0) {
        Squads::Say(guest, command, std::move(data), claimedId);
        Run(0.3);
    }
    /// One of the player's properties, as a guest in his room has it.
    template <class T> static T SeenBy(const Guest& guest, const char* key) {
        for (const auto& player : guest.client.CurrentRoom()->OtherPlayers())
            if (player->UserId() == std::to_string(MyId()))
                return realtime::ValueOr(player->CustomProperties(), key, T());
        throw std::runtime_error("the player is not in the guest's room");
    }
    /// What is read once a message box has opened.
    std::vector<std::string> ReadMessage(double seconds = 30) {
        RunUntil(Novaru::MessageBox::MessageBox::IsShown, seconds);
        return Read();
    }
    static auto Shows(const std::string& text) { return testing::Contains(testing::HasSubstr(text)); }

    Guest &ann = AddGuest("Ann"), &bob = AddGuest("Bob");
};
