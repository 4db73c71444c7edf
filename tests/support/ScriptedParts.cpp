#include "support/ScriptedSquad.h"

COMPONENT(ScriptedSquad);
