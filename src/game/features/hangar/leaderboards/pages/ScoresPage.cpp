/*
 * Lays out the rows of one leaderboard list and gives their total length and scroll target to a
 * scroll area. Init sets the row height that the layout needs and clears the page; subclasses then
 * pass their rows to Store, and Reposition settles offsets, missing places and the own row.
 * ShowInScrollArea makes the page the area's content, and OnFrame carries out a pending scroll.
 */
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

#include "game/common/data/JsonPrefs.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"

COMPONENT(ScoresPage);

namespace {
constexpr int LAST_PLACE = 1'000'000'000;

float Gap() { return ScoresController::Instance->SpaceBetweenItems(); }
}  // namespace

bool ScoresPage::IsScrolling() {
    return _shownArea && _shownArea->IsWorking() &&
           (_shownArea->IsHovered() || _shownArea->IsPressed() || _shownArea->IsSwiping());
}

void ScoresPage::Init(ui::ScrollArea& area, ScoresItem& scoresItemPrefab, MenuBehaviour& menu) {
    _scrollArea = &area;
    _scoresItemPrefab = &scoresItemPrefab;
    _scoresMenuBehaviour = &menu;
    _itemHeight = scoresItemPrefab.Owner().Size().y;
    Clear();
}

void ScoresPage::Clear() {
    _pageItems.clear();
    _highlightedItem = {};
    while (!Owner().Children().empty()) Owner().Children().back()->DestroyNow();
}

ScoresItem* ScoresPage::HighlightedItem() const { return _highlightedItem.Get(); }

MenuBehaviour* ScoresPage::Menu() const { return _scoresMenuBehaviour.Get(); }

int ScoresPage::PlaceOf(const engine::Json& data) {
    // A negative place becomes 0, which Reposition takes as no place and replaces by the row's
    // position.
    return std::clamp(JsonPrefs(data).ValueInt("place"), 0, LAST_PLACE);
}

/// A row takes its slot at once, so a page that is refilled in view shows no pile of rows.
void ScoresPage::Store(int id, ScoresItem& row) {
    if (const auto* older = _pageItems.Find(id); older && *older) (*older)->Owner().DestroyNow();
    _pageItems.Set(id, &row);
    row.Owner().SetPosition({0, -OffsetOf(_pageItems.size() - 1), 0});
}

// ---- layout

float ScoresPage::OffsetOf(std::size_t index) const { return float(index) * (_itemHeight + Gap()); }

ScoresItem* ScoresPage::Reposition() {
    // Three rows of 100 with a gap of 10 give 330 + 90 = 420: 320 for the rows and the gaps
    // between them, and one row height of free space below.
    SetContentLength(OffsetOf(_pageItems.size()) + _itemHeight - Gap());
    const float visible = _scrollArea->VisibleLength(), hidden = _contentLength - visible;
    for (std::size_t index = 0; const auto& [id, row] : _pageItems) {
        const float offset = OffsetOf(index++);
        row->Owner().SetPosition({0, -offset, 0});
        if (row->Place() == 0) row->SetPlace(int(index));
        // Centres the row in view: offset 550, height 100 and a visible length of 390 with 800
        // hidden give (550 - 145) / 800, about 0.51. If everything fits, 0 avoids a division by
        // zero.
        row->SetScrollPosition(hidden > 0 ? (offset + (_itemHeight - visible) / 2) / hidden : 0);
        if (!row->IsHighlightedItem()) continue;
        _highlightedItem = row;
        scrollToHighlightedItem = true;
    }
    return HighlightedItem();
}

void ScoresPage::Append(engine::SceneObject& row) {
    row.SetPosition({0, -OffsetOf(_pageItems.size()), 0});
    SetContentLength(_contentLength + row.Size().y + Gap());
}

void ScoresPage::SetContentLength(float length) {
    _contentLength = length;
    // While another page is the area's content, the length is only stored, and ShowInScrollArea
    // passes it on later.
    if (&_scrollArea->Content() == &Owner()) _scrollArea->SetContentLength(length);
}

void ScoresPage::ShowInScrollArea() {
    Owner().SetActive(true);
    _scrollArea->SetContent(Owner());
    _scrollArea->SetContentLength(_contentLength);
}

void ScoresPage::OnFrame() {
    _shownArea = _scrollArea;
    // The request is used up even if there is no own row.
    if (std::exchange(scrollToHighlightedItem, false) && _highlightedItem)
        _scrollArea->SetValue(_highlightedItem->ScrollPosition());
}
