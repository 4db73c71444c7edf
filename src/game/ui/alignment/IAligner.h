#pragma once
#include "engine/interface/Element.h"

namespace Novaru::Core::UI::Toolkit {

/// An entry in an aligner's list.
class IAlignerItem {
public:
    virtual engine::SceneObject* GetSceneObject() const = 0;

protected:
    ~IAlignerItem() = default;
};

/// Keeps a list of objects in a row or a column.
class IAligner {
public:
    /// The list position that appends an item.
    static constexpr int AT_THE_END = -1;

    virtual void Align() = 0;
    /// Adds an item to the list without aligning again.
    virtual void AddItem(ui::Element* renderer, float paddingBefore, float paddingAfter, int position = AT_THE_END) = 0;
    virtual std::vector<engine::Ref<engine::SceneObject>> GetItemsList() const = 0;
    virtual bool IsVertical() const = 0;
    virtual void Clear() = 0;

protected:
    ~IAligner() = default;
};

}  // namespace Novaru::Core::UI::Toolkit
