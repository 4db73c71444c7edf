#include "game/features/hangar/leaderboards/ScoresController.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/CutName.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/ChatManager.h"
#include "game/features/hangar/leaderboards/AnimatedWindow.h"
#include "game/features/hangar/leaderboards/TournamentTimer.h"
#include "game/features/hangar/leaderboards/pages/FriendsScoresPage.h"
#include "game/features/hangar/leaderboards/pages/ScoresItem.h"
#include "game/features/hangar/leaderboards/pages/ScoresPageClans.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/playermenus/MenuBehaviour.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/menus/ContextMenu.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/panels/PanelSwitch.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::MessageBox::MessageBox;

COMPONENT(ScoresController, _mainLayout, _mainBackground, _scrollableArea, _topSwitcher, _leftSwitcher, _friendsScores,
          _playerItemPrefab, _clanItemPrefab, _createClanItemPrefab, _playerMenuBehaviour, _clanMenuBehaviour, _window,
          _tournamentTimer, _overrideBottomPanelHeight, _minPlaceForNextPanelSwitch, _spaceBetweenItems,
          ShowWeeklyAwardsInfoPage, ShowNextPeriod, OnArrowClick);

namespace {
constexpr std::size_t AREA_NAME_LETTERS = 22;

std::string PageKey(std::string_view period, std::string_view area) { return fmt::format("{}_{}", period, area); }

std::string CurrentKey(const PanelSwitch& switcher) {
    return switcher.CurrentPanel() ? switcher.CurrentPanel()->key : "";
}
}  // namespace

/// The box is filled while it is still switched off, before OnWake, so everything that filling needs is set up here.
void ScoresController::OnInjected() {
    Instance = this;
    _friendsScores->Init(*_scrollableArea, *_playerItemPrefab, *_playerMenuBehaviour);
    _friendsScores->onFilled.Add(On<&ScoresController::OnFriendsKnown>(this));
    _window->IsShowedObservable.Add(
        On(this, [this](bool isShown) { _messageBrokerGlobal->Publish(ChangeDisplayScoresMessage{isShown}); }));
    auto& broker = *_messageBrokerGlobal;
    broker.Receive<MessageBoxChangeVisibilityMessage>().Subscribe(On<&ScoresController::OnMessageBoxChanged>(this));
    broker.Receive<ChangeElementStateRequestMessage>().Subscribe(On<&ScoresController::OnStateRequest>(this));
}

void ScoresController::OnStart() {
    _topSwitcher->OnPanelChanged.Add(On<&ScoresController::PanelChanged>(this));
    _leftSwitcher->OnPanelChanged.Add(On<&ScoresController::PanelChanged>(this));
    PanelChanged();
    SetActive(true);
    if (ChatManager::Instance) ChatManager::Instance->LoadChatMessages();
}

// ---- building the pages

engine::Task<> ScoresController::ScoresReceived(engine::Json data) {
    *ScoresData = data;
    _highlightedItemByAreaByTime.clear();
    // The answer of a new week lacks the boards that have no rows yet.
    for (const auto& [key, page] : _pages) page->Clear();
    VerticalAlign();  // the rows' scroll positions depend on the list's height
    for (const auto& [period, areas] : data.Members()) {
        if (!areas.IsObject()) continue;
        _highlightedItemByAreaByTime.Set(period, {});
        for (const auto& [key, area] : areas.Members()) {
            co_await UpdatePage(period, key, area);
            co_await engine::NextFrame();
        }
    }
    HideEmptyAreas();
    _messageBrokerGlobal->Publish(ScoresHighlightedItemsReadyMessage{});
    HideTournamentWithoutAwards();
    if (_isScoresReceived) PanelChanged();  // a new week leaves the player on his page
    else OpenPreferredPage();
    _tournamentTimer->ScoresWeeklyBonus();
    _isScoresReceived = true;
    UpdateVisibility();
    _messageBrokerGlobal->Publish(ScoresBoxActivatedMessage{});
}

