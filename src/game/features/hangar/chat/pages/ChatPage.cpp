#include "game/features/hangar/chat/pages/ChatPage.h"

#include "game/common/logging/Log.h"
#include "game/features/hangar/chat/lines/ChatItemMessage.h"
#include "game/features/squads/SquadFacade.h"

COMPONENT(ChatPage);

engine::SceneObject& ChatPage::CreateObject(const Setup& setup) {
    engine::SceneObject& object =
        setup.scrollArea->Owner().AddChild(fmt::format("Content_{}", engine::NameOf(setup.room)));
    object.SetActive(false);
    engine::Placement place;
    place.align = engine::Align::Upper;
    place.stretch = {1, 0};
    object.SetPlace(place);
    return object;
}

/// A captain comes here to invite players.
std::string ChatPage::EmptyNoticeKey() const {
    return SquadFacade::IsCaptain() ? "lblChatEmptyForCaptain" : "lblChatEmptyRoom";
}

// ---- lines

bool ChatPage::TakeMessages(const NV::Models::Room& room) {
    bool hasNew = false;
    for (const NV::Models::Message& message : room.Messages) hasNew |= AddIfNew(message);
    return hasNew;
}

bool ChatPage::AddIfNew(const NV::Models::Message& message) {
    if (_lastId && message.Id <= *_lastId) return false;
    _lastId = message.Id;
    AddChatMessage(message);
    return true;
}

void ChatPage::AddChatMessage(const NV::Models::Message& message) {
    if (auto* line = CreateLine<ChatItemMessage>("messageLine")) line->Init(message);
}

ChatItem* ChatPage::CreateItem(std::string_view name) {
    const engine::SceneObject* model = _setup.lineTemplates->Child(name);
    if (!model) {
        Novaru::Core::Analysis::Log::Error(fmt::format("The chat item template {} is missing", name));
        return nullptr;
    }
    if (std::ssize(_chatItems) >= _setup.messagesToShow) RemoveLine(*_chatItems.front());
    ++_linesAdded;
    return _chatItems.emplace_back(model->CopyTo(Owner()).Get<ChatItem>()).Get();
}

void ChatPage::RemoveLine(ChatItem& line) {
    std::erase(_chatItems, engine::Ref<ChatItem>(&line));
    line.Owner().DestroyNow();
}

void ChatPage::Clear() {
    for (const auto& line : std::exchange(_chatItems, {})) line->Owner().DestroyNow();
}

void ChatPage::RefreshSquadInviteButtons() {
    for (const auto& line : _chatItems) line->RefreshRequestInSquadButton();
}

// ---- the layout

void ChatPage::Show() {
    Owner().SetActive(true);
    _setup.scrollArea->SetContent(Owner());
    Reposition();
    ScrollToNewest();
}

void ChatPage::OnFrame() {
    if (_visibleLength != _setup.scrollArea->VisibleLength()) Reposition();
}

void ChatPage::ScrollToNewest() { _setup.scrollArea->GlideTo(GrowsDownwards() ? 1 : 0, 0); }

float ChatPage::HiddenLength() const {
    return std::max(_setup.scrollArea->ContentLength() - _setup.scrollArea->VisibleLength(), 0.f);
}

void ChatPage::Reposition() {
    const int added = std::exchange(_linesAdded, 0);
    if (!Owner().IsActive()) return;
    ui::ScrollArea& area = *_setup.scrollArea;
    const float scrolledBack = (1 - area.Value()) * HiddenLength();
    const float length = std::max(float(_chatItems.size()) * Step() - _setup.spacingBetweenMessages, 0.f);
    _visibleLength = area.VisibleLength();
    area.SetContentLength(length);

    const float step = GrowsDownwards() ? Step() : -Step();
    float top = GrowsDownwards() ? std::max(_visibleLength - length, 0.f) : length - LINE_HEIGHT;
    for (const auto& line : _chatItems) {
        if (line->Owner().Position().y != -top) line->Owner().SetPosition({0, -top, 0});
        top += step;
    }
    if (GrowsDownwards()) RestorePosition(scrolledBack < 1 ? 0 : scrolledBack + float(added) * Step());
}

/// A scroll closes an open menu, so the list is not moved for a rounding error.
void ChatPage::RestorePosition(float distanceFromNewest) {
    const float hidden = HiddenLength();
    if (hidden <= 0) return;
    const float value = 1 - distanceFromNewest / hidden;
    if (std::abs(value - _setup.scrollArea->Value()) * hidden >= 1) _setup.scrollArea->SetValue(value);
}
