#pragma once
#include "engine/Engine.h"
#include "game/common/identity/Player.h"
#include "game/common/identity/SocialTypes.h"

class SocialNetworkGroup;
namespace AchievementsIds {
enum class Id : int;
}
namespace ui {
struct Image;
}

/// The game's link to one social network.
class ISocialService {
public:
    using AuthParams = engine::OrderedMap<std::string, std::string>;
    using Groups = std::vector<std::shared_ptr<SocialNetworkGroup>>;

    /// Raised when the network's kit is set up, or has proved unusable; again after each login.
    engine::Event<ISocialService&, Novaru::Social::SocialInitializationState> InitializationFinished;
    /// Raised once `Player`, `Uid` and `GetAuthParams` are ready, also for a login kept from an earlier run.
    engine::Event<ISocialService&> LoginSucceed;
    engine::Event<> LoginFail, LogoutSucceed;
    /// Raised with the id that `JoinGroup` was given.
    engine::Event<const std::string&> GroupJoined;
    engine::Event<> GroupJoinErrorOccured;

    virtual bool IsLoggedIn() const = 0;
    virtual bool IsInitialized() const = 0;
    virtual Novaru::Social::SocialPlatform Platform() const = 0;
    virtual std::optional<::SocialNetworkInfo> SocialNetworkInfo() const = 0;

    // ---- the user
    /// Opens the network's login dialog. The outcome is `LoginSucceed`, `LoginFail` or `LogoutSucceed`.
    virtual void Login() = 0;
    virtual void Logout() = 0;
    /// The logged-in user; empty before the login.
    virtual std::optional<NV::Models::Player> Player() const = 0;
    /// The user's id on that network.
    virtual std::string Uid() const = 0;
    virtual std::string AvatarUrl() const = 0;
    /// The identity fields that go with every request to the game server, in this order.
    virtual AuthParams GetAuthParams() const = 0;

    // ---- friends and groups
    virtual void InviteFriend() = 0;
    /// The ids on that network of the user's friends who play this game; none if the network does not tell.
    virtual std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const = 0;
    /// The community groups offered to the user; none until they are loaded.
    virtual std::optional<Groups> AllSocialGroups() const = 0;
    virtual void JoinGroup(const std::string& groupId) = 0;
    /// Asks the network what the user has done for the game, and reports what is new to `SocialSettings`.
    virtual void UpdateSocialActivity() = 0;

    // ---- payments, on web platforms
    virtual void ShowPayment(const std::string& itemId) = 0;
    virtual std::optional<SocialPrice> GetPriceById(const std::string& itemId) const = 0;
    virtual std::string GetPriceStringById(const std::string& itemId) const = 0;

    // ---- the user's wall
    /// Posts a text with a picture; the callback receives whether that succeeded.
    virtual void Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) = 0;
    virtual void PostNewLevelToWall() = 0;
    virtual void PostAchievement(AchievementsIds::Id achievement, const std::string& text) = 0;

protected:
    virtual ~ISocialService() = default;
};
