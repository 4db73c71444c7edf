#pragma once

#include "engine/Engine.h"

class IECell;

/// The centred row of cells that shows the effects on the own unit. A cell's id is its effects' UI id.
class IEPanel : public engine::Component {
public:
    using Cells = engine::OrderedMap<int, engine::Ref<IECell>>;

    /// The current instance; null outside a battle.
    static inline engine::Ref<IEPanel> Instance;

    /// An id that has a cell keeps it. Without an icon's name there is no cell.
    IECell* AddCell(int uiId, const std::string& iconName);
    /// Null if there is no such cell.
    IECell* GetCell(int uiId) const;
    void RemoveCell(int uiId);
    /// The cells of effects stay.
    void RemoveAllItemsCells();
    /// From right to left.
    const Cells& CommonCells() const { return _commonCells; }

protected:
    void OnInjected() override { Instance = this; }

private:
    void DestroyCell(int uiId);
    void Recenter();

    engine::Template _ieCellPrefab;
    float _cellWidth = 100;
    engine::Ref<engine::SceneObject> _cellsWrapper;
    engine::OptionalRef<engine::SceneObject> _bg;
    Cells _commonCells;
};
