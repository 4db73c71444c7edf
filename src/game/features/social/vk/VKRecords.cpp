/*
 * Builds typed records from the JSON of VK's answers. Required members pass through `IntegerOf`
 * and `TextOf`, which throw, so a record is either complete or not created at all. Optional ones
 * pass through the `IfThere` helpers and become an empty optional or 0. Users and groups also keep
 * the raw JSON of the members that their enums name.
 */
#include "game/features/social/vk/VKRecords.h"

#include "engine/text/Strings.h"

using engine::Json;
using namespace NV::VK;

int NV::VK::IntegerOf(const Json& value) {
    // Going through text lets 42 and "42" both give 42; null already throws in `TextOf`.
    const auto number = engine::ParseInteger(TextOf(value));
    if (!number) throw engine::JsonError("a value is no integer");
    return *number;
}

std::string NV::VK::TextOf(const Json& value) {
    if (value.IsNull()) throw engine::JsonError("a value is missing");
    // A string is returned by itself, since its JSON form would have quotes around it.
    return value.IsString() ? value.AsString() : value.ToText();
}

namespace {

std::optional<std::string> TextIfThere(const Json& value) {
    return value.IsNull() ? std::nullopt : std::optional(TextOf(value));
}

// A 0 may thus mean missing or sent as 0. A value that is there but unreadable still throws.
int IntegerIfThere(const Json& value) { return value.IsNull() ? 0 : IntegerOf(value); }

}  // namespace

VKUser::VKUser(const Json& user)
    : ID(IntegerOf(user["id"])),
      FirstName(TextOf(user["first_name"])),
      LastName(TextOf(user["last_name"])),
      AvatarURL(TextIfThere(user["photo_50"])),
      Deactivated(user.Has("deactivated")) {
    // Members unknown to `VKUserField`, such as "first_name", are skipped; "photo_50" is known, so
    // it lands both here and in `AvatarURL`.
    for (const auto& [name, value] : user.Members())
        if (const auto field = engine::FromName<VKUserField>(name)) Fields[*field] = value;
}

VKGroup::VKGroup(const Json& group)
    : ID(IntegerOf(group["id"])),
      Name(TextOf(group["name"])),
      ScreenName(TextOf(group["screen_name"])),
      IsMember(IntegerOf(group["is_member"]) == 1),
      Photo_50(TextIfThere(group["photo_50"])),
      Photo_100(TextIfThere(group["photo_100"])),
      Photo_200(TextIfThere(group["photo_200"])),
      Description(TextIfThere(group["description"])) {
    // Unlike a user's, these are keyed by the name itself; the enum serves only as a filter.
    for (const auto& [name, value] : group.Members())
        if (engine::FromName<VKGroupField>(name)) Fields[name] = value;
}

UploadServer::UploadServer(const Json& server)
    : UploadURL(TextOf(server["upload_url"])),
      AlbumID(IntegerOf(server["album_id"])),
      UserID(IntegerOf(server["user_id"])) {}

// "photo" may be a string or nested JSON: `TextOf` turns either into text that the save request
// can send back.
UploadPhotoToWallResult::UploadPhotoToWallResult(const Json& result)
    : Server(IntegerOf(result["server"])), Hash(TextOf(result["hash"])), PhotoJson(TextOf(result["photo"])) {}

VKPhoto::VKPhotoSize::VKPhotoSize(const Json& size)
    : Type(TextOf(size["type"])),
      URL(TextOf(size["url"])),
      Width(IntegerOf(size["width"])),
      Height(IntegerOf(size["height"])) {}

// One unreadable entry in "sizes" makes the whole photo throw.
VKPhoto::VKPhoto(const Json& photo)
    : ID(IntegerOf(photo["id"])),
      AlbumID(IntegerOf(photo["album_id"])),
      OwnerID(IntegerOf(photo["owner_id"])),
      UserID(IntegerIfThere(photo["user_id"])),
      Date(IntegerOf(photo["date"])),
      Width(IntegerIfThere(photo["width"])),
      Height(IntegerIfThere(photo["height"])),
      Sizes(ListOf<VKPhotoSize>(photo["sizes"])),
      Text(TextIfThere(photo["text"])) {}
