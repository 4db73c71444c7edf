#include "game/features/hangar/results/BattleStatisticsFrameRow.h"

#include "engine/text/Format.h"
#include "game/common/localization/ICultureSource.h"

COMPONENT(BattleStatisticsFrameRow, statFieldName, statValue);

namespace {
constexpr int STEPS = 60;
}

engine::Flow BattleStatisticsFrameRow::AnimateValues() {
    for (int step = 0; step < STEPS; ++step) {
        ShowNumber(step * (_number / STEPS));
        co_await engine::NextFrame();
        co_await engine::NextFrame();
    }
    ShowNumber(_number);
}

void BattleStatisticsFrameRow::ShowNumber(int number) {
    statValue->SetText(engine::ToText(number, "N0", ICultureSource::PlayerCulture()));
}
