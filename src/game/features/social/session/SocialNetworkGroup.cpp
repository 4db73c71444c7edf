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
    _answers.Clear();  // left from a request that the player declined
    _answers.Add(SocialService->GroupJoined.Add(On<&SocialNetworkGroup::GroupJoined>(this)));
    _answers.Add(SocialService->GroupJoinErrorOccured.Add(On<&SocialNetworkGroup::ErrorOccurred>(this)));
    ShowJoinPopup();
}

engine::Flow SocialNetworkGroup::ShowJoinPopup() {
    if (co_await MessageBox::Ask(Localizer::Instance->GetText("lblJoinGroupConfirm", ui::WithoutCodes(Info.Name))))
        SocialService->JoinGroup(Info.Id);
}

void SocialNetworkGroup::GroupJoined(const std::string& groupId) {
    if (groupId != Info.Id) return;
    IsMember = true;
    _answers.Clear();
    Joined.Raise(Info.Id);
    const bool isReported = std::ranges::count(ProfileInfo::Instance->socialActivity, SocialAction::joined) > 0;
    if (IsGamesGroup("fb", groupId) || (IsGamesGroup("vk", groupId) && !isReported))
        SocialSettings::Instance->ReportSocialActivity(SocialAction::joined);
}

void SocialNetworkGroup::ErrorOccurred() {
    _answers.Clear();
    JoinFailed.Raise();
}
