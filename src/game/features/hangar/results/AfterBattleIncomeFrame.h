#pragma once
#include "engine/Engine.h"

namespace Http {
struct BattleResult;
}

/// One of the results window's two income columns: what a normal account earns, or what a VIP account does.
class AfterBattleIncomeFrame : public engine::Component {
public:
    /// Makes a row for each kind of income; without any, the column hides. The other account's column is dimmed.
    void Init(const Http::BattleResult& result, bool isVipFrame);

private:
    engine::Ref<engine::SceneObject> _incomeFrameRow, _columnWrapper, _vipBackground, _dimmerBackground;
};
