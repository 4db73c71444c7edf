#pragma once
#include <optional>
#include <stdexcept>
#include <string>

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

    /// The field's last value: a request that is tried again repeats its common fields. Empty when it is missing.
    std::string Text(std::string_view field) const { return _form.Find(field).value_or(""); }
    /// These refuse the call when the field is missing or holds something else.
    std::int64_t Number(std::string_view field) const;
    engine::Json Object(std::string_view field) const;
    const engine::WebForm& Form() const { return _form; }

    /// Whose session token, or without one whose device id, the call carries. Refuses the call of a stranger.
    /// What a path changes in the account is stored when the path returns.
    Account& Player();
    /// Sets a member of the player's profile, and tells the client in "profileChanges".
    void ChangeProfile(const std::string& member, const engine::Json& value);
    /// Takes a price of the options from the player, or refuses the call. Null is free.
    void Charge(const engine::Json& price);
    void StorePlayer();

    World& world;
    engine::Json answer = engine::Json::Object({{"status", 1}});

private:
    engine::WebForm _form;
    std::optional<Account> _player;
};

}  // namespace backend
