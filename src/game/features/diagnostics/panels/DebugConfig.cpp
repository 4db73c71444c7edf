/*
 * Registers the debug configurations for the engine, each with the fields named after its type. A
 * field that is renamed in its header has to be renamed here too.
 */
#include "game/features/diagnostics/panels/DebugConfig.h"

#include "game/features/diagnostics/panels/BattleDebugConfig.h"
#include "game/features/diagnostics/panels/CommonDebugConfig.h"
#include "game/features/diagnostics/panels/HangarDebugConfig.h"

using namespace Novaru::Core;

COMPONENT(Debugging::DebugConfig);
// _gui is missing from this list and from that of CommonDebugConfig, so both layouts come from the
// initialisers in the headers.
COMPONENT(Debugging::Hangar::HangarDebugConfig, _changeLanguage, _oneMatchmakingGroup);
COMPONENT(Debugging::Common::CommonDebugConfig, _on, _origin, _templates, _isSaveTemplateWithRemote,
          _delayForSelectTemlplate);
COMPONENT(Debugging::Battle::BattleDebugConfig, _selfKill, _selfDamage, _respawn, _godMode, _nextCamouflage,
          _previousCamouflage, _nextWeapon, _previousWeapon, _selfSlowpoke, _photonInfo, _switchMaster, _battleEnd,
          _freezeBots, _explodeBots, _botsTryUseConsumable, _removeBot, _createSimpleBot, _createAgressorBot, _plusTime,
          _minusTime);
