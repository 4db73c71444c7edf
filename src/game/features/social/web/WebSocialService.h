#pragma once
#include "engine/Engine.h"
#include "engine/data/JsonText.h"
#include "game/common/exchange/Services.h"
#include "game/common/identity/SocialSettings.h"

class GameData;
class ProfileInfo;
namespace Novaru::Core::Network {
class ServersList;
namespace ServerSystem {
class INetworkProcessor;
}
}  // namespace Novaru::Core::Network

/// The base of the services for networks that host the game in a web page. The page's user is logged in from the start,
/// so there is no login dialog, no logout and no list of groups.
class WebSocialService : public engine::Component, public ISocialService {
public:
    bool IsLoggedIn() const override { return _player.has_value(); }
    bool IsInitialized() const override { return _player.has_value(); }
    std::optional<NV::Models::Player> Player() const override { return _player; }
    void Login() override {}
    void Logout() override {}
    void JoinGroup(const std::string& /*groupId*/) override {}
    std::optional<Groups> AllSocialGroups() const override { return Groups(); }
    /// Without the player's own id.
    std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const override;
    std::optional<SocialPrice> GetPriceById(const std::string& itemId) const override;
    std::string GetPriceStringById(const std::string& itemId) const override;

protected:
    using Picture = std::shared_ptr<const ui::Image>;

    /// The game server's answer to an upload, or the name of its error.
    struct Uploaded {
        engine::Json answer;
        std::string error;
    };

    void OnWake() override;
    /// Turns an entry of the options' price list into an item on sale.
    virtual SocialGoods ReadGoods(const std::string& key, const engine::Json& entry) const = 0;
    const SocialGoods* FindGoods(const std::string& itemId) const { return _goods.Find(itemId); }

    /// Lets the page call a method by this name.
    void Expose(const std::string& method, const engine::Callback<const std::string&>& receiver) const;
    /// Asks the page, and reads the answer as JSON also where it comes as a text.
    static engine::Task<engine::Json> AskPage(std::string function, engine::Json::List arguments);
    /// False if the condition does not come true within the time that the network has for an answer.
    static engine::Task<bool> Arrives(std::function<bool()> condition);

    /// Takes a list of ids, or of records with a "uid".
    void SetFriends(const engine::Json& friends);
    /// Fails if the page has not named its user.
    void FinishLogin(std::string firstName, std::string lastName);
    void FailLogin();

    engine::Task<Uploaded> Upload(std::string path, std::string uploadUrl, Picture picture);
    /// Asks for the fuel that an invitation earns, if it is available.
    void RewardInvitation(const engine::Callback<>& onPaid);
    void LogFuelIncrease() const;
    bool HasDone(Novaru::Social::SocialAction action) const;
    static void ShowActivity(const engine::Json& actions);

    /// The text followed by the address of the game's page on the network.
    std::string WithLink(const std::string& text, std::string_view network, std::string_view application) const;
    /// The network's dialogs lie behind a game in full screen.
    static void LeaveFullScreen();
    /// In debug builds only, and without secrets.
    static void LogToConsole(std::string_view text);
    /// Null for a text that is no JSON.
    static engine::Json Parse(std::string_view text) { return engine::Json::TryParse(text).value_or(engine::Json()); }

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

private:
    void UpdatePrices();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<Novaru::Core::Network::ServersList> _serversList;

    std::optional<NV::Models::Player> _player;
    std::vector<std::string> _friends;
    engine::OrderedMap<std::string, SocialGoods> _goods;
};
