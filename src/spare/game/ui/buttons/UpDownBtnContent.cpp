#include "game/ui/buttons/UpDownBtnContent.h"

COMPONENT(UpDownBtnContent, txtLbl, spr);
