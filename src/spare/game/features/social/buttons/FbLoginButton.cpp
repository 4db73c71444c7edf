/*
 * Switches between the activation object and the login object by one flag. The flag can be set at
 * any time and is applied again on enabling and on start.
 */
#include "game/features/social/buttons/FbLoginButton.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/logging/legacy/DT.h"

COMPONENT(FbLoginButton, _activateGO, _loginGO, _lFbRewardMoney, _moneyIcon);

void FbLoginButton::OnWake() {
    if (!_lFbRewardMoney) DT::LogError("lFbRewardMoney is null!");
    if (!_moneyIcon) DT::LogError("moneyIcon is null");
}

void FbLoginButton::SetIsActivateMode(bool isActivate) {
    _isActivate = isActivate;
    ApplyMode();
}

void FbLoginButton::ApplyMode() {
    // Either object may be absent; the other is still switched.
    if (_activateGO) _activateGO->SetActive(_isActivate);
    if (_loginGO) _loginGO->SetActive(!_isActivate);
}
