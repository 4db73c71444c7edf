/*
 * Keeps a centered strip of cells by id; adding or removing a single cell lays it out anew through
 * Recenter.
 */
#include "game/features/battle/hud/effects/IEPanel.h"

#include "game/features/battle/hud/effects/IECell.h"

COMPONENT(IEPanel, _ieCellPrefab, _cellWidth, _cellsWrapper, _bg);

IECell* IEPanel::AddCell(int uiId, const std::string& iconName) {
    if (iconName.empty()) return nullptr;
    // A known id keeps its cell and just gets the new icon.
    if (!GetCell(uiId)) _commonCells.Set(uiId, _ieCellPrefab.CopyTo(*_cellsWrapper).Get<IECell>());
    IECell* cell = GetCell(uiId);
    cell->SetIconName(iconName);
    cell->SetIsEffect(true);
    Recenter();
    return cell;
}

IECell* IEPanel::GetCell(int uiId) const {
    const auto* cell = _commonCells.Find(uiId);
    return cell ? cell->Get() : nullptr;
}

void IEPanel::RemoveCell(int uiId) {
    if (!GetCell(uiId)) return;
    DestroyCell(uiId);
    Recenter();
}

void IEPanel::RemoveAllItemsCells() {
    // Walks a copy, because DestroyCell erases from _commonCells during the loop.
    for (const auto& [uiId, cell] : Cells(_commonCells))
        if (!cell->IsEffect()) DestroyCell(uiId);
}

void IEPanel::DestroyCell(int uiId) {
    // Callers must make sure that the id has a cell; the result is not tested here.
    GetCell(uiId)->Owner().DestroyNow();
    _commonCells.erase(uiId);
}

void IEPanel::Recenter() {
    float count = 0;
    for (const auto& [uiId, cell] : _commonCells) cell->Owner().SetPosition({-_cellWidth * count++, 0, 0});
    const glm::vec3 place = _cellsWrapper->Position();
    // With a width of 100, three cells lie at 0, -100 and -200; moving the wrapper to 100 centers
    // them on 0.
    _cellsWrapper->SetPosition({_cellWidth * (count - 1) / 2, place.y, place.z});
    if (_bg) _bg->SetActive(count > 0);
}