engine::Task<> ScoresController::UpdatePage(std::string timeKey, std::string placeKey, engine::Json area) {
    if (!area.IsObject()) throw std::invalid_argument("Data is null");
    const std::string name = JsonPrefs(area).ValueString("name", "Unknown");
    _topSwitcher->SetSecondLabelForKey(placeKey, CutName(name, AREA_NAME_LETTERS));

    const std::string key = PageKey(timeKey, placeKey);
    engine::Ref<ScoresPage> page = FindPage(key);
    if (page) {
        page->Clear();
    } else {
        page = &CreatePage(key, placeKey, *_scrollableArea, *_playerMenuBehaviour, *_clanMenuBehaviour);
        page->Owner().SetActive(false);
        _pages.Set(key, page);
    }

    _highlightedItemByAreaByTime[timeKey].Set(placeKey, {});
    const engine::Json& rows = area["leaderBoard"];
    if (!rows.IsArray())
        co_return Novaru::Core::Analysis::Log::Error("Can't get leaderboard for " + timeKey + " - " + placeKey);
    for (const engine::Json& row : rows.Items()) {
        page->AddItem(row);
        co_await engine::NextFrame();
    }
    _highlightedItemByAreaByTime[timeKey].Set(placeKey, page->Reposition());
}

ScoresPage& ScoresController::CreatePage(std::string_view key, std::string_view area, ui::ScrollArea& parent,
                                         MenuBehaviour& playerMenu, MenuBehaviour& clanMenu) const {
    ScoresPage* page = nullptr;
    if (area == CLANS) page = &ScoresPage::Create<ScoresPageClans>(key, parent, *_clanItemPrefab, clanMenu);
    else page = &ScoresPage::Create<ScoresPagePlayers>(key, parent, *_playerItemPrefab, playerMenu);
    page->PlaceKey = area;
    return *page;
}

void ScoresController::HideEmptyAreas() {
    for (const PanelSwitch::PanelOpts& area : _topSwitcher->Panels()) {
        const bool isUnknown = area.secondLabel == "UNKNOWN" && (area.key == "city" || area.key == "region");
        if (isUnknown || (area.key != FRIENDS && !HasPageFor(area.key))) _topSwitcher->Hide(area.key);
    }
}

bool ScoresController::HasPageFor(const std::string& area) const {
    return std::ranges::any_of(_leftSwitcher->Panels(),
                               [&](const auto& period) { return _pages.contains(PageKey(period.key, area)); });
}

void ScoresController::HideTournamentWithoutAwards() {
    const auto awards = WeeklyAwardsInfo::Instance->WeeklyAwards();
    for (const PanelSwitch::PanelOpts& panel : _topSwitcher->Panels()) {
        const auto area = WeeklyAwardsInfo::WeeklyAwardAreaFromKey(panel.key);
        if (panel.isHided || (area && awards.contains(*area))) continue;
        _topSwitcher->HideAdvancedPanelOn(panel.key);
    }
}

void ScoresController::UpdatePlayer(const NV::Models::Player& player) {
    for (const auto& [key, page] : _pages) page->UpdatePlayer(player);
    _friendsScores->UpdatePlayer(player);
}

// ---- which page

ScoresController::PageKeys ScoresController::GetPreferredScoresPage() const {
    const auto isLow = [this](const ScoresItem& row) { return row.Place() > _minPlaceForNextPanelSwitch; };
    if (_profileInfo->Clan()) return {"", std::string(CLANS)};
    if (const ScoresItem* own = _friendsScores->HighlightedItem(); own && isLow(*own))
        return {"", std::string(FRIENDS)};

    PageKeys keys;
    for (const PanelSwitch::PanelOpts& period : _leftSwitcher->Panels()) {
        const auto* ownRows = _highlightedItemByAreaByTime.Find(period.key);
        if (!ownRows) continue;
        keys.keyTime = period.key;
        for (const PanelSwitch::PanelOpts& area : _topSwitcher->Panels()) {
            const auto* own = ownRows->Find(area.key);
            if (!own) continue;
            keys.keyPlace = area.key;
            if (!*own || isLow(**own)) return keys;
        }
    }
    return keys;
}

void ScoresController::OpenPreferredPage() {
    if (const PageKeys keys = GetPreferredScoresPage(); !keys.keyPlace.empty()) {
        _topSwitcher->SwitchTo(keys.keyPlace);
        _leftSwitcher->SwitchTo(keys.keyTime);
    }
    PanelChanged();
    _preferredKey = _currentKey;
}

/// The friends may be known only after the boards. Their page then counts, too, unless the player has turned to
/// another.
void ScoresController::OnFriendsKnown() {
    if (_isScoresReceived && _currentKey == _preferredKey) OpenPreferredPage();
    if (_isScoresReceived) _preferredKey.clear();
}

