#pragma once
#include "game/state/catalogue/crews/ICrewSelection.h"

namespace Novaru::Core::Crews {

/// The view model of the crews in the hangar.
class CrewsVM : public ICrewSelection {};

}  // namespace Novaru::Core::Crews
