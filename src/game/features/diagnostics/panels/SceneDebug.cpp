#include "engine/Engine.h"

namespace Novaru::Core::Debugging {

namespace Hangar {
/// Marks where the hangar's debug panel belongs. Builds for players have none.
class HangarDebug : public engine::Component {};
}  // namespace Hangar

namespace Battle {
/// Marks where a battle's debug panel belongs. Builds for players have none.
class BattleDebug : public engine::Component {};
}  // namespace Battle

}  // namespace Novaru::Core::Debugging

COMPONENT(Novaru::Core::Debugging::Hangar::HangarDebug);
COMPONENT(Novaru::Core::Debugging::Battle::BattleDebug);
