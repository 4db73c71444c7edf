#pragma once
#include "engine/interface/Element.h"
#include "game/features/hangar/lobby/HangarPage.h"
#include "game/features/hangar/rewards/calendar/DailyBattleBonusModel.h"

class ActivatedUpDownButton;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::Core::Engine {
class GameDataContainer;
}
namespace Novaru::SubCore {
class SpriteCollectionsContainer;
}

namespace Novaru::SubCore::DailyBattleBonus {

class DailyBattleBonusAligner;
class DailyBonusPresenter;

/// The page "DailyBonus": the calendar of daily rewards. The player cannot leave it before collecting today's reward.
class DailyBattleBonusPage : public HangarPage {
public:
    static constexpr std::string_view DAILY_BATTLE_BONUS_PAGENAME = "DailyBonus";

    static bool IsActivePage();
    /// Rebuilds the page if it is shown, and otherwise queues it once.
    void OpenOrUpdatePage();
    void GoToMainMenu();

    void UpdateBonusItems();
    void UpdateAdsDailyBonusButton(bool isShown);
    /// Shows the menu's button unless the player has no calendar yet.
    void UpdateMenuButton();
    void SetPushedButtonState(bool isAdsButton, bool isActive);
    void SetButtonsAvailability(bool isAvailable);

protected:
    void Init() override;
    void Show() override;
    void Hide() override;
    void OnFrame() override;

private:
    void TakeRegularBonus();
    void TakeAdsBonus();
    void OnOkClick();

    engine::Inject<Core::Engine::GameDataContainer> _gameDataContainer;
    engine::Template _bonusItemPrefab;
    engine::Ref<DailyBattleBonusAligner> _bonusAligner;
    engine::Ref<SpriteCollectionsContainer> _spriteContainer;
    engine::Ref<ui::TextMesh> _header, _lblCurrentDay, _lblBonusAmount;
    ui::Color _headerColor{1, 1, 1, 1}, _playEverydayColor{1, 1, 1, 1}, _gameNameColor{1, 1, 1, 1},
        _getBonusColor{1, 1, 1, 1};
    engine::Ref<engine::SceneObject> _btnReceiveRegularBonus, _btnOk, _btnAdsBonusWrapper, _menuButton;
    engine::Ref<ActivatedUpDownButton> _btnReceiveBonusUpDown, _btnAdsBonusUpDown;
    engine::Ref<ui::Sprite> _sprAdsBonus;

    std::optional<DailyBattleBonusModel> _model;
    engine::Ref<DailyBonusPresenter> _bonusPresenter;
};

}  // namespace Novaru::SubCore::DailyBattleBonus
