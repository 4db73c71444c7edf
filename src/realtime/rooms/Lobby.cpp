#include "realtime/rooms/Lobby.h"

namespace realtime {
namespace {

constexpr double UPDATE_INTERVAL = 0.25;
/// So many entries of the largest size fit into one socket message, also as Base64.
constexpr std::size_t ROOMS_PER_PAGE = 200;

/// An empty list is one empty page.
std::vector<Table> ToPages(const std::map<std::string, Table>& entries) {
    std::vector<Table> pages(1);
    for (const auto& [name, entry] : entries) {
        if (pages.back().size() == ROOMS_PER_PAGE) pages.emplace_back();
        pages.back().Set(name, entry);
    }
    return pages;
}

}  // namespace

void Lobby::Join(SessionId session) {
    _watchers.erase(session);
    _newcomers.insert(session);
}

void Lobby::Leave(SessionId session) {
    _watchers.erase(session);
    _newcomers.erase(session);
}

void Lobby::Show(const std::string& room, Table entry) {
    Table& shown = _entries[room];
    if (shown == entry) return;
    _changes[room] = entry;
    shown = std::move(entry);
}

void Lobby::Hide(const std::string& room) {
    if (_entries.erase(room)) _changes[room] = Table{{property::IS_REMOVED, true}};
}

Table Lobby::FirstPage() const {
    Table page;
    for (auto entry = _entries.begin(); entry != _entries.end() && page.size() < ROOMS_PER_PAGE; ++entry)
        page.Set(entry->first, entry->second);
    return page;
}

void Lobby::SendNews(double now) {
    if (_watchers.empty()) _changes.clear();
    if (!_changes.empty() && now >= _nextUpdate) {
        _nextUpdate = now + UPDATE_INTERVAL;
        Send(_watchers, event::ROOM_LIST_UPDATE, ToPages(std::exchange(_changes, {})));
    }
    if (_newcomers.empty()) return;
    Send(_newcomers, event::ROOM_LIST, ToPages(_entries));
    _watchers.merge(_newcomers);
}

void Lobby::Send(const std::set<SessionId>& sessions, std::uint8_t firstCode, std::vector<Table> pages) {
    for (Table& page : pages) {
        const bool isWholeList = firstCode == event::ROOM_LIST;  // its further pages cost the client nothing
        EventData list{std::exchange(firstCode, event::ROOM_LIST_UPDATE)};
        list.parameters.Set(parameter::ROOMS, std::move(page));
        const SharedBytes bytes = Share(list);
        for (const SessionId session : sessions) _outlet.SendToLobby(session, bytes, isWholeList);
    }
}

}  // namespace realtime
