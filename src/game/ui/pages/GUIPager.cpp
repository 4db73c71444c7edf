#include "game/ui/pages/GUIPager.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/state/project/IGameScene.h"
#include "game/ui/pages/ShowHideGUIPage.h"

using namespace Novaru::Core::Analysis;
using namespace Novaru::Global::Messages;

COMPONENT(GUIPager::Page, _awakeOnLoad, _objects, _queueablePage, _pageTemplate, _parentForInstantiating);
COMPONENT(GUIPager, _pages, _blackAlphaLayer, _objectsToActivateOnAwake, _doNotAddThisPagesToHistory, _debug);

void GUIPager::Page::SetActive(bool isActive) {
    if (std::exchange(_active, isActive) == isActive) return;
    for (auto& object : _objects)
        if (object) object->SetActive(isActive);
}

void GUIPager::Page::Refresh(std::size_t index) {
    for (auto& object : _objects) {
        if (object) object->SetActive(_active);
        else DT::LogError("There is a null object on page {0} with index:{1}", Name(), index);
    }
}

// ---- start-up

engine::Flow GUIPager::StartUp() {
    if (_pages.empty() || Instance) co_return Owner().SetActive(false);
    InstantiatePages();
    for (auto& object : _objectsToActivateOnAwake)
        if (object) object->SetActive(true);
    co_await AwakeSomeObjectsAsync();
    if (Instance) co_return Owner().SetActive(false);  // another pager finished its start-up first
    Refresh();
    Instance = this;
    _messageBrokerGlobal->Receive<OnReadyToStartWindowsQueueMessage>().Subscribe(
        engine::On<&GUIPager::ServeQueues>(this));
}

void GUIPager::InstantiatePages() {
    for (auto& page : _pages) {
        if (!page || !page->_pageTemplate || !page->_parentForInstantiating) continue;
        auto& made = page->_pageTemplate.CopyTo(*page->_parentForInstantiating);
        made.SetPosition({});
        page->_pageActivityInterface = made.Get<IInterfaceModule>();
    }
}

engine::Task<> GUIPager::AwakeSomeObjectsAsync() {
    for (auto& page : _pages)
        if (page && page->_awakeOnLoad) co_await AwakeObjectsOnPageAsync(page);
}

engine::Task<> GUIPager::AwakeObjectsOnPageAsync(engine::Ref<Page> page) {
    for (auto object : std::vector(page->_objects)) {
        if (!object || object->IsActiveInScene()) continue;
        object->SetActive(true);
        co_await engine::NextFrame();
        if (object) object->SetActive(false);
    }
}

void GUIPager::Refresh() {
    for (std::size_t index = 0; index < _pages.size(); ++index) {
        auto& page = _pages[index];
        if (!page) {
            DT::LogError("There is a null page with index:{0}", index);
            continue;
        }
        page->_active = page == _activePage;
        if (!page->_active) page->Refresh(index);
    }
    if (_activePage) _activePage->Refresh(_activePage->Owner().Index());  // last, because pages share objects
}

// ---- switching

void GUIPager::SetActivePage(std::string_view name, PageOptions options) {
    if (!Instance) return Log::Error("GUIPager.Instance.SetActivePage(), Instance == null");
    Instance->Switch(std::string(name), options);
}

void GUIPager::Switch(std::string name, PageOptions options) {
    Trace("SetActivePage to: " + name);
    if (_activePage && _activePage->IsActive() && name == _activePage->Name()) return;
    if (_activePage && options.AddToHistory && IsAddToHistoryRequired()) _pagesHistory.push_back({name, options});

    Page* next = Find(name);
    const auto staysOn = [next](const engine::SceneObject* object) {
        return next && std::ranges::any_of(next->_objects, [=](const auto& each) { return each.Get() == object; });
    };
    for (auto& page : _pages) {
        if (!page) continue;
        if (std::exchange(page->_active, false))
            for (auto& object : page->_objects)
                if (object && !staysOn(object.Get())) object->SetActive(false);
        if (page->_pageActivityInterface) page->_pageActivityInterface->SetActive(false);
    }
    if (next) return Show(*next, options);
    if (!IGameScene::Hangar || name == MAIN_MENU)
        return DT::LogError("There is no page with name {0} in pager. All pages disactivated.", name);
    DT::LogError("There is no page with name {0} in pager. Go to MainMenu", name);
    ToMainMenu();
}

