#pragma once
#include "game/ui/alignment/Layout.h"

namespace Novaru::Core::UI::Toolkit {

/// A row from left to right; spread over the whole width, it runs from right to left.
class HorizontalLayout : public Layout {
public:
    NAMED_ENUM_MEMBER(HorizontalPositions, int, Left, Center, Right, Width)
    /// An object with the room at its sides.
    struct HorizontalAlignItem final : AlignItem {
        float paddingLeft = 0, paddingRight = 0;
    };

    void Align() override;
    void SnapTo(float position, engine::SceneObject& object) override;

protected:
    void OnWake() override;

private:
    void OnHangarTick();
    float WidthOf(const HorizontalAlignItem& item) const;
    void Spread(const ui::Rect& reference, float width);
    void LineUp(float left);

    HorizontalPositions _position = HorizontalPositions::Left;
    std::vector<HorizontalAlignItem> _objectsToAlign;
    bool _onHangarTickAlign = false;
};

}  // namespace Novaru::Core::UI::Toolkit
