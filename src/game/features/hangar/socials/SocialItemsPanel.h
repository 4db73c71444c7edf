#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ISocialService;
class SocialNetworkGroup;
namespace Novaru::Core::UI::Toolkit {
class UniAlignerBase;
}

/// The base of the account tab and the link suggestion: the login buttons while the player is logged in to no network,
/// else the user and groups of the first network with a login. It is rebuilt after each login, logout and change of
/// language.
class SocialItemsPanel : public engine::Component {
public:
    /// Builds the items anew.
    void Initialize() override = 0;
    /// Whether there is a network that the player can link.
    static bool OffersNetwork();

protected:
    /// Of the available networks, the first whose user is logged in.
    static ISocialService* FindLoggedInService();

    void OnWake() override;
    void DestroyOldItems();
    void CreateLoginItems(float space);
    void CreateUserItems(ISocialService& service, float spaceAroundUser, float spaceAroundGroups);
    void Align();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Template _groupItemViewPrefab;
    float _spaceBetweenItems = 0;

private:
    using Aligner = Novaru::Core::UI::Toolkit::UniAlignerBase;

    engine::SceneObject& CreateItem(const engine::Template& model, Aligner& aligner, float before, float after);
    void CreateLoginItemView(ISocialService& service, float space);
    void CreateLogoutItemView(ISocialService& service, float space);
    void CreateSocialGroupItemView(const std::shared_ptr<SocialNetworkGroup>& group, float space);

    engine::Template _loginItemViewPrefab, _logoutItemViewPrefab;
    engine::Ref<Aligner> _socialButtonsAligner, _groupsAligner;
    engine::Ref<engine::SceneObject> _btnOpenGameAccount;
    std::vector<engine::Ref<engine::SceneObject>> _items;
};
