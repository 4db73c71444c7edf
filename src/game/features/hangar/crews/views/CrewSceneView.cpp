#include "game/features/hangar/crews/views/CrewSceneView.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/bundles/BundleResourceManager.h"
#include "game/ui/pages/GUIPager.h"

namespace Novaru::SubCore::Crews {

using Core::Crews::Views::CrewFlags, Core::Crews::Views::CrewState;
using engine::On;
using Global::Messages::PageChangedMessage;

namespace {
constexpr std::string_view IS_SHOW_KEY = "Crews.View.IsShow";
constexpr int PLACEHOLDER_ICON = 0, NO_ICON = -1;
}  // namespace

/// Gives the hangar its crew picture.
class CrewSceneViewInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override { container.BindTemplate<CrewSceneView>(_prefab); }

private:
    engine::Template _prefab;
};

void CrewSceneView::OnWake() {
    if (!_crewsVM) return Owner().Destroy();
    _initPosition = _anchor->Position();
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&CrewSceneView::PageChangedHandler>(this));
}

void CrewSceneView::OnEnabled() {
    _spriteRenderer->Owner().SetActive(false);
    if (!_crewsVM) return;
    SetPosition();
    WhileEnabled(_crewsVM->UpdateStateEvent.Add(On<&CrewSceneView::UpdateStateHandler>(this)));
    _crewsVM->SendEvent();
    engine::Preferences& preferences = engine::Preferences::Current();
    if (!_profileInfo->IsTutorialAccomplished(Tutorials::buyCamouflage)) preferences.SetInt(IS_SHOW_KEY, 0);
    SetIsShow(preferences.GetInt(IS_SHOW_KEY) == 1);
}

void CrewSceneView::OnDestroyed() {
    if (_crewsVM) engine::Preferences::Current().SetInt(IS_SHOW_KEY, _isShow ? 1 : 0);
}

// ---- where it is, and whether it shows

void CrewSceneView::SetIsShow(bool isShow) {
    _isShow = isShow;
    ShowPicture(isShow);
}

void CrewSceneView::ShowPicture(bool isShown) {
    _spriteRenderer->Owner().SetActive(isShown);
    ShowIcon(_icon);
}

void CrewSceneView::PageChangedHandler(const PageChangedMessage& message) {
    const bool hasPlace =
        message.ActivePageName == GUIPager::MAIN_MENU || message.ActivePageName == CrewDisplay::PAGE_NAME;
    ShowPicture(_crewsVM->IsSelectionMode() || (_isShow && hasPlace));
    SetPosition();
}

void CrewSceneView::SetPosition() {
    _lastResolution = engine::Screen::Current().Size();
    const glm::vec2 ratio = glm::vec2(glm::max(_lastResolution, 1)) / _screenResolution;
    glm::vec3 position = _crewsVM->IsSelectionMode() ? _positionForShop : _initPosition;
    position.x *= ratio.x / ratio.y;
    _anchor->SetPosition(position);
}

void CrewSceneView::OnLateFrame() {
    if (!_crewsVM) return;
    if (engine::Screen::Current().Size() != _lastResolution) SetPosition();
    if (_spriteRenderer->Owner().IsActive()) FollowAnchor();
}

void CrewSceneView::FollowAnchor() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    const auto seen = [&](float height) {
        const glm::vec3 point = _anchor->WorldPosition() + glm::vec3(0, height, 0);
        return engine::Screen::Current().ToInterface(camera->WorldToScreen(point));
    };
    const glm::vec2 feet = seen(0);
    const glm::vec2 size = _metres * ((seen(_metres.y).y - feet.y) / _metres.y);
    const glm::vec3 middle(feet.x, feet.y + size.y / 2, 0);
    engine::SceneObject& picture = _spriteRenderer->Owner();
    if (picture.Size() != size) picture.SetSize(size);
    if (picture.Position() != middle) picture.SetPosition(middle);
}

// ---- what it shows

void CrewSceneView::UpdateStateHandler(CrewFlags flags, const CrewState& state) {
    const bool isLookedAt = _crewsVM->IsSelectionMode() && !HasAny(flags, CrewFlags::ComingSoon);
    ShowIcon(HasAny(flags, CrewFlags::Installed) || isLookedAt ? CrewDisplay::IconNumber(state) : PLACEHOLDER_ICON);
}

/// The pictures are large, so none is loaded before it is seen.
engine::Flow CrewSceneView::ShowIcon(int icon) {
    _icon = icon;
    if (!_spriteRenderer->Owner().IsActive()) co_return;
    if (icon != NO_ICON && !_sprites[icon]) {
        const auto sprite = co_await BundleResourceManager::LoadResourceAsync<ui::Image>(
            _bundleName, engine::Format(_spriteNameFormat, icon));
        _sprites[icon] = sprite;
    }
    if (icon == _icon) _spriteRenderer->SetImage(_sprites[icon]);
}

}  // namespace Novaru::SubCore::Crews

COMPONENT(Novaru::SubCore::Crews::CrewSceneViewInstaller, _prefab);
COMPONENT(Novaru::SubCore::Crews::CrewSceneView, _bundleName, _spriteNameFormat, _spriteRenderer, _anchor,
          _positionForShop, _metres, _screenResolution);
