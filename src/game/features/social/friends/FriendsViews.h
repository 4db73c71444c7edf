#pragma once
#include "engine/Engine.h"

// The friends manager also serves the battle, so it knows the hangar's screens only through these interfaces.

/// The friends page of the leaderboards box. Friends answers are applied only while there is one.
class IFriendsPage {
public:
    static inline engine::Ref<IFriendsPage> Current;

    virtual void ClearFriends() = 0;
    /// Adds the row for one object of the friends answer.
    virtual void AddFriend(const engine::Json& row) = 0;
    virtual void RepositionFriends() = 0;

protected:
    ~IFriendsPage() = default;
};

/// The view of a player's context menu.
class IPlayerMenu {
public:
    virtual void SetMenuItemShown(std::string_view name, bool isShown) = 0;

protected:
    ~IPlayerMenu() = default;
};

/// The players who were put on the chat's blacklist during this visit to the hangar.
class IChatBlacklist {
public:
    static inline engine::Ref<IChatBlacklist> Current;

    virtual bool IsBlacklisted(int playerId) const = 0;

protected:
    ~IChatBlacklist() = default;
};

/// The part of the chat that concerns friendships.
class IFriendsChat {
public:
    static inline engine::Ref<IFriendsChat> Current;

    /// Whether the chat holds a friendship request from that player.
    virtual bool CheckRequest(int playerId) const = 0;
    /// Whether the page "Chat" is active, and shows the friends room or one friend's room.
    virtual bool IsFriendsRoomShown() const = 0;

protected:
    ~IFriendsChat() = default;
};
