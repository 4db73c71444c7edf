#pragma once
#include "engine/Engine.h"

namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

/// A login button with two faces: one promises a reward for the first link, the other just logs in.
class FbLoginButton : public engine::Component {
public:
    bool isActivateMode() const { return _isActivate; }
    void SetIsActivateMode(bool isActivate);
    void ApplyMode();

protected:
    void OnWake() override;
    void OnEnabled() override { ApplyMode(); }
    void OnStart() override { ApplyMode(); }

private:
    engine::OptionalRef<engine::SceneObject> _activateGO, _loginGO;
    engine::OptionalRef<ui::TextMesh> _lFbRewardMoney;
    engine::OptionalRef<ui::Sprite> _moneyIcon;
    bool _isActivate = false;
};
