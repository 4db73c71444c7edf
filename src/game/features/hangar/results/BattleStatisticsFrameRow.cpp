#include "game/features/hangar/results/BattleStatisticsFrameRow.h"

#include "engine/text/Format.h"
#include "game/common/localization/ICultureSource.h"
#include "game/ui/prices/Counting.h"

COMPONENT(BattleStatisticsFrameRow, statFieldName, statValue);

engine::Flow BattleStatisticsFrameRow::AnimateValues() {
    for (Counting counting(0, _number); !counting.IsOver();) {
        ShowNumber(int(counting.Step()));
        co_await engine::NextFrame();
    }
}

void BattleStatisticsFrameRow::ShowNumber(int number) {
    statValue->SetText(engine::ToText(number, "N0", ICultureSource::PlayerCulture()));
}
