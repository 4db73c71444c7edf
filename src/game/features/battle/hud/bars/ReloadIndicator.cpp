/*
 * Shows a reload's progress as a ring with a countdown. Visibility is decided anew on each call of
 * SetPercentage(), so an event that only sets a flag takes effect with the next one.
 */
#include "game/features/battle/hud/bars/ReloadIndicator.h"

#include "engine/interface/TextMesh.h"
#include "engine/text/Format.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/bars/RadialFill.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(ReloadIndicator, _image, _counter, _cross);

void ReloadIndicator::OnWake() {
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility,
                          On<&ReloadIndicator::OnStatTableChangeVisibility>(this));
    Dispatcher::Subscribe(EventId::BattleEnd, On<&ReloadIndicator::OnBattleEnd>(this));
    Dispatcher::Subscribe(EventId::SquadBattleEnd, On<&ReloadIndicator::OnBattleEnd>(this));
    // Applies the starting value, which at 0 hides the ring and shows the cross.
    SetPercentage(_percentage);
}

void ReloadIndicator::OnStatTableChangeVisibility(bool isShown) { _isStatTableShow = isShown; }

void ReloadIndicator::SetPercentage(float percentage) {
    _percentage = percentage;
    const bool isShown = percentage > 0 && percentage < 1 && !_isStatTableShow && !_isBattleOver &&
                         !BattleController::BattleAccomplished();
    _image->Owner().SetActive(isShown);
    _counter->Owner().SetActive(isShown);
    if (_cross) _cross->SetActive(!isShown);
    if (!isShown) return;
    _image->SetFillAmount(percentage);
    // Rounded to hundredths: 4 seconds at .37 leave 2.52.
    _counter->SetText(ToText(Round(_reloadTime * (1 - percentage) * 100) / 100));
}
