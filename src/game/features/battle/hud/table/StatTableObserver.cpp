/*
 * Switches a dead player between the score table and a view of the battle. A click goes through
 * OnClickHide to SetObserving, which swaps label, icon and backgrounds and shifts the rows
 * sideways; ShowTable, which also runs at the own respawn, takes the same way back.
 */
#include "game/features/battle/hud/table/StatTableObserver.h"

#include "engine/interface/Sprite.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(StatTableObserver, _observerOrGoBackToStatTable, _observeIcon, _bgAllScreen, _bgUp, _bgDown, _rowsForHide,
          _rowHideXOffset, OnClickHide);

void StatTableObserver::OnWake() {
    Dispatcher::Subscribe(EventId::MyTankRespawned, engine::On<&StatTableObserver::ShowTable>(this));
}

void StatTableObserver::OnClickHide() {
    if (StatTable::OnScreen() && StatTable::State() != StatTable::TableState::AfterDeath) return;
    SetObserving(!_isHideRight);
    Dispatcher::Send(EventId::StatTableHideClick);
}

void StatTableObserver::SetObserving(bool isObserving) {
    // The shift below is relative, so a repeated call must end here: with an offset of 3000, a
    // second one would push the rows to 6000.
    if (std::exchange(_isHideRight, isObserving) == isObserving) return;
    _observerOrGoBackToStatTable->SetKey(isObserving ? "lblBackToStatTable" : "lblObserve");
    _observerOrGoBackToStatTable->LocalizeLabel();
    _observeIcon->SetImage(isObserving ? "stTbl_stats" : "stTbl_watching");
    _bgAllScreen->SetActive(!isObserving);
    _bgUp->SetActive(isObserving);
    _bgDown->SetActive(isObserving);
    const glm::vec3 way(isObserving ? _rowHideXOffset : -_rowHideXOffset, 0, 0);
    for (const auto& object : _rowsForHide) object->SetPosition(object->Position() + way);
}
