#pragma once
#include "engine/Engine.h"

namespace Http {
struct BattleResult;
}

/// The results window's column of battle statistics.
class AfterBattleStatisticFrame : public engine::Component {
public:
    /// Makes a row for each figure of at least 1; without any, the column hides.
    void FillStatisticFrame(const Http::BattleResult& result);

private:
    engine::Ref<engine::SceneObject> _rowTemplate, _columnWrapper;
};
