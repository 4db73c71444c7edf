#pragma once

#include "engine/interface/Ui.h"
#include "game/features/hangar/chat/ChatRecords.h"

class ChatItem;

/// The lines of one room, as the content of the window's list. The newest line lies at the lower end, by the input.
class ChatPage : public engine::Component {
public:
    static constexpr float LINE_HEIGHT = 86;

    /// What the window gives each page.
    struct Setup {
        NV::Models::ChatRoom room{};
        engine::Ref<ui::ScrollArea> scrollArea;
        engine::Ref<engine::SceneObject> lineTemplates;  // has a child for each kind of line
        int messagesToShow = 0;
        float spacingBetweenMessages = 0;
    };

    /// A new page is hidden.
    template <std::derived_from<ChatPage> Page> static Page& Create(const Setup& setup) {
        Page& page = CreateObject(setup).Add<Page>();
        page.ChatPage::_setup = setup;
        return page;
    }

    NV::Models::ChatRoom Room() const { return _setup.room; }
    /// The id of the newest message; none before the first.
    std::optional<int> LastId() const { return _lastId; }
    /// Oldest first.
    const std::vector<engine::Ref<ChatItem>>& Lines() const { return _chatItems; }
    bool IsEmpty() const { return _chatItems.empty(); }
    /// Whether an answer for this page has arrived.
    bool IsLoaded() const { return _isLoaded; }
    void SetLoaded() { _isLoaded = true; }
    /// The key of the text that the page shows while it has no lines.
    virtual std::string EmptyNoticeKey() const;

    /// Adds the room's new messages, and returns whether there were any.
    virtual bool TakeMessages(const NV::Models::Room& room);
    /// Adds a message whose id is above the last one.
    bool AddIfNew(const NV::Models::Message& message);
    void RemoveLine(ChatItem& line);
    void RefreshSquadInviteButtons();

    /// Makes it the list's content, scrolled to the newest line.
    void Show();
    /// Puts the lines in their places. A player who has scrolled back goes on seeing the same lines.
    void Reposition();
    void ScrollToNewest();

protected:
    void OnFrame() override;
    /// Whether the newest line lies at the lower end, and not at the upper one.
    virtual bool GrowsDownwards() const { return true; }
    virtual void AddChatMessage(const NV::Models::Message& message);
    virtual void Clear();
    /// Adds a copy of the template of that name; a full page drops its oldest line. Null if there is no such template.
    template <class Line> Line* CreateLine(std::string_view name) { return dynamic_cast<Line*>(CreateItem(name)); }

private:
    static engine::SceneObject& CreateObject(const Setup& setup);
    ChatItem* CreateItem(std::string_view name);
    float Step() const { return LINE_HEIGHT + _setup.spacingBetweenMessages; }
    float HiddenLength() const;
    void RestorePosition(float distanceFromNewest);

    Setup _setup;
    std::vector<engine::Ref<ChatItem>> _chatItems;
    std::optional<int> _lastId;
    bool _isLoaded = false;
    int _linesAdded = 0;       // since the last layout
    float _visibleLength = 0;  // at the last layout
};
