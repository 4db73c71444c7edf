#pragma once
#include "engine/interface/TextMesh.h"

/// One row of the figures that are shown after a battle. Its number counts up when the row appears.
class BattleStatisticsFrameRow : public engine::Component {
public:
    /// The number that its label counts up to.
    int StatValue() const { return _number; }
    void SetStatValue(int value) { _number = value; }

    engine::Ref<ui::TextMesh> statFieldName, statValue;

protected:
    void OnStart() override { AnimateValues(); }

private:
    engine::Flow AnimateValues();
    void ShowNumber(int number);

    int _number = 0;
};
