#include "game/features/social/session/SocialNetworkGroup.h"

#include "engine/data/JsonText.h"
#include "engine/interface/TextMesh.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::MessageBox;
using engine::On;
using Novaru::Social::SocialAction;

std::string SocialNetworkGroupInfo::ToString() const {
    return fmt::format("SocialNetworkGroupInfo:{{id:{0};name:{1};pictureName:{2};url:{3}}}", Id, Name, PictureName,
                       Url);
}

bool IsGamesGroup(std::string_view network, std::string_view groupId) {
    const engine::Json& id = GameData::Instance->social.socialGroups[network];
    return !id.IsNull() && TextOf(id) == groupId;
}

SocialNetworkGroup::SocialNetworkGroup(SocialNetworkGroupInfo info, bool isMember, ISocialService& service)
    : Info(std::move(info)), IsMember(isMember), SocialService(&service) {}

void SocialNetworkGroup::Join() {
    AddEventHandlers();
    ShowJoinPopup();
}

engine::Flow SocialNetworkGroup::ShowJoinPopup() {
    if (co_await MessageBox::Ask(Localizer::Instance->GetText("lblJoinGroupConfirm", ui::WithoutCodes(Info.Name))))
        SocialService->JoinGroup(Info.Id);
}

void SocialNetworkGroup::AddEventHandlers() {
    RemoveEventHandlers();  // a "No" has left them in place
    SocialService->GroupJoined.Add(On<&SocialNetworkGroup::GroupJoined>(this));
    SocialService->GroupJoinErrorOccured.Add(On<&SocialNetworkGroup::ErrorOccurred>(this));
}

void SocialNetworkGroup::RemoveEventHandlers() {
    SocialService->GroupJoined.Remove(On<&SocialNetworkGroup::GroupJoined>(this));
    SocialService->GroupJoinErrorOccured.Remove(On<&SocialNetworkGroup::ErrorOccurred>(this));
}

void SocialNetworkGroup::GroupJoined(const std::string& groupId) {
    if (groupId != Info.Id) return;
    IsMember = true;
    RemoveEventHandlers();
    Joined.Raise(Info.Id);
    const bool isReported = std::ranges::count(ProfileInfo::Instance->socialActivity, SocialAction::joined) > 0;
    if (IsGamesGroup("fb", groupId) || (IsGamesGroup("vk", groupId) && !isReported))
        SocialSettings::Instance->ReportSocialActivity(SocialAction::joined);
}

void SocialNetworkGroup::ErrorOccurred() {
    RemoveEventHandlers();
    JoinFailed.Raise();
}
