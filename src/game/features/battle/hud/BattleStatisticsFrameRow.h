#pragma once
#include "engine/interface/TextMesh.h"

/// One row of the figures that are shown after a battle.
class BattleStatisticsFrameRow : public engine::Component {
public:
    /// The number that its label counts up to.
    int StatValue() const { return _number; }
    void SetStatValue(int value) { _number = value; }

    engine::Ref<ui::TextMesh> statFieldName, statValue;

private:
    int _number = 0;
};
