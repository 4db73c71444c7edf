#pragma once
#include "game/ui/alignment/Layout.h"

namespace Novaru::Core::UI::Toolkit {

/// Lays objects out in a row from left to right, or from right to left when they are spread over the whole width.
class HorizontalLayout : public Layout {
public:
    NAMED_ENUM_MEMBER(HorizontalPositions, int, Left, Center, Right, Width)
    /// An object of the row, with its left and right padding.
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