void GUIPager::Show(Page& page, PageOptions options) {
    page.SetActive(true);
    _activePage = &page;
    _isQueuedPageActive = false;
    page._voiceEventId = options.VoiceEventId;
    if (page._pageActivityInterface) page._pageActivityInterface->SetActive(true);
    for (auto& object : page._objects)
        if (auto* movable = object ? object->Get<ShowHideGUIPage>() : nullptr) movable->MoveToDefaultPosition();
    if (_blackAlphaLayer) _blackAlphaLayer->SetActive(options.ShowBlackAlphaLayer);

    std::string previous = _prevPageName;
    Trace(fmt::format("OnPageChange({}, {})", previous, page.Name()));
    _messageBrokerGlobal->Publish(PageChangedMessage{previous, page.Name()});
    if (_activePage == &page) {  // otherwise a listener has already switched to another page
        _prevPageName = page.Name();
        if (page.Name() == MAIN_MENU) _pagesHistory.clear();
    }
    SignalManager::Bus->TryFire(PageChangedSignal{previous, page.Name()});
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{options.VoiceEventId});
}

void GUIPager::Back() {
    for (auto& history = Instance->_pagesHistory; !history.empty();) {
        HistoryPage last = std::move(history.back());
        history.pop_back();
        if (last.PageName != ActivePageName()) return SetActivePage(last.PageName, last.Options);
    }
    ToMainMenu();
}

void GUIPager::ReturnTo(std::string_view name, PageOptions options) {
    Instance->_pagesHistory.push_back({std::string(name), options});
}

GUIPager::Page* GUIPager::Find(std::string_view name) const {
    auto found = std::ranges::find_if(_pages, [&](auto& page) { return page && page->Name() == name; });
    return found == _pages.end() ? nullptr : found->Get();
}

bool GUIPager::IsAddToHistoryRequired() const {
    return std::ranges::none_of(_doNotAddThisPagesToHistory,
                                [this](auto& object) { return object && object->Name() == _activePage->Name(); });
}

// ---- the queues

void GUIPager::EnqueuePage(std::string_view name, PageOptions options) {
    Page* page = Instance->Find(name);
    if (!page) return Log::Error(fmt::format("Pages doesn't have {} page", name));
    Instance->_pagesQueue.push_back({page, options});
    Instance->Trace(fmt::format("Page {} enqueued", name));
}

void GUIPager::EnqueueAction(engine::Callback<> action) {
    if (!action) return;
    Instance->_actionsQueue.push_back(std::move(action));
    Instance->Trace("Action enqueued");
}

bool GUIPager::QueueContainsPage(std::string_view name) {
    return std::ranges::any_of(Instance->_pagesQueue,
                               [&](auto& queued) { return queued.Page && queued.Page->Name() == name; });
}

engine::Routine GUIPager::ServeQueues() {
    auto takeFirst = [](auto& queue) {
        auto first = std::move(queue.front());
        queue.pop_front();
        return first;
    };
    for (;; co_await engine::NextFrame()) {
        if (_activePage && _activePage->Name() != MAIN_MENU) continue;
        if (!_pagesQueue.empty()) {
            engine::Guard(*this, "ShowQueued", [&] { ShowQueued(takeFirst(_pagesQueue)); });
        } else if (!_actionsQueue.empty()) {
            auto action = takeFirst(_actionsQueue);
            Trace(fmt::format("Executing action: {0}", action.Name()));
            action();
        }
    }
}

void GUIPager::ShowQueued(const QueueablePage& queued) {
    Page& page = *queued.Page;
    Trace("Setting active queuedPage: " + page.Name());
    engine::Ref<IQueueablePage> popUp;
    if (page._queueablePage) popUp = page._queueablePage->Get<IQueueablePage>();
    else Log::Error("IQueuedPage castable component's GO for page " + page.Name() + " is not set in GUIPager!");

    if (popUp) popUp->BeforeActivation();
    Switch(page.Name(), queued.Options);
    _isQueuedPageActive = _activePage == &page;
    if (popUp) popUp->Activated();
}

void GUIPager::Trace(std::string_view line) const {
    if (_debug) Log::Error(line);
}
