#include "game/state/network/startup/NetworkData.h"

#include "game/common/identity/IMailRuData.h"
#include "game/common/identity/SocialSettings.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/requests/RequestContent.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"

namespace Novaru::Core::Network {

void NetworkData::FillRequestContent(ServerSystem::IRequestContent& content) {
    content.AddField("application", ProjectLayer::ProjectData::GetBundleId());
    content.AddField("version", ProjectLayer::ProjectData::GetBundleVersion());
    content.AddField("device", _profileInfo->AppGuid());
    if (SocialSettings::Instance)
        for (const auto& [name, value] : SocialSettings::GetSocialService().GetAuthParams())
            content.AddField(name, value);
    content.AddField("platform", std::string(Platform()));
    content.AddField("market", std::string(Market()));
    if (_mailRuData) {
        content.AddField("mailruGCId", _mailRuData->UserID());
        content.AddField("mailruGCOTP", _mailRuData->Token());
        content.AddField("currency", _mailRuData->Currency());
    }
    if (!_sessionToken.empty()) content.AddField("token", _sessionToken);
    content.AddField("requestNum", ++_requestNum);

    if (!GameData::Instance || GameData::Instance->AuthenticationKey().empty())
        Log::Error(this, "GameData.Instance.AuthenticationKey == null", NETWORK);
}

}  // namespace Novaru::Core::Network
