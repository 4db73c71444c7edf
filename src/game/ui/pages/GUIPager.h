#pragma once
#include "engine/Engine.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// A pop-up that can be queued in the pager, which calls these functions before and after showing it.
class IQueueablePage {
public:
    virtual ~IQueueablePage() = default;
    virtual void BeforeActivation() = 0;
    virtual void Activated() = 0;
};

/// A part of the interface that is notified when its page is shown or hidden.
class IInterfaceModule {
public:
    virtual ~IInterfaceModule() = default;
    virtual void SetActive(bool isActive) = 0;
};

/// Options for showing a page.
struct PageOptions {
    bool AddToHistory = true;
    bool ShowBlackAlphaLayer = false;
    int VoiceEventId = -1;
};

/// The hangar's page switcher: shows one named page at a time, remembers the way back, and serves queued pop-ups and
/// actions while the main menu is idle. `GUIPager::SetActivePage("Quests", {.ShowBlackAlphaLayer = true});`
class GUIPager : public engine::Component {
public:
    static constexpr std::string_view MAIN_MENU = "MainMenu";

    /// A page is a child of the pager's "pages" that bears its name: `Settings: Page objects=settingsWindow,topPanel`.
    class Page : public engine::Component {
    public:
        bool IsActive() const { return _active; }
        int VoiceEventId() const { return _voiceEventId; }
        /// Whether one of the page's objects has a component of this type.
        template <class T> bool Shows() const {
            return std::ranges::any_of(_objects,
                                       [](const auto& object) { return object && object->template Get<T>(); });
        }

    private:
        friend GUIPager;
        void SetActive(bool isActive);
        void Refresh(std::size_t index);

        bool _awakeOnLoad = false;
        std::vector<engine::Ref<engine::SceneObject>> _objects;
        engine::OptionalRef<engine::SceneObject> _queueablePage, _parentForInstantiating;
        engine::Template _pageTemplate;
        engine::Ref<IInterfaceModule> _pageActivityInterface;
        bool _active = false;
        int _voiceEventId = -1;
    };

    /// The current pager. It is set once its start-up has finished, which takes one frame for each object that it
    /// wakes.
    static inline engine::Ref<GUIPager> Instance;
    static bool HasInstance() { return bool(Instance); }

    static void SetActivePage(std::string_view name, PageOptions options = {});
    static void ToMainMenu() { SetActivePage(MAIN_MENU); }
    static void Back();
    /// Makes Back lead to this page from those that are opened next.
    static void ReturnTo(std::string_view name, PageOptions options);
    static void ClearHistory() { Instance->_pagesHistory.clear(); }

    static void EnqueuePage(std::string_view name, PageOptions options = {});
    static void EnqueueAction(engine::Callback<> action);
    static bool QueueContainsPage(std::string_view name);

    static Page* ActivePage() { return Instance ? Instance->_activePage.Get() : nullptr; }
    /// The active page's name; empty while no page is active.
    static std::string ActivePageName() { return ActivePage() ? ActivePage()->Name() : ""; }
    /// Whether the active page is a pop-up that the queue opened in the main menu's place.
    static bool IsQueuedPageActive() { return Instance && Instance->_isQueuedPageActive; }
    static const std::string& PreviousePageName() { return Instance->_prevPageName; }
    /// The layer that dims the screen behind pop-ups; null without a pager.
    static engine::SceneObject* BlackAlphaLayer() { return Instance ? Instance->_blackAlphaLayer.Get() : nullptr; }

    /// Shows the active page's objects and hides those of the other pages.
    void Refresh();

protected:
    void OnWake() override { StartUp(); }

private:
    struct HistoryPage {
        std::string PageName;
        PageOptions Options;
    };
    struct QueueablePage {
        engine::Ref<GUIPager::Page> Page;
        PageOptions Options;
    };

    engine::Flow StartUp();
    void InstantiatePages();
    engine::Task<> AwakeSomeObjectsAsync();
    engine::Task<> AwakeObjectsOnPageAsync(engine::Ref<Page> page);
    Page* Find(std::string_view name) const;
    bool IsAddToHistoryRequired() const;
    void Switch(std::string name, PageOptions options);
    void Show(Page& page, PageOptions options);
    void ShowQueued(const QueueablePage& queued);
    engine::Routine ServeQueues();
    void Trace(std::string_view line) const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::Ref<Page>> _pages;
    engine::OptionalRef<engine::SceneObject> _blackAlphaLayer;
    std::vector<engine::Ref<engine::SceneObject>> _objectsToActivateOnAwake, _doNotAddThisPagesToHistory;
    bool _debug = false;

    engine::Ref<Page> _activePage;
    bool _isQueuedPageActive = false;
    std::string _prevPageName;
    std::vector<HistoryPage> _pagesHistory;
    std::deque<QueueablePage> _pagesQueue;
    std::deque<engine::Callback<>> _actionsQueue;
};
