#pragma once
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "backend/Purse.h"
#include "backend/World.h"
#include "engine/network/WebForm.h"
#include "game/state/network/requests/Error.h"

namespace backend {

using Novaru::Http::Error;

/// Thrown by a path's handler to refuse a request. The client gets the error code, and the call's changes are rolled
/// back.
struct Refusal : std::runtime_error {
    Refusal(Error code, const std::string& message) : std::runtime_error(message), code(code) {}
    engine::Json Answer() const {
        return engine::Json::Object({{"status", 0}, {"error", int(code)}, {"message", what()}});
    }

    Error code;
};
[[noreturn]] inline void RefuseAsInvalid(const char* reason) {
    throw Refusal(Error::INTERNAL_INVALID_PARAMETERS, reason);
}

/// One signed request as a path's handler sees it: its fields, the calling player, and the answer to be filled in.
class Call {
public:
    Call(World& world, engine::WebForm form) : world(world), _form(std::move(form)) {}
    /// For changes to a player's account without a request from him, such as paying a prize.
    Call(World& world, Account player) : world(world), _player(std::move(player)) {}
    Call(const Call&) = delete;

    /// Reads the fields that hold JSON. It may take long, so a call with a stranger's form does it before it has the
    /// world to itself.
    void ReadAhead() const;
    /// Runs the handler and stores the player, then returns the answer's text. A request that the client has retried
    /// gets the stored answer of its first try instead, and changes nothing.
    std::string Run(const std::string& path, void (*handler)(Call& call));

    /// The field's last value: a request that is tried again repeats its common fields. Empty when it is missing.
    std::string Text(std::string_view field) const { return _form.Find(field).value_or(""); }
    /// These two refuse the call if the field is missing or has another type.
    std::int64_t Number(std::string_view field) const;
    engine::Json Object(std::string_view field) const;
    /// What all fields of that name hold, in their order; null for one that is no JSON, or too long.
    std::vector<engine::Json> All(std::string_view field) const;
    const engine::WebForm& Form() const { return _form; }

    /// The account of the calling player, found by the request's session token or, without one, by its device id.
    /// Refuses the call if there is none. Changes to the account are stored when the handler returns.
    Account& Player();
    /// Stores the account if `Player()` has loaded it.
    void StorePlayer();
    /// Stores the account. The next `Player()` loads it again, for a device that has moved to another account.
    void ChangePlayer();
    /// Sets a member of the player's profile, and tells the client in "profileChanges".
    void ChangeProfile(const std::string& member, const engine::Json& value);
    /// Sends the client the member in "profileChanges", with the value that it has when the handler returns.
    void TellProfile(const std::string& member);

    World& world;
    Purse purse{*this};
    engine::Json answer = engine::Json::Object({{"status", 1}});

private:
    const engine::Json& JsonIn(std::size_t field) const;
    std::optional<std::string> RetryKey(const std::string& path) const;
    void FillProfileChanges();

    engine::WebForm _form;
    mutable std::map<std::size_t, engine::Json> _json;  ///< what has been read of the form's fields, by their places
    std::optional<Account> _player;
};

/// The item of a catalogue's list that has this id; null if there is none.
const engine::Json& FindById(const engine::Json& list, const engine::Json& id, std::string_view idKey = "id");
/// The item itself, to change it in its place. Throws if there is none.
engine::Json& EditById(engine::Json& list, const engine::Json& id, std::string_view idKey = "id");

}  // namespace backend
