#include "game/features/hangar/bank/IapManager.h"

COMPONENT(IapManager);
