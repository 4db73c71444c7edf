/*
 * Keeps the entries of the listed rooms and spreads them to sessions. Show and Hide only record
 * changes; nothing goes out until SendNews is called, which therefore has to happen regularly. A
 * newcomer first gets the whole list, then becomes a watcher and receives changes only.
 */
#include "realtime/rooms/Lobby.h"

namespace realtime {
namespace {

constexpr double UPDATE_INTERVAL = 0.25, INTERVAL_OF_A_ROOM = 3;
/// So many entries of the largest size fit into one socket message, also as Base64.
constexpr std::size_t ROOMS_PER_PAGE = 200;

/// Adds a room to the last page, or to a new one if that is full.
void AddTo(std::vector<Table>& pages, const std::string& room, Table entry) {
    // Needs at least one page to exist. 401 rooms make pages of 200, 200 and 1.
    if (pages.back().size() == ROOMS_PER_PAGE) pages.emplace_back();
    pages.back().Set(room, std::move(entry));
}

}  // namespace

void Lobby::Join(SessionId session) {
    // A watcher who joins again gets the whole list afresh, and no changes before it.
    _watchers.erase(session);
    _newcomers.insert(session);
}

void Lobby::Leave(SessionId session) {
    _watchers.erase(session);
    _newcomers.erase(session);
}

void Lobby::Show(const std::string& room, Table entry, bool isUrgent) {
    const bool isNew = !_listings.contains(room);
    Listing& listing = _listings[room];
    if (listing.entry == entry) return;
    // An ordinary change waits until three seconds after the room's last update: sent at 10, it is
    // next due at 13.
    Note(room, entry, isNew || isUrgent ? 0 : listing.nextUpdate);
    listing.entry = std::move(entry);
}

void Lobby::Hide(const std::string& room) {
    if (_listings.erase(room)) Note(room, Table{{property::IS_REMOVED, true}}, 0);
}

void Lobby::Note(const std::string& room, Table entry, double due) {
    _outlet.ChargeNews(_watchers.size() * Serialize(entry).size());
    _nextDue = _changes.empty() ? due : std::min(_nextDue, due);
    Change& change = _changes.try_emplace(room, Change{.due = due}).first->second;
    // The newest entry replaces a pending one, but the earlier due time stays, so an ordinary
    // change cannot delay an urgent one.
    change = {std::move(entry), std::min(due, change.due)};
}

Table Lobby::FirstPage() const {
    Table page;
    for (auto next = _listings.begin(); next != _listings.end() && page.size() < ROOMS_PER_PAGE; ++next)
        page.Set(next->first, next->second.entry);
    return page;
}

void Lobby::SendNews(double now) {
    if (_watchers.empty()) _changes.clear();
    // Batches are at least 0.25 s apart, even for urgent changes. This runs before newcomers are
    // merged, as their list already contains these changes.
    if (!_changes.empty() && now >= std::max(_nextUpdate, _nextDue)) SendDueChanges(now);
    if (_newcomers.empty()) return;
    std::vector<Table> pages(1);  // an empty list is one empty page
    for (const auto& [room, listing] : _listings) AddTo(pages, room, listing.entry);
    Send(_newcomers, event::ROOM_LIST, std::move(pages));
    _watchers.merge(_newcomers);
}

void Lobby::SendDueChanges(double now) {
    _nextUpdate = now + UPDATE_INTERVAL;
    _nextDue = INFINITY;
    std::vector<Table> pages(1);
    for (auto next = _changes.begin(); next != _changes.end();) {
        // Steps on before the erase below, which invalidates only the erased iterator.
        const auto change = next++;
        if (change->second.due > now) {
            _nextDue = std::min(_nextDue, change->second.due);
            continue;
        }
        // A removed room has no listing any more, so there is no next update to set.
        if (const auto listing = _listings.find(change->first); listing != _listings.end())
            listing->second.nextUpdate = now + INTERVAL_OF_A_ROOM;
        AddTo(pages, change->first, std::move(change->second.entry));
        _changes.erase(change);
    }
    Send(_watchers, event::ROOM_LIST_UPDATE, std::move(pages));
}

void Lobby::Send(const std::set<SessionId>& sessions, std::uint8_t firstCode, std::vector<Table> pages) {
    for (Table& page : pages) {
        const bool isWholeList = firstCode == event::ROOM_LIST;  // its further pages cost the client nothing
        // Only the first page carries the given code. A list of 450 rooms goes out as one
        // ROOM_LIST with 200 and two ROOM_LIST_UPDATE with 200 and 50.
        EventData list{std::exchange(firstCode, event::ROOM_LIST_UPDATE)};
        list.parameters.Set(parameter::ROOMS, std::move(page));
        const SharedBytes bytes = Share(list);
        for (const SessionId session : sessions) _outlet.SendToLobby(session, bytes, isWholeList);
    }
}

}  // namespace realtime
