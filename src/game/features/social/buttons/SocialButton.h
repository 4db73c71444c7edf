#pragma once
#include "game/ui/buttons/ActivatedUpDownButton.h"

namespace ui {
class Sprite;
}

/// The look of a share button: the logo of the player's network, and a tick after a post. Hidden without a network.
class SocialButton : public ActivatedUpDownButton {
public:
    void ChangeLogo();
    void ClearStatus();
    /// Fades in a circle and draws a tick, a second each; `seconds` later, clears both and calls back.
    engine::Flow ActivateSuccessForTime(float seconds, engine::Callback<> onFinished = {});

protected:
    void OnStart() override;

private:
    void DrawCheckUpTo(float share);

    engine::OptionalRef<ui::Sprite> _socialNetworkLogo, _successCircle, _successCheck;
    engine::OptionalRef<engine::SceneObject> _socialNotLoggedInLogo;
};
