#pragma once
#include "engine/Engine.h"
#include "game/common/identity/Player.h"

namespace ui {
struct Image;
}

/// The game's link to one social network.
class ISocialService {
public:
    /// The player's id on that network.
    virtual std::string Uid() const = 0;
    /// The logged-in player; empty before the login.
    virtual std::optional<NV::Models::Player> Player() const = 0;
    /// The ids on that network of the player's friends who play this game; none if the network does not tell.
    virtual std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const { return {}; }
    /// Opens the network's dialog for inviting a friend, if it has one.
    virtual void InviteFriend() {}
    /// Tells of the player's new level on his wall, if the network has one.
    virtual void PostNewLevelToWall() {}
    /// Posts a text with a picture in the player's name; the callback hears whether that has succeeded.
    virtual void Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) = 0;

protected:
    ~ISocialService() = default;
};
