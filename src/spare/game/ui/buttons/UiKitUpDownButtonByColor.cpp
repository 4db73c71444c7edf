#include "game/ui/buttons/UiKitUpDownButtonByColor.h"

COMPONENT(Novaru::Core::UI::Toolkit::UiKitUpDownButtonByColor, _sprite, _upColor, _downColor,
          _useOnReleaseInsteadOfOnUp);

namespace Novaru::Core::UI::Toolkit {

void UiKitUpDownButtonByColor::OnUp() {
    if (!_useOnReleaseInsteadOfOnUp) SetDown(false);
}

void UiKitUpDownButtonByColor::SetDown(bool isDown) {
    _isDown = isDown;
    _sprite->SetColor(isDown ? _downColor : _upColor);
}

}  // namespace Novaru::Core::UI::Toolkit
