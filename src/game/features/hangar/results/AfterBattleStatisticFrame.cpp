#include "game/features/hangar/results/AfterBattleStatisticFrame.h"

#include "engine/interface/Layout.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/results/BattleStatisticsFrameRow.h"
#include "game/features/report/BattleResult.h"

COMPONENT(AfterBattleStatisticFrame, _rowTemplate, _columnWrapper);

namespace {

/// More damage than this can only be a miscount.
constexpr std::int64_t DAMAGE_LIMIT = 5'000'000;

struct Figure {
    std::string_view nameKey;
    int value;
};

}  // namespace

void AfterBattleStatisticFrame::FillStatisticFrame(const Http::BattleResult& result) {
    const std::int64_t damage = std::int64_t(result.givenDamage) + result.givenDamageSaclos;
    std::vector<Figure> figures = {{"lblAccuracyInBattle", result.Accuracy()},
                                   {"lblDeathsInBattle", result.deaths},
                                   {"lblFragsInBattle", result.frags},
                                   {"lblMileageInBattle", engine::ToInt(result.mileage)},
                                   {"lblShootsInBattle", result.shoots},
                                   {"lblKillAssistInBattle", result.assistKills},
                                   {"lblHitsInBattle", result.hits},
                                   {"lblGivenDemage", damage > 0 && damage < DAMAGE_LIMIT ? int(damage) : 0}};
    std::erase_if(figures, [](const Figure& figure) { return figure.value < 1; });

    ui::ShowAll(figures, *_rowTemplate, *_columnWrapper, [](engine::SceneObject& copy, const Figure& figure) {
        auto& row = *copy.Get<BattleStatisticsFrameRow>();
        row.statFieldName->SetText(Localizer::Instance->GetText(figure.nameKey));
        row.SetStatValue(figure.value);
    });
    Owner().SetActive(!figures.empty());
}
