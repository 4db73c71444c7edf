#include "support/ScriptedSquad.h"
#include "support/ScriptedTopPanel.h"

COMPONENT(ScriptedSquad);
COMPONENT(ScriptedTopPanel);
