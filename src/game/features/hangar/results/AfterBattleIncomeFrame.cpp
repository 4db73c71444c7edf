#include "game/features/hangar/results/AfterBattleIncomeFrame.h"

#include "engine/interface/Layout.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/localization/ICultureSource.h"
#include "game/common/localization/Localizer.h"
#include "game/common/prices/QuestPrices.h"
#include "game/features/report/BattleResult.h"

using Novaru::Core::Prices::Common::PriceCurrency;

COMPONENT(AfterBattleIncomeFrame, _incomeFrameRow, _columnWrapper, _vipBackground, _dimmerBackground);

namespace {

constexpr int EXPERIENCE_STEP = 5;

struct Income {
    std::string_view spriteName;
    std::string_view explanationKey;
    int amount;
    int step = 1;  // to which it is rounded down
};

void FillRow(engine::SceneObject& row, const Income& income) {
    const int shown = income.amount / income.step * income.step;
    row.Below<ui::TextMesh>("incomeValue").SetText("+" + engine::ToText(shown, "N0", ICultureSource::PlayerCulture()));
    row.Below<ui::TextMesh>("explanation").SetText(Localizer::Instance->GetText(income.explanationKey));
    row.Below<ui::Sprite>("sprite").SetImage(income.spriteName);
}

}  // namespace

void AfterBattleIncomeFrame::Init(const Http::BattleResult& result, bool isVipFrame) {
    const int questGold = result.questGold > 0 ? QuestPrices::OfChain(isVipFrame) : 0;
    const int questSilver = isVipFrame ? result.questSilverVIP : result.questSilverBase;
    const bool hasSilverAward = result.award.value > 0 && result.award.currency == PriceCurrency::Silver;
    std::vector<Income> incomes = {{"experience", "lblIncomeExperience",
                                    isVipFrame ? result.experienceVIP : result.experienceBase, EXPERIENCE_STEP},
                                   {"gold", "lblIncomeGold", result.gold - result.questGold},
                                   {"gold", "lblIncomeQuest", questGold},
                                   {"silver", hasSilverAward ? "lblIncomeSilverBesidesAward" : "lblIncomeSilver",
                                    (isVipFrame ? result.silverVIP : result.silverBase) - questSilver},
                                   {"silver", "lblIncomeQuest", questSilver},
                                   {"fuel", "lblIncomeFuel", result.fuel}};
    std::erase_if(incomes, [](const Income& income) { return income.amount < 1; });

    ui::ShowAll(incomes, *_incomeFrameRow, *_columnWrapper, FillRow);
    _vipBackground->SetActive(isVipFrame);
    _dimmerBackground->SetActive(result.isBattleAsVip != isVipFrame);
    Owner().SetActive(!incomes.empty());
}
