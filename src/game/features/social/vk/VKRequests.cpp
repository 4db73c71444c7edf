/*
 * Checks the inputs of VK's methods, writes them into `_parameters` and lets
 * `BaseVKRequest::Execute` send them. Ids and field names are gathered in `VKTextSet`, so a
 * repeated one is sent once. `VKRequestGetFriendsInGame` is the exception in its flow: its own
 * answer holds only ids, which it feeds to its member `_users`, and the outcome of that second
 * request becomes its own.
 */
#include "game/features/social/vk/VKRequests.h"

using namespace engine;
using namespace NV::VK;

static constexpr std::size_t MAX_GROUP_IDS = 500;

void VKTextSet::Add(std::string_view text) {
    // A linear search keeps the order of adding. It costs about n²/2 comparisons: 5000 distinct
    // ids take some 12.5 million.
    if (std::ranges::find(_items, text) == _items.end()) _items.emplace_back(text);
}

void VKTextSet::AddTo(WebForm& form, std::string field) const {
    // With no items the field is absent from the form, not present and empty.
    if (!_items.empty()) form.AddField(std::move(field), BaseVKRequest::GetEnumerationString(_items));
}

// ---- users and friends

VKRequestGetFriends& VKRequestGetFriends::AddField(VKUserField field) {
    _fieldsSet.Add(NameOf(field));
    return *this;
}

void VKRequestGetFriends::Execute() {
    // The assignment replaces the whole form, so a request can run again with a new count or
    // offset. "fields" has to be added after it, or it would be wiped.
    _parameters = {{"extended", "1"},
                   {"type", std::string(NameOf(RequestType))},
                   {"count", std::to_string(_count)},
                   {"offset", std::to_string(_offset)}};
    _fieldsSet.AddTo(_parameters, "fields");
    BaseVKRequest::Execute();
}

// Ids are compared as text, so `AddUserID(7)` and `AddUserIDs({"7"})` leave one entry.
VKRequestUsersByID& VKRequestUsersByID::AddUserID(int id) { return AddUserIDs({std::to_string(id)}); }

VKRequestUsersByID& VKRequestUsersByID::AddUserIDs(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) _userIds.Add(id);
    return *this;
}

VKRequestUsersByID& VKRequestUsersByID::AddField(VKUserField field) {
    _fieldsSet.Add(NameOf(field));
    return *this;
}

void VKRequestUsersByID::Execute() {
    if (_userIds.Items().empty()) throw std::invalid_argument("Должен быть хотя бы 1 id пользователя");
    _userIds.AddTo(_parameters, "user_ids");
    _fieldsSet.AddTo(_parameters, "fields");
    BaseVKRequest::Execute();
}

VKRequestGetFriendsInGame& VKRequestGetFriendsInGame::AddField(VKUserField field) {
    _users.AddField(field);
    return *this;
}

void VKRequestGetFriendsInGame::ParseResponse(const std::string& answer) {
    // Text that is no JSON becomes a null value here and fails the list check below, as does an
    // error answer without "response".
    const Json ids = Json::TryParse(answer).value_or(Json())["response"];
    // Null entries are ruled out now because `TextOf` would throw on them in the loop below.
    const bool isReadable = ids.IsArray() && ids.Size() <= VKRequestGetFriends::MAX_FRIENDS_IN_RESPONSE &&
                            std::ranges::none_of(ids.Items(), &Json::IsNull);
    if (!isReadable) return Finish({}, answer);
    // No friends in the game is a success with an empty list. Without this exit, `_users.Execute`
    // would throw for lack of an id.
    if (ids.Size() == 0) return Finish(VKUsers(), {});

    for (const Json& id : ids.Items()) _users.AddUserIDs({TextOf(id)});
    // Registered before `Execute`, so the completion can't be missed. The lambda holds a bare
    // `this`: the request must live until `_users` is done.
    _users.OnComplete.Add(On([this] { Finish(_users.Response, _users.Failure()); }));
    _users.Execute();
}

void VKRequestGetFriendsInGame::Finish(std::optional<VKUsers> users, const std::string& failure) {
    // `Response` and `_failure` are set before either event, so listeners can read them. An empty
    // list still counts as success; only a missing one raises `OnFail`.
    Response = std::move(users);
    _failure = failure;
    if (Response) OnSuccess.Raise(*Response);
    else OnFail.Raise(failure);
}

void VKRequestSendInvite::Execute() {
    if (InviteUserID == 0) throw std::invalid_argument("InviteUserID == 0");
    _parameters = {{"user_id", std::to_string(InviteUserID)}, {"type", "invite"}};
    BaseVKRequest::Execute();
}

// ---- groups

VKRequestGroupsGetByID& VKRequestGroupsGetByID::AddGroupID(std::string_view id) {
    // The 500th id still gets in, at size 499; the next is logged and dropped, and the call chain
    // goes on.
    if (_groupSet.Items().size() < MAX_GROUP_IDS) _groupSet.Add(id);
    else LogError("[VKRequestGroupsGetByID] Max group_ids = 500!");
    return *this;
}

VKRequestGroupsGetByID& VKRequestGroupsGetByID::AddField(VKGroupField field) {
    _additionalFields.Add(NameOf(field));
    return *this;
}

void VKRequestGroupsGetByID::Execute() {
    if (_groupSet.Items().empty()) return LogError("[VKRequestGroupsGetByID] groups_ids = 0");
    _groupSet.AddTo(_parameters, "group_ids");
    _parameters.AddField("extended", "1");
    _additionalFields.AddTo(_parameters, "fields");
    BaseVKRequest::Execute();
}

void VKRequestGroupsIsMember::Execute() {
    _parameters = {{"group_id", GroupID}, {"user_id", std::to_string(UserID)}};
    BaseVKRequest::Execute();
}

void VKRequestGroupsJoin::Execute() {
    if (GroupID < 1) return LogError("[VKRequestGroupsJoin] GroupID <= 0");
    _parameters.AddField("group_id", std::to_string(GroupID));
    BaseVKRequest::Execute();
}

// ---- the wall

void VKRequestWallPost::Execute() {
    if (Message.empty() && _attachments.empty()) throw std::invalid_argument("Пост не может быть пустым");
    // Photos and links share one list in the order of adding; `AddPhoto(5, 9)` contributes
    // "photo5_9".
    if (!_attachments.empty()) _parameters.AddField("attachments", GetEnumerationString(_attachments));
    if (!Message.empty()) _parameters.AddField("message", Message);
    if (!Copyright.empty()) _parameters.AddField("copyright", Copyright);
    BaseVKRequest::Execute();
}
