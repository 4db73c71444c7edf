#pragma once
#include <optional>
#include <stdexcept>
#include <string>

#include "backend/Purse.h"
#include "backend/World.h"
#include "engine/network/WebForm.h"
#include "game/state/network/requests/Error.h"

namespace backend {

using Novaru::Http::Error;

/// Thrown by a path that says no. The client gets the code, and nothing that the call changed is kept.
struct Refusal : std::runtime_error {
    Refusal(Error code, const std::string& message) : std::runtime_error(message), code(code) {}
    engine::Json Answer() const {
        return engine::Json::Object({{"status", 0}, {"error", int(code)}, {"message", what()}});
    }

    Error code;
};

/// One signed request as a path sees it: its fields, its player, and the answer that is taking shape.
class Call {
public:
    Call(World& world, engine::WebForm form) : world(world), _form(std::move(form)) {}
    /// The server's own dealings with a player who has not asked, such as paying a prize.
    Call(World& world, Account player) : world(world), _player(std::move(player)) {}
    Call(const Call&) = delete;

    /// Runs the path and stores the player, then returns the answer's text. A player's request that is tried again
    /// gets the answer of its first try instead, and changes nothing.
    std::string Run(const std::string& path, void (*handler)(Call& call));

    /// The field's last value: a request that is tried again repeats its common fields. Empty when it is missing.
    std::string Text(std::string_view field) const { return _form.Find(field).value_or(""); }
    /// These refuse the call when the field is missing or holds something else.
    std::int64_t Number(std::string_view field) const;
    engine::Json Object(std::string_view field) const;
    const engine::WebForm& Form() const { return _form; }

    /// Whose session token, or without one whose device id, the call carries. Refuses the call of a stranger.
    /// What a path changes in the account is stored when the path returns.
    Account& Player();
    /// Stores the player, if anybody has asked who that is.
    void StorePlayer();
    /// Stores the player, and lets the next `Player()` look anew whose device this is.
    void ChangePlayer();
    /// Sets a member of the player's profile, and tells the client in "profileChanges".
    void ChangeProfile(const std::string& member, const engine::Json& value);
    /// Tells the client a member, as it is once the path has returned.
    void TellProfile(const std::string& member);

    World& world;
    Purse purse{*this};
    engine::Json answer = engine::Json::Object({{"status", 1}});

private:
    std::optional<std::string> RetryKey(const std::string& path) const;
    void FillProfileChanges();

    engine::WebForm _form;
    std::optional<Account> _player;
};

/// The item of a catalogue's list that has this id; null if there is none.
const engine::Json& FindById(const engine::Json& list, const engine::Json& id, std::string_view idKey = "id");
/// The item itself, to change it in its place. Throws if there is none.
engine::Json& EditById(engine::Json& list, const engine::Json& id, std::string_view idKey = "id");

}  // namespace backend
