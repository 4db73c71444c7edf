#include "game/features/hangar/squads/PlayerView.h"

#include "game/features/hangar/squads/SquadMenuBehaviour.h"
#include "game/features/social/Avatar.h"
#include "game/features/squads/SquadNames.h"
#include "game/features/squads/room/PhotonPlayerModel.h"
#include "game/state/profile/LevelCurve.h"

COMPONENT(PlayerView, _nickName, _score, _avatar, _readyIcon, _notReadyIcon, _captainIcon, _uIItem, OnClick);

namespace {
constexpr int HIGHEST_LEVEL = 50;

/// Clamps the experience, since it comes from another client and may be out of range.
int LevelOf(std::int64_t experience) {
    const int points = int(std::clamp<std::int64_t>(experience, 0, std::numeric_limits<int>::max()));
    return std::clamp(LevelCurve::LevelForExperience(points), 1, HIGHEST_LEVEL);
}
}  // namespace

void PlayerView::SetPlayer(std::shared_ptr<PhotonPlayerModel> player) {
    _player = std::move(player);
    _nickName->SetText(SquadNames::Plain(*_player));
    _score->SetText(std::to_string(LevelOf(_player->Experience())));
    SetReadiness(_player->IsReady());
    ShowAvatar();
}

void PlayerView::SetReadiness(bool isReady) {
    _readyIcon->SetActive(isReady);
    _notReadyIcon->SetActive(!isReady);
}

void PlayerView::ShowAvatar() {
    const auto platform = engine::FromName<Novaru::Social::SocialPlatform>(_player->Social().value_or(""));
    const std::string uid = _player->UID().value_or("");
    if (!platform || uid.empty()) return;
    _avatar->Init({.Id = _player->ID, .Social = NV::Models::Social{*platform, uid}});
    _avatar->DownloadAvatar();
}

void PlayerView::OnClick() { SquadMenuBehaviour::Instance->ShowContextMenu(*_uIItem, _player); }
