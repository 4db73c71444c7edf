#pragma once
#include "engine/interface/Sprite.h"
#include "game/features/hangar/crews/CrewsVM.h"

class ProfileInfo;
namespace Novaru::Global::Messages {
struct PageChangedMessage;
}

namespace Novaru::SubCore::Crews {

/// The flat picture of a crew in the hangar: on the stand while the crews' page is open, and beside it in the main menu
/// if the player wishes. The sprite is drawn on a canvas, at the place where the camera shows an anchor in the world.
class CrewSceneView : public engine::Component {
public:
    /// Whether the player wants the picture in the main menu.
    bool IsShow() const { return _isShow; }
    void SetIsShow(bool isShow);

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void ShowPicture(bool isShown);
    void SetPosition();
    void FollowAnchor();
    void PageChangedHandler(const Global::Messages::PageChangedMessage& message);
    void UpdateStateHandler(Core::Crews::Views::CrewFlags flags, const Core::Crews::Views::CrewState& state);
    engine::Flow ShowIcon(int icon);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<Core::Crews::Views::CrewsVM> _crewsVM;
    std::string _bundleName = "sprites", _spriteNameFormat = "crew_{0:000}";
    engine::Ref<ui::Sprite> _spriteRenderer;
    engine::Ref<engine::SceneObject> _anchor;  // the middle of the picture's lower edge
    glm::vec3 _positionForShop{0};
    glm::vec2 _metres{1};                     // the picture's size in the world
    glm::vec2 _screenResolution{2340, 1080};  // to which the positions refer

    bool _isShow = false;
    int _icon = -1;  // the requested icon, which may still be loading
    glm::vec3 _initPosition{0};
    glm::ivec2 _lastResolution{2340, 1080};
    std::map<int, ui::ImagePointer> _sprites;
};

}  // namespace Novaru::SubCore::Crews
