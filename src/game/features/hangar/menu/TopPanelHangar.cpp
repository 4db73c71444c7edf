/*
 * Fills the top panel's avatar in two stages. OnStart sets it up with the profile's id alone; a
 * delayed update then adds the social identity and downloads the picture. The update is scheduled
 * on waking and again on each of the two messages, so it may run several times and must be
 * repeatable.
 */
#include "game/features/hangar/menu/TopPanelHangar.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/social/Avatar.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

COMPONENT(TopPanelHangar, _avatar);

static constexpr double AVATAR_DELAY = 3;

void TopPanelHangar::OnWake() {
    const auto schedule = engine::On<&TopPanelHangar::ScheduleAvatarUpdate>(this);
    _messageBrokerGlobal->Receive<AfterSocialPlatformDefinedMessage>().Subscribe(schedule);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(schedule);
    ScheduleAvatarUpdate();
}

void TopPanelHangar::OnStart() {
    if (_avatar) _avatar->Init({.Id = _profileInfo->profileId});
}

void TopPanelHangar::ScheduleAvatarUpdate() {
    // An earlier call is not cancelled, so each trigger brings its own update.
    engine::CallLater(engine::On<&TopPanelHangar::UpdateAvatar>(this), AVATAR_DELAY);
}

void TopPanelHangar::UpdateAvatar() {
    if (!_avatar) return;
    const auto show = [this](const NV::Models::Player& player) {
        _avatar->Init(player);
        _avatar->DownloadAvatar();
    };
    const ISocialService& service = SocialSettings::GetSocialService();
    // Shown first from the ids alone, so there is an avatar even if the service has no player to
    // give. If it has one, the fuller data replaces this at once.
    show({.Id = _profileInfo->profileId, .Social = NV::Models::Social{SocialSettings::Platform(), service.Uid()}});
    if (auto player = service.Player()) {
        player->Id = _profileInfo->profileId;  // the network does not know it, and the marks go by it
        show(*player);
    }
}
