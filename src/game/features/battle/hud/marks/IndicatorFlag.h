#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Avatar;
class ProfileInfo;
class VehicleController;
namespace ui {
class Sprite;
}

/// The flag and the avatar beside the name over a unit, as far as the player's settings show them. The row's layout
/// moves the name into the place of what is hidden.
class IndicatorFlag : public engine::Component {
public:
    void Show(VehicleController& unit);

protected:
    void OnInjected() override;

private:
    void ApplyAvatarOption();
    void FlagSetActive();
    void GetAvatar();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::Sprite> _sprFlag;
    engine::OptionalRef<Avatar> _avatar;
    engine::Ref<VehicleController> _unit;
};
