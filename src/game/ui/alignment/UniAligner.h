#pragma once
#include "game/ui/alignment/UniAlignerBase.h"

namespace Novaru::Core::UI::Toolkit {

/// A row that runs to the right or a column that runs downwards, placed against a rectangle.
class UniAligner : public UniAlignerBase {
public:
    /// Where the items gather along the axis. In a column, Left means the top.
    NAMED_ENUM_MEMBER(Positions, int, Left, Center, Right, Width)
    /// An aligned object, with its padding before and after.
    struct UniAlignerItem final : IAlignerItem {
        engine::Ref<engine::SceneObject> objectToAlign;
        float paddingBefore = 0, paddingAfter = 0;

        engine::SceneObject* GetSceneObject() const override { return objectToAlign.Get(); }
    };

    void Align() override;
    void AddItem(ui::Element* renderer, float paddingBefore, float paddingAfter, int position = AT_THE_END) override;
    void AddItem(engine::SceneObject* layout, float paddingBefore, float paddingAfter,
                 int position = AT_THE_END) override;
    std::vector<engine::Ref<engine::SceneObject>> GetItemsList() const override;
    bool IsVertical() const override { return _isVertical; }
    void Clear() override { _objectsToAlign.clear(); }

    void SetAlignOn(engine::SceneObject* reference) { _alignOn = reference; }
    void SetPosition(Positions position) { _position = position; }
    engine::Event<float> ContentLengthCalculated;

private:
    /// An interval on the axis, measured in the direction in which the items run.
    struct Span {
        float begin, length;
    };
    /// An item that is being aligned, with its measurements.
    struct Measured {
        UniAlignerItem item;
        Span span;
    };
    Span Along(const ui::Rect& rect) const;
    std::vector<Measured> Measure() const;
    float Start(const Span& reference, const std::vector<Measured>& items, float length) const;

    engine::OptionalRef<engine::SceneObject> _alignOn;
    Positions _position = Positions::Left;
    bool _isVertical = false;
    std::vector<UniAlignerItem> _objectsToAlign;
};

}  // namespace Novaru::Core::UI::Toolkit
