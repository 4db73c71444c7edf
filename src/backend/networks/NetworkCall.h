#pragma once
#include <map>
#include <stdexcept>
#include <string>

#include "backend/World.h"
#include "backend/networks/NetworkUsers.h"
#include "backend/networks/NetworksDouble.h"
#include "engine/network/WebForm.h"

namespace backend {

/// Thrown by a method of the networks' double to refuse a call. The caller gets an "error" object.
struct NetworkRefusal : std::runtime_error {
    enum Code {
        UNKNOWN_METHOD = 3,
        BAD_TOKEN = 5,
        TOO_MUCH = 9,
        BAD_PARAMETER = 100,
        BAD_NAME = 101,
        NAME_TAKEN = 102
    };

    NetworkRefusal(Code code, const std::string& message) : std::runtime_error(message), code(code) {}

    Code code;
};

/// A call of a network's web interface, by a user whose token is checked.
struct NetworkCall {
    std::string Text(std::string_view field) const { return fields.Find(field).value_or(""); }
    /// Refuses the call when the field holds no number.
    std::int64_t Number(std::string_view field) const;
    std::string PictureOf(const NetworkUser& other) const {
        return AddressAtNetworks(world, "pictures/" + std::to_string(other.id));
    }

    /// Takes it from the user's share, or refuses the call.
    std::int64_t Post(std::string_view text, std::string_view jpeg);
    Upload AddUpload(std::string_view jpeg);

    World& world;
    std::string sender;  ///< the address that the call comes from
    NetworkUser user;
    /// The fields of the query and of the posted form.
    engine::WebForm fields;
    NetworkUsers users{world.database};
};

using NetworkMethods = std::map<std::string, engine::Json (*)(NetworkCall& call), std::less<>>;

/// The web interfaces' methods by name. In VK's answers the returned value is the member "response"; in OK's it is the
/// whole answer.
const NetworkMethods& VkMethods();
const NetworkMethods& OkMethods();
/// The answer of VK's upload address. The client passes it on to "photos.saveWallPhoto".
engine::Json VkUploadAnswer(const Upload& upload);

/// The game's group on OK, as `OkSettings.json` and the options name it.
inline constexpr std::int64_t OK_GROUP_ID = 30000001;
inline constexpr std::string_view GAME_GROUP_NAME = "Marrowgate";

}  // namespace backend
