#pragma once
#include "game/state/catalogue/crews/ICrewSelection.h"

namespace Novaru::Core::Crews {

/// What the hangar shows of the crews.
class CrewsVM : public ICrewSelection {};

}  // namespace Novaru::Core::Crews
