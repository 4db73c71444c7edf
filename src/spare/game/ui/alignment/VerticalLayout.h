#pragma once
#include "game/ui/alignment/Layout.h"

namespace Novaru::Core::UI::Toolkit {

/// Lays objects out in a column, the first at the top.
class VerticalLayout : public Layout {
public:
    NAMED_ENUM_MEMBER(VerticalPositions, int, Top, Middle, Bottom)
    /// An object of the column, with its padding. The column is built bottom-up, so `paddingTop` lies under the object.
    struct VerticalAlignItem final : AlignItem {
        float paddingTop = 0, paddingBottom = 0;
    };

    void Align() override;
    void SnapTo(float position, engine::SceneObject& object) override;

private:
    float HeightOf(const VerticalAlignItem& item) const;
    void StackUp(float bottom);

    VerticalPositions _position = VerticalPositions::Top;
    std::vector<VerticalAlignItem> _objectsToAlign;
};

}  // namespace Novaru::Core::UI::Toolkit
