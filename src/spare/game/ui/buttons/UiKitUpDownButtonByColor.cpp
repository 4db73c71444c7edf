#include "engine/interface/Sprite.h"
#include "engine/interface/controls/UpDownButton.h"

namespace Novaru::Core::UI::Toolkit {

/// Gives one sprite another colour while its item is pressed, or until the finger is lifted.
class UiKitUpDownButtonByColor : public ui::ItemControl {
protected:
    void OnStart() override { SetDown(_isDown); }
    void OnDown() override { SetDown(true); }
    void OnUp() override {
        if (!_useOnReleaseInsteadOfOnUp) SetDown(false);
    }
    void OnRelease() override { SetDown(false); }

private:
    void SetDown(bool isDown) {
        _isDown = isDown;
        _sprite->SetColor(isDown ? _downColor : _upColor);
    }

    engine::Ref<ui::Sprite> _sprite;
    ui::Color _upColor, _downColor;
    bool _useOnReleaseInsteadOfOnUp = false, _isDown = false;
};

}  // namespace Novaru::Core::UI::Toolkit

COMPONENT(Novaru::Core::UI::Toolkit::UiKitUpDownButtonByColor, _sprite, _upColor, _downColor,
          _useOnReleaseInsteadOfOnUp);
