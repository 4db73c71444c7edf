#pragma once
#include "engine/Engine.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"

class SpriteCollection;

/// One wedge of the wheel, with the picture and the amount of its prize.
class WheelSector : public engine::Component {
public:
    /// A wedge that points down and is so many degrees wide; with 360, a disc.
    static ui::ImagePointer WedgeImage(float radius, float degrees);

    /// Gives the background the shape of a wedge whose tip lies so far below the sector.
    void SetShape(const ui::ImagePointer& wedge, float radius, float distanceFromTip);
    void SetBgColor(const ui::Color& color) { _background->SetColor(color); }
    void SetIcon(const SpriteCollection& collection, std::string_view spriteName);
    void SetValueText(std::string text) { _valueText->SetText(std::move(text)); }
    const ui::Sprite& GetIcon() const { return *_icon; }
    std::string GetValue() const { return _valueText->Text(); }

    /// What the prize is called, for the panel that presents it.
    std::string prizeName;

private:
    engine::Ref<ui::Sprite> _background, _icon;
    engine::Ref<ui::TextMesh> _valueText;
};
