#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"

class ScreenshotSharing;
class AfterBattleIncomeFrame;
class AfterBattleStatisticFrame;
class GameData;
class ProfileInfo;
class ThirdPartyAdsManager;
namespace Http {
class BattleServer;
struct BattleResult;
}  // namespace Http

/// The window with the results of the last battle.
class AfterBattleStatistic : public engine::Component {
public:
    static constexpr std::string_view PAGE = "AfterBattleScreen";
    /// The current instance; null outside the hangar.
    static inline engine::Ref<AfterBattleStatistic> Instance;

    /// Fills the window from the last battle's result, and opens its page.
    void Show();
    /// Shows the income that a watched video has doubled.
    void ShowDoubledIncome();
    /// Shows or hides the button that doubles the reward. It appears only if there is a reward, and its
    /// video is ready.
    void ShowHideRewardButton(bool isShown);

protected:
    void OnWake() override;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using ButtonType = Novaru::Hangar::Messages::AfterBattleStatisticPageMessage::ButtonType;

    void ShowVipState();
    void ShowFigures(const Http::BattleResult& result);
    engine::Flow ShowOnceFetched();
    void ShowIncome(const Http::BattleResult& result);
    void ShowOutcome(const Http::BattleResult& result);
    void ShowTeamOutcome(const Http::BattleResult& result);
    void ShowWinnerReward(const Http::BattleResult& result);

    void Announce(ButtonType button, bool playMoneySound = false);
    void OnBtnOkMainClick() { Announce(ButtonType::btnOkMain, _playMoneySound); }
    void OnBtnBuyVipClick() { Announce(ButtonType::btnBuyVip); }
    void OnBtnGetDoubleReward();
    bool IsVideoReady() const;
    void OnShareButtonPress();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Http::BattleServer> _battleServer;
    engine::Inject<ThirdPartyAdsManager> _adsManager;

    engine::Ref<AfterBattleStatisticFrame> _statisticFrame;
    engine::Ref<AfterBattleIncomeFrame> _commonIncomeFrame, _vipIncomeFrame;
    engine::Ref<ui::TextMesh> _lblBattleResult, _lblWinnerReward;
    engine::Ref<ui::Sprite> _lblWinnerRewardCurrency;
    engine::Ref<engine::SceneObject> _winnerReward, _lblNoIncome, _btnGetDoubleReward;
    engine::Ref<ScreenshotSharing> _btnShare;
    Objects _objectsActivatedIfVip, _objectsDisactivatedIfVip, _winObjects, _defeatObjects;
    ui::Color _deathmatchColor, _winColor, _defeatColor;
    bool _playMoneySound = false, _isVideoOffered = false;
};