ScoresPage* ScoresController::FindPage(std::string_view key) const {
    if (key == FRIENDS) return _friendsScores.Get();
    const auto* page = _pages.Find(key);
    return page ? page->Get() : nullptr;
}

void ScoresController::PanelChanged() {
    if (ScoresPage* left = FindPage(_currentKey)) {
        _options[_currentKey].position = _scrollableArea->Value();
        left->Owner().SetActive(false);
        if (_currentKey == FRIENDS) FriendsManager::Instance->UpdateFriends();
    }

    const std::string area = CurrentKey(*_topSwitcher);
    _currentKey = area == FRIENDS ? area : PageKey(CurrentKey(*_leftSwitcher), area);
    ScoresPage* page = FindPage(_currentKey);
    if (!page) return;
    PageOptions& options = _options[_currentKey];
    if (std::exchange(options.isFirstOpen, false)) {
        if (_currentKey == FRIENDS) page->Reposition();
        page->scrollToHighlightedItem = true;
    }
    page->ShowInScrollArea();
    _scrollableArea->SetValue(options.position);
}

std::optional<int> ScoresController::MyPlace() const {
    const auto* ownRows = _highlightedItemByAreaByTime.Find(CurrentKey(*_leftSwitcher));
    const auto* own = ownRows ? ownRows->Find(CurrentKey(*_topSwitcher)) : nullptr;
    return own && *own ? std::optional((*own)->Place()) : std::nullopt;
}

// ---- visibility and place

void ScoresController::SetActive(bool isShown) {
    _mainLayout->SetActive(isShown);
    _messageBrokerGlobal->Publish(TouchableAreaChangedMessage{});
}

const engine::SceneObject* ScoresController::MainBackground() const {
    return _window->IsShowed() && _panelHiders.empty() ? _mainBackground.Get() : nullptr;
}

/// The hangar hides the layout if the main menu opens beneath a message box. It returns when the box is closed.
void ScoresController::OnMessageBoxChanged() {
    if (!MessageBox::IsShown() && !_mainLayout->IsActive()) SetActive(true);
    UpdateVisibility();
}

void ScoresController::OnStateRequest(const ChangeElementStateRequestMessage& message) {
    if (!message.ForMe(typeid(ScoresController))) return;
    std::erase(_panelHiders, message.Sender);
    if (!message.State) _panelHiders.push_back(message.Sender);
    _window->SuspendButton(!_panelHiders.empty());
    UpdateVisibility();
    _messageBrokerGlobal->Publish(TouchableAreaChangedMessage{});
}

void ScoresController::UpdateVisibility() {
    Owner().SetActive(_isScoresReceived && !MessageBox::IsShown() && _panelHiders.empty());
}

/// Back closes an open menu first, and then the box.
void ScoresController::OnFrame() {
    const bool isMenuOpen =
        _playerMenuBehaviour->ContextMenu().IsShown() || _clanMenuBehaviour->ContextMenu().IsShown();
    if (MainBackground() && !isMenuOpen && HangarNavigation::TakeBackKey()) _window->Close();
}

void ScoresController::OnLateFrame() {
    if (int(_interface->Extents().min.y) != _lastCamHeight) VerticalAlign();
}

/// Stretches the box down to the menu's bottom panel.
void ScoresController::VerticalAlign() {
    const float bottom = _interface->Extents().min.y;
    _lastCamHeight = int(bottom);
    const float panelHeight = _overrideBottomPanelHeight != 0 ? _overrideBottomPanelHeight
                                                              : MenuController::Instance->bottomGuiPanel->Size().y;
    _mainLayout->MoveCorners({0, bottom + panelHeight - ui::RectOf(*_mainLayout).min.y}, {0, 0});
}

// ---- buttons

void ScoresController::ShowWeeklyAwardsInfoPage() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    const PanelSwitch::PanelOpts& area = *_topSwitcher->CurrentPanel();
    WeeklyAwardsInfo::Instance->ShowWeeklyAwardsInfoPage(MyPlace(), area.key, area.secondLabel);
    _tournamentTimer->ScoresWeeklyBonus();
}

/// Unlike the arrows, the period's title leads from the last period to the first.
void ScoresController::ShowNextPeriod() {
    OnArrowClick();
    const auto& periods = _leftSwitcher->Panels();
    const auto current = std::size_t(_leftSwitcher->CurrentPanel() - periods.data());
    _leftSwitcher->SwitchTo(periods[(current + 1) % periods.size()].key);
}

void ScoresController::OnArrowClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::SmallArrow});
}
