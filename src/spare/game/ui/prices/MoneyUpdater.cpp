#include "game/ui/prices/MoneyUpdater.h"

COMPONENT(MoneyUpdater, goldLable, silverLable);
