/*
 * Switches between a gold and a silver icon, touching them only when the kind changes; either may
 * be absent.
 */
#include "game/ui/prices/MoneyIcon.h"

COMPONENT(MoneyIcon, _goGoldIcon, _goSilverIcon, _isGold);

void MoneyIcon::SetIsGold(bool isGold) {
    if (std::exchange(_isGold, isGold) != isGold) ShowIcon();
}

void MoneyIcon::ShowIcon() {
    if (_goGoldIcon) _goGoldIcon->SetActive(_isGold);
    if (_goSilverIcon) _goSilverIcon->SetActive(!_isGold);
}
