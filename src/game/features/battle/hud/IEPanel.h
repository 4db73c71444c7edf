#pragma once

#include "engine/Engine.h"

/// The row of cells that shows the effects on the own unit. A cell's id is its effects' UI id.
class IEPanel {
public:
    /// Null in a battle without the panel.
    static inline engine::Ref<IEPanel> Instance;

    virtual void AddCell(int uiId, const std::string& iconName) = 0;
    /// These two do nothing if there is no such cell.
    virtual void RemoveCell(int uiId) = 0;
    virtual void SetTimer(int uiId, int seconds) = 0;
    virtual void RemoveAllItemsCells() = 0;

protected:
    ~IEPanel() = default;
};
