#pragma once
#include "engine/interface/Ui.h"

class GameData;
class MenuBehaviour;
class ProfileInfo;
class ScoresItem;
namespace NV::Models {
struct Player;
}

/// The base of a leaderboard's pages: a column of rows that is the content of a scroll area.
class ScoresPage : public engine::Component {
public:
    using Rows = engine::OrderedMap<int, engine::Ref<ScoresItem>>;

    /// A new page below the scroll area, named "Content_" and the key.
    template <class T>
    static T& Create(std::string_view key, ui::ScrollArea& area, ScoresItem& scoresItemPrefab, MenuBehaviour& menu) {
        T& page = area.Owner().AddChild(fmt::format("Content_{}", key)).template Add<T>();
        page.Init(area, scoresItemPrefab, menu);
        return page;
    }
    /// Whether the pointer is over a leaderboard's list, or drags it.
    static bool IsScrolling();

    virtual void Init(ui::ScrollArea& area, ScoresItem& scoresItemPrefab, MenuBehaviour& menu);
    /// Adds the row for an object of the server's answer; anything but an object is skipped.
    virtual void AddItem(const engine::Json& data) = 0;
    /// Lays the rows out, and returns the own row or null.
    virtual ScoresItem* Reposition();
    virtual void UpdatePlayer(const NV::Models::Player&) {}
    virtual void Clear();
    /// Makes it the scroll area's content.
    void ShowInScrollArea();

    /// By the id of their player or clan, from the top down.
    const Rows& PageItems() const { return _pageItems; }
    ScoresItem* HighlightedItem() const;
    ScoresItem& ScoresItemPrefab() const { return *_scoresItemPrefab; }
    float ItemHeight() const { return _itemHeight; }
    float ContentLength() const { return _contentLength; }

    /// The key of the page's area, such as "world".
    std::string PlaceKey;
    /// Set to scroll to the own row in the page's next frame.
    bool scrollToHighlightedItem = false;

protected:
    void OnFrame() override;
    /// The "place" in a row's record, limited so that counting with it cannot overflow.
    static int PlaceOf(const engine::Json& data);
    /// Stores a new row. An older one with that id is removed.
    void Store(int id, ScoresItem& row);
    /// Puts a row that is no player or clan below the others.
    void Append(engine::SceneObject& row);
    MenuBehaviour* Menu() const;

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

private:
    float OffsetOf(std::size_t index) const;
    void SetContentLength(float length);

    static inline engine::Ref<ui::ScrollArea> _shownArea;  // of the page that ran a frame last
    engine::Ref<ui::ScrollArea> _scrollArea;
    engine::Ref<ScoresItem> _scoresItemPrefab, _highlightedItem;
    engine::Ref<MenuBehaviour> _scoresMenuBehaviour;
    Rows _pageItems;
    float _itemHeight = 0, _contentLength = 0;
};
