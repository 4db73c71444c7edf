#include "backend/networks/NetworkCall.h"

namespace backend {

using engine::Json;

namespace {

/// For permissions, which a user of the double always grants, and for reports, which it does not keep.
Json Agree(NetworkCall& /*call*/) { return true; }

Json GetCurrentUser(NetworkCall& call) {
    return Json::Object({{"uid", std::to_string(call.user.id)},
                         {"first_name", call.user.FirstName()},
                         {"last_name", call.user.LastName()},
                         {"picture", call.PictureOf(call.user)}});
}

Json GetFriendIds(NetworkCall& call) {
    Json ids = Json::Array();
    for (const NetworkUser& other : call.users.FriendsOf(call.user)) ids.Add(std::to_string(other.id));
    return ids;
}

Json GetFriendsWhoPlay(NetworkCall& call) { return Json::Object({{"uids", GetFriendIds(call)}}); }

Json GetGroup(NetworkCall& call) {
    if (call.Number("uids") != OK_GROUP_ID) return Json::Array();
    const std::string id = std::to_string(OK_GROUP_ID);
    return Json::Array({Json::Object({{"uid", id}, {"name", GAME_GROUP_NAME}, {"shortname", id}})});
}

Json GetMembership(NetworkCall& call) {
    if (!call.users.IsMember(call.Number("uids"), call.Number("group_id"))) return Json::Array();
    return Json::Array({Json::Object({{"status", "ACTIVE"}})});
}

Json Post(NetworkCall& call) {
    const std::string text = call.Text("text"), picture = call.Text("photo");
    if (picture.empty() ? text.empty() : !Walls::IsJpeg(picture))
        throw NetworkRefusal(NetworkRefusal::BAD_PARAMETER, "A post needs a text or a JPEG");
    return Json::Object({{"id", call.Post(text, picture)}});
}

}  // namespace

const NetworkMethods& OkMethods() {
    static const NetworkMethods METHODS = {{"users.hasAppPermission", Agree},
                                           {"friends.get", GetFriendIds},
                                           {"friends.getAppUsers", GetFriendsWhoPlay},
                                           {"group.getInfo", GetGroup},
                                           {"group.getUserGroupsByIds", GetMembership},
                                           {"sdk.reportPayment", Agree},
                                           {"sdk.reportStats", Agree},
                                           // What only the kit's stand-in calls.
                                           {"standIn.user", GetCurrentUser},
                                           {"standIn.invite", GetFriendsWhoPlay},
                                           {"standIn.post", Post}};
    return METHODS;
}

}  // namespace backend
