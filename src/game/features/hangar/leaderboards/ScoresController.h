#pragma once
#include "engine/interface/Ui.h"
#include "game/common/exchange/Services.h"

class AnimatedWindow;
class FriendsScoresPage;
class MenuBehaviour;
class PanelSwitch;
class ProfileInfo;
class ScoresItem;
class ScoresPage;
class TournamentTimer;
namespace Novaru::Global::Messages {
struct ChangeElementStateRequestMessage;
}
namespace NV::Models {
struct Player;
}

/// The leaderboards box of the main menu: a page for each period and area, and the two switchers that choose one.
class ScoresController : public engine::Component {
public:
    /// The own row of each page by period and area; empty where the player is not listed.
    using OwnRows = engine::OrderedMap<std::string, engine::OrderedMap<std::string, engine::Ref<ScoresItem>>>;
    /// The keys of a page's period and area. An empty key leaves its switcher where it is.
    struct PageKeys {
        std::string keyTime, keyPlace;
    };

    static constexpr std::string_view FRIENDS = "friends", CLANS = "clans";
    static inline engine::Ref<ScoresController> Instance;
    /// The "stats" of the last answer.
    static inline engine::PerRun<engine::Json> ScoresData;

    /// Builds the pages, a row a frame, and then shows the box. Throws at an area that is no object.
    engine::Task<> ScoresReceived(engine::Json data);
    bool IsScoresReceived() const { return _isScoresReceived; }
    /// A new page for the area, with this box's rows, in any scroll area and with any menus.
    ScoresPage& CreatePage(std::string_view key, std::string_view area, ui::ScrollArea& parent,
                           MenuBehaviour& playerMenu, MenuBehaviour& clanMenu) const;
    /// Refreshes the player's rows on all pages.
    void UpdatePlayer(const NV::Models::Player& player);
    /// Shows or hides the layout.
    void SetActive(bool isShown);

    /// The page on which the player's standing is most worth showing.
    PageKeys GetPreferredScoresPage() const;
    /// The player's place on the current page.
    std::optional<int> MyPlace() const;
    const OwnRows& HighlightedItemByAreaByTime() const { return _highlightedItemByAreaByTime; }
    FriendsScoresPage& FriendsScores() const { return *_friendsScores; }
    ScoresItem& CreateClanItemPrefab() const { return *_createClanItemPrefab; }
    float SpaceBetweenItems() const { return _spaceBetweenItems; }
    AnimatedWindow& Window() const { return *_window; }
    /// The plate behind the list; null while the box is closed or hidden.
    const engine::SceneObject* MainBackground() const;

protected:
    void OnInjected() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    /// A page's state when the player last left it.
    struct PageOptions {
        float position = 0;
        bool isFirstOpen = true;
    };

    engine::Task<> UpdatePage(std::string timeKey, std::string placeKey, engine::Json area);
    void HideEmptyAreas();
    bool HasPageFor(const std::string& area) const;
    void HideTournamentWithoutAwards();
    void OpenPreferredPage();
    void OnFriendsKnown();
    void PanelChanged();
    ScoresPage* FindPage(std::string_view key) const;

    void OnMessageBoxChanged();
    void OnStateRequest(const Novaru::Global::Messages::ChangeElementStateRequestMessage& message);
    void UpdateVisibility();
    void VerticalAlign();
    void ShowWeeklyAwardsInfoPage();
    void ShowNextPeriod();
    void OnArrowClick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ui::Interface> _interface;
    engine::Ref<engine::SceneObject> _mainLayout, _mainBackground;
    engine::Ref<ui::ScrollArea> _scrollableArea;
    engine::Ref<PanelSwitch> _topSwitcher, _leftSwitcher;  // the areas; the periods
    engine::Ref<FriendsScoresPage> _friendsScores;
    engine::Ref<ScoresItem> _playerItemPrefab, _clanItemPrefab, _createClanItemPrefab;
    engine::Ref<MenuBehaviour> _playerMenuBehaviour, _clanMenuBehaviour;
    engine::Ref<AnimatedWindow> _window;
    engine::Ref<TournamentTimer> _tournamentTimer;
    float _overrideBottomPanelHeight = 0;  // 0 measures the menu's bottom panel
    int _minPlaceForNextPanelSwitch = 5;
    float _spaceBetweenItems = 8;

    engine::OrderedMap<std::string, engine::Ref<ScoresPage>> _pages;
    engine::OrderedMap<std::string, PageOptions> _options;
    std::string _currentKey, _preferredKey;  // of the open page, and of the one that the box has opened by itself
    OwnRows _highlightedItemByAreaByTime;
    std::vector<engine::Ref<engine::Object>> _panelHiders;
    int _lastCamHeight = 0;
    bool _isScoresReceived = false;
};
