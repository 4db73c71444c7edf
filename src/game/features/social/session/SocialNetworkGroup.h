#pragma once
#include "engine/Engine.h"

class ISocialService;

/// How a community group is named, pictured and reached.
struct SocialNetworkGroupInfo {
    std::string Id, Name, PictureName, Url;

    std::string ToString() const;
};

/// A community group of a network, and whether the player is a member.
class SocialNetworkGroup : public engine::Object {
public:
    SocialNetworkGroup(SocialNetworkGroupInfo info, bool isMember, ISocialService& service);

    /// Asks the player, then the network. A refusal by the network raises `JoinFailed`.
    void Join();

    SocialNetworkGroupInfo Info;
    bool IsMember;
    engine::Ref<ISocialService> SocialService;
    /// Raised with the group's id.
    engine::Event<const std::string&> Joined;
    engine::Event<> JoinFailed;

private:
    engine::Flow ShowJoinPopup();
    void GroupJoined(const std::string& groupId);
    void ErrorOccurred();

    engine::Subscriptions _answers;  // of the network, while a request to join is under way
};

/// Whether the options name this group as the game's own on a network, such as "vk".
bool IsGamesGroup(std::string_view network, std::string_view groupId);
