/*
 * Adds the looks to the base button: each override lets the base change the state first and then
 * repaints from it, so glow and icon follow what the base decided. Both sprites may be absent.
 */
#include "game/features/battle/controls/FireButtonBase.h"
#include "game/features/battle/controls/ScreenRect.h"

/// A fire button that glows while it is pressed, and tints its icon while the weapon reloads.
class FireButtonTSL : public FireButtonBase {
public:
    bool FireButton_Down() override {
        // The base may refuse the press; the glow therefore reads the stored state and does not
        // assume success.
        const bool isPressed = FireButtonBase::FireButton_Down();
        SetColor();
        return isPressed;
    }
    void FireButton_Up() override {
        FireButtonBase::FireButton_Up();
        SetColor();
    }
    ui::Rect Coord() const override {
        // Without a sprite below it the button reports an empty area.
        const auto* sprite = Owner().GetBelow<ui::Sprite>();
        return sprite ? ScreenRect(sprite->Owner()) : ui::Rect{};
    }

protected:
    void OnReloaded(int shellType) override {
        // The base ignores other shell types, so the repaint then leaves the icon's colour
        // unchanged.
        FireButtonBase::OnReloaded(shellType);
        SetColor();
    }

private:
    void SetColor() const {
        if (_sprGlow) _sprGlow->Owner().SetActive(IsPressed());
        if (_sprIcon) _sprIcon->SetColor(IsReloading() ? _sprIconReloadingColor : _sprIconNormalColor);
    }

    engine::Ref<ui::Sprite> _sprIcon, _sprGlow;
    ui::Color _sprIconNormalColor, _sprIconReloadingColor;
};

COMPONENT(FireButtonTSL, _sprIcon, _sprGlow, _sprIconNormalColor, _sprIconReloadingColor);
