/*
 * Holds the chosen game mode and reconciles it with the tutorial's state and with the modes in the
 * server's rules. A change of the stored mode is announced through the global message broker.
 * Time, bundle and scene queries are passed on to GameData, and the player's units and VIP state
 * come from the profile.
 */
#include "game/state/project/ProjectData.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

namespace Novaru::ProjectLayer {

void ProjectData::Initialize() {
    ProjectDataBase::Initialize();
    // Set last, so the base part is initialized before others can reach this object through
    // `Instance`.
    Instance = this;
}

ProjectData::GameMode ProjectData::Mode() const {
    return _profileInfo->IsBattleTutorialCompleted() ? _gameMode : GameMode::Deathmatch;
}

void ProjectData::SetMode(GameMode mode) {
    const std::vector<GameMode>& offered = _gameData->rules.gameModes;
    // With only Team on offer, a request for Deathmatch or Unknown ends as Team; with nothing on
    // offer, it ends as Deathmatch.
    if (mode == GameMode::Unknown || std::ranges::count(offered, mode) == 0)
        mode = offered.empty() ? GameMode::Deathmatch : offered.front();
    if (std::exchange(_gameMode, mode) != mode) _messageBrokerGlobal->Publish(GameModeChangedMessage{});
}

// Team gives "lblTeamMode".
std::string ProjectData::GameModeLocalizationKey() const { return fmt::format("lbl{0}Mode", engine::NameOf(Mode())); }

std::string ProjectData::GetBundleId() { return GameData::GetBundleId(); }

std::string ProjectData::GetBundleVersion() { return GameData::GetBundleVersion(); }

engine::UtcTime ProjectData::CurrentDateTime() { return GameData::CurrentDateTime(); }

UnixTimeStamp ProjectData::CorrectedCurrentTimeStamp() { return GameData::CorrectedCurrentTimeStamp(); }

bool ProjectData::IsOwnFreeUnit() const { return _profileInfo->vehicleUpgrades.contains(Project::FREE_UNIT_ID); }

bool ProjectData::IsHangarScene() { return GameData::IsHangarScene(); }

std::string ProjectData::HangarSceneName() const { return GetHangarSceneName(_profileInfo->IsPlayerVIP()); }

}  // namespace Novaru::ProjectLayer
