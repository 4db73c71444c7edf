#pragma once
#include "game/features/social/vk/BaseVKRequest.h"
#include "game/features/social/vk/VKRecords.h"

/// VK's methods for users, friends, groups and the wall. For an invalid input, `Execute` throws or, where noted below,
/// logs an error; nothing is sent either way.

namespace NV::VK {

/// Distinct texts, in the order in which they were added.
class VKTextSet {
public:
    void Add(std::string_view text);
    const std::vector<std::string>& Items() const { return _items; }
    /// Joined into one field of the form; left out if there are none.
    void AddTo(engine::WebForm& form, std::string field) const;

private:
    std::vector<std::string> _items;
};

}  // namespace NV::VK

using VKUsers = std::vector<VKUser>;

class VKRequestAccountGetAppPermissions : public NV::VK::VKRequestOf<std::string> {
public:
    std::string_view Method() const override { return "account.getAppPermissions"; }

protected:
    std::string Read(const engine::Json& response) const override { return NV::VK::TextOf(response); }
};

class VKRequestGetFriends : public NV::VK::VKRequestOf<VKUsers> {
public:
    NAMED_ENUM_MEMBER(Type, int, invite, request)
    static constexpr int MAX_FRIENDS_IN_RESPONSE = 5000;

    std::string_view Method() const override { return "apps.getFriendsList"; }
    void Execute() override;
    void SetCount(int count) { _count = std::clamp(count, 0, MAX_FRIENDS_IN_RESPONSE); }
    void SetOffset(int offset) { _offset = std::max(offset, 0); }
    VKRequestGetFriends& AddField(VKUserField field);

    Type RequestType = Type::invite;
    const std::optional<VKUsers>& Response = Result;
    FailureEvent& OnFail = OnFailed;

protected:
    VKUsers Read(const engine::Json& response) const override { return NV::VK::ListOf<VKUser>(response["items"]); }

private:
    int _count = 0, _offset = 0;
    NV::VK::VKTextSet _fieldsSet;
};

class VKRequestUsersByID : public NV::VK::VKRequestOf<VKUsers> {
public:
    std::string_view Method() const override { return "users.get"; }
    void Execute() override;
    VKRequestUsersByID& AddUserID(int id);
    VKRequestUsersByID& AddUserIDs(const std::vector<std::string>& ids);
    VKRequestUsersByID& AddField(VKUserField field);

    const std::optional<VKUsers>& Response = Result;

protected:
    VKUsers Read(const engine::Json& response) const override { return NV::VK::ListOf<VKUser>(response); }

private:
    NV::VK::VKTextSet _userIds, _fieldsSet;
};

/// Asks for the ids, then for their users. `OnComplete` is raised after the first step; during the second,
/// `IsLoadingUsers` is true.
class VKRequestGetFriendsInGame : public NV::VK::BaseVKRequest {
public:
    std::string_view Method() const override { return "friends.getAppUsers"; }
    void ParseResponse(const std::string& answer) override;
    VKRequestGetFriendsInGame& AddField(VKUserField field);
    bool IsLoadingUsers() const { return _users.IsExecuting(); }

    std::optional<VKUsers> Response;
    engine::Event<const VKUsers&> OnSuccess;
    engine::Event<const std::string&> OnFail;

private:
    void Finish(std::optional<VKUsers> users, const std::string& failure);

    VKRequestUsersByID _users;
};

/// Too many ids, or none, are logged as an error.
class VKRequestGroupsGetByID : public NV::VK::VKRequestOf<std::vector<VKGroup>> {
public:
    std::string_view Method() const override { return "groups.getById"; }
    void Execute() override;
    VKRequestGroupsGetByID& AddGroupID(std::string_view id);
    VKRequestGroupsGetByID& AddField(VKGroupField field);

protected:
    std::vector<VKGroup> Read(const engine::Json& response) const override { return NV::VK::ListOf<VKGroup>(response); }

private:
    NV::VK::VKTextSet _groupSet, _additionalFields;
};

class VKRequestGroupsIsMember : public NV::VK::VKRequestOf<bool> {
public:
    std::string_view Method() const override { return "groups.isMember"; }
    void Execute() override;

    std::string GroupID;
    int UserID = 0;

protected:
    bool Read(const engine::Json& response) const override { return NV::VK::IntegerOf(response["member"]) == 1; }
};

/// An id below 1 is logged as an error.
class VKRequestGroupsJoin : public NV::VK::VKRequestOf<bool> {
public:
    std::string_view Method() const override { return "groups.join"; }
    void Execute() override;

    int GroupID = 0;

protected:
    bool Read(const engine::Json& response) const override { return NV::VK::IntegerOf(response) == 1; }
};

class VKRequestSendInvite : public NV::VK::VKRequestOf<std::monostate> {
public:
    std::string_view Method() const override { return "apps.sendRequest"; }
    void Execute() override;

    int InviteUserID = 0;
    FailureEvent& OnFail = OnFailed;

protected:
    std::monostate Read(const engine::Json& /*response*/) const override { return {}; }
};

/// The result is the post's id.
class VKRequestWallPost : public NV::VK::VKRequestOf<std::string> {
public:
    std::string_view Method() const override { return "wall.post"; }
    void Execute() override;
    void AddPhoto(int ownerId, int photoId) { AddPhoto(fmt::format("{0}_{1}", ownerId, photoId)); }
    /// The reference is "OWNER_PHOTO".
    void AddPhoto(const std::string& reference) { _attachments.push_back("photo" + reference); }
    void AddURL(std::string link) { _attachments.push_back(std::move(link)); }

    std::string Message, Copyright;
    FailureEvent& OnFail = OnFailed;

protected:
    std::string Read(const engine::Json& response) const override { return NV::VK::TextOf(response["post_id"]); }

private:
    std::vector<std::string> _attachments;
};
