#include <algorithm>

#include "backend/networks/NetworkCall.h"
#include "engine/text/Strings.h"

namespace backend {

using namespace engine;

namespace {

struct Group {
    std::int64_t id;
    std::string_view name, screenName;
};
constexpr Group GROUPS[] = {{20000001, GAME_GROUP_NAME, "marrowgate"}, {20000002, "Mobile games", "mobilegames"}};
constexpr std::size_t MAX_IDS = 1000;
constexpr std::int64_t WALL_ALBUM_ID = -14, FRIENDS_BY_DEFAULT = 100;

const Group& GroupOf(std::string_view id) {
    const auto* group = std::ranges::find(GROUPS, ParseSigned(id).value_or(0), &Group::id);
    if (group == std::end(GROUPS)) throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "There is no such group");
    return *group;
}

std::vector<std::string_view> IdsIn(const std::string& list) {
    if (std::size_t(std::ranges::count(list, ',')) >= MAX_IDS)
        throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "Too many ids");
    return Split(list, ',', EmptyParts::Drop);
}

std::optional<NetworkUser> FindUser(NetworkCall& call, std::int64_t id) {
    auto user = call.users.FindById(id);
    return user && user->network == call.user.network ? user : std::nullopt;
}

Json RecordOf(const NetworkCall& call, const NetworkUser& user) {
    Json record = Json::Object({{"id", user.id}, {"first_name", user.FirstName()}, {"last_name", user.LastName()}});
    if (call.Text("fields").contains("photo_50")) record.Set("photo_50", call.PictureOf(user));
    return record;
}

// ---- users and friends

/// A user of the double grants everything.
Json GetPermissions(NetworkCall& /*call*/) { return 0x7FFFFFFF; }

Json GetUsers(NetworkCall& call) {
    const std::string ids = call.Text("user_ids");
    Json users = Json::Array();
    for (const std::string_view id : IdsIn(ids))
        if (const auto user = FindUser(call, ParseSigned(id).value_or(0))) users.Add(RecordOf(call, *user));
    return users;
}

Json GetFriends(NetworkCall& call) {
    const auto friends = call.users.FriendsOf(call.user);
    const std::int64_t asked = call.Number("count"), count = asked > 0 ? asked : FRIENDS_BY_DEFAULT;
    Json items = Json::Array();
    for (auto index = std::size_t(call.Number("offset")); index < friends.size(); ++index)
        if (std::int64_t(items.Size()) < count) items.Add(RecordOf(call, friends[index]));
    return Json::Object({{"count", friends.size()}, {"items", items}});
}

Json GetVkFriendIds(NetworkCall& call) {
    Json ids = Json::Array();
    for (const NetworkUser& other : call.users.FriendsOf(call.user)) ids.Add(other.id);
    return ids;
}

Json Invite(NetworkCall& call) {
    if (!FindUser(call, call.Number("user_id")))
        throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "There is no such user");
    return 1;
}

// ---- groups

Json GetGroups(NetworkCall& call) {
    const std::string ids = call.Text("group_ids");
    Json groups = Json::Array();
    for (const std::string_view id : IdsIn(ids)) {
        const Group& group = GroupOf(id);
        groups.Add(Json::Object({{"id", group.id},
                                 {"name", group.name},
                                 {"screen_name", group.screenName},
                                 {"is_member", int(call.users.IsMember(call.user.id, group.id))}}));
    }
    return groups;
}

Json IsMember(NetworkCall& call) {
    const bool isMember = call.users.IsMember(call.Number("user_id"), GroupOf(call.Text("group_id")).id);
    return Json::Object({{"member", int(isMember)}});
}

Json Join(NetworkCall& call) {
    call.users.Join(call.user.id, GroupOf(call.Text("group_id")).id);
    return 1;
}

// ---- the wall

Json GetUploadServer(NetworkCall& call) {
    const std::string ticket = call.users.UploadTicketOf(call.user.id);
    return Json::Object({{"upload_url", AddressAtNetworks(call.world, "vk/upload?token=" + ticket)},
                         {"album_id", WALL_ALBUM_ID},
                         {"user_id", call.user.id}});
}

Json SavePhoto(NetworkCall& call) {
    const auto upload = call.world.walls.FindUpload(call.Text("hash"));
    if (!upload) throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "Nothing was uploaded under this hash");
    const Json size = Json::Object({{"type", "x"},
                                    {"url", AddressAtNetworks(call.world, "uploads/" + upload->hash)},
                                    {"width", 0},
                                    {"height", 0}});
    return Json::Array({Json::Object({{"id", upload->id},
                                      {"album_id", WALL_ALBUM_ID},
                                      {"owner_id", call.user.id},
                                      {"date", call.world.calendar.UnixTime()},
                                      {"sizes", Json::Array({size})}})});
}

/// The user's own upload becomes the post's picture; any other attachment is a line of its text.
Json PostToWall(NetworkCall& call) {
    const std::string attachments = call.Text("attachments"), ownPhoto = "photo" + std::to_string(call.user.id) + "_";
    std::string text = call.Text("message"), picture;
    if (text.empty() && attachments.empty()) throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "The post is empty");
    for (const std::string_view attachment : IdsIn(attachments)) {
        const auto id =
            attachment.starts_with(ownPhoto) ? ParseSigned(attachment.substr(ownPhoto.size())) : std::nullopt;
        const auto upload = id && picture.empty() ? call.world.walls.FindUpload(call.user.id, *id) : std::nullopt;
        if (upload) picture = call.world.walls.Read(*upload).value_or("");
        else text.append("\n").append(attachment);
    }
    return Json::Object({{"post_id", call.Post(text, picture)}});
}

}  // namespace

Json VkUploadAnswer(const Upload& upload) {
    const Json photo = Json::Array({Json::Object({{"photo", upload.id}})});
    return Json::Object({{"server", 1}, {"photo", photo.ToText()}, {"hash", upload.hash}});
}

const NetworkMethods& VkMethods() {
    static const NetworkMethods METHODS = {{"account.getAppPermissions", GetPermissions},
                                           {"users.get", GetUsers},
                                           {"apps.getFriendsList", GetFriends},
                                           {"friends.getAppUsers", GetVkFriendIds},
                                           {"apps.sendRequest", Invite},
                                           {"groups.getById", GetGroups},
                                           {"groups.isMember", IsMember},
                                           {"groups.join", Join},
                                           {"photos.getWallUploadServer", GetUploadServer},
                                           {"photos.saveWallPhoto", SavePhoto},
                                           {"wall.post", PostToWall}};
    return METHODS;
}

}  // namespace backend
