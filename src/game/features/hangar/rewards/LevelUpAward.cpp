#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/rewards/RewardFailure.h"
#include "game/features/loading/Waiting.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using engine::On;
using Sound = PlaySoundMessage::ButtonSounds;

/// The page that presents the gold kit's daily share, and each new level's gold, silver and full tank in turn.
class LevelUpAward : public engine::Component, public IQueueablePage {
public:
    enum class Award { GoldKit, Gold, Silver, Fuel };

    /// Shows the first screen of the next award.
    void BeforeActivation() override;
    /// Leaves the page at once if its award was received while it was queued.
    void Activated() override {
        if (!IsAwardDue()) GUIPager::ToMainMenu();
    }

protected:
    void OnWake() override;

private:
    static constexpr std::string_view PAGE = "LevelUpAward";
    static constexpr glm::vec3 HEAP_SCALE{1.1f, 1.1f, 1};

    bool IsLevelDue() const { return _profileInfo->lastLevelUpAward < _profileInfo->Level(); }
    bool IsAwardDue() const { return IsLevelDue() || !_profileInfo->goldKitAwardIsObtained; }
    void CheckForLevelUpPopup();
    engine::Flow OnLevelChanged();
    void OnPageChanged(const PageChangedMessage& message);
    void Setup(Award award);
    void ShowMoney(int amount, std::string_view heap, std::string_view color);
    void OnButtonClick();
    void RequestAwardFromServer() { Request("/player/getLevelUpAward"); }
    void RequestAwardForGoldKitFromServer() { Request("/player/getNewbieGoldKitReward"); }
    engine::Flow Request(std::string path);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<INetworkProcessor> _networkProcessor;
    engine::Ref<ui::Sprite> _sprCurrency;
    engine::Ref<engine::SceneObject> _sprFuel;
    engine::Ref<ui::TextMesh> _levelUpAwardValue, _lblLevel, _lblStep;
    engine::Ref<engine::SceneObject> _levelBadge;
    engine::Ref<LabelLocalizationAgent> _lblHeader;

    Award _currentAward = Award::Gold;
    int _silverAward = 0, _goldAward = 0;
    bool _isSaving = false;
};

COMPONENT(LevelUpAward, _sprCurrency, _sprFuel, _levelUpAwardValue, _lblHeader, _lblLevel, _lblStep, _levelBadge,
          OnButtonClick);

void LevelUpAward::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&LevelUpAward::CheckForLevelUpPopup>(this));
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&LevelUpAward::OnPageChanged>(this));
    _messageBrokerGlobal->Receive<PlayerLevelChangedMessage>().Subscribe(On<&LevelUpAward::OnLevelChanged>(this));
}

/// A battle's result that comes late, or that a video pays again, can raise the level while the hangar is open.
engine::Flow LevelUpAward::OnLevelChanged() {
    co_await engine::NextFrame();  // by then the profile also knows whether the award was paid with it
    if (GUIPager::HasInstance()) CheckForLevelUpPopup();
}

/// An award that was left comes back with the main menu.
void LevelUpAward::OnPageChanged(const PageChangedMessage& message) {
    if (message.PreviousPageName == PAGE) CheckForLevelUpPopup();
}

void LevelUpAward::CheckForLevelUpPopup() {
    const bool isShown = GUIPager::ActivePageName() == PAGE;
    if (!IsAwardDue()) {
        if (isShown) GUIPager::ToMainMenu();
    } else if (isShown) {
        BeforeActivation();
    } else if (!GUIPager::QueueContainsPage(PAGE)) {
        GUIPager::EnqueuePage(PAGE, {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    }
}

void LevelUpAward::BeforeActivation() {
    if (!_profileInfo->goldKitAwardIsObtained) return Setup(Award::GoldKit);
    if (!IsLevelDue()) return;

    const int level = _profileInfo->lastLevelUpAward + 1;
    _silverAward = engine::ToInt(double(level) * _gameData->rules.levelUpAwardCoefficientSilver);
    _goldAward = engine::ToInt(std::ceil(_gameData->rules.levelUpAwardCoefficientGold * float(level)));
    _lblLevel->SetText(std::to_string(level));
    Setup(Award::Gold);
    if (SocialSettings::IsWebPlatform()) SocialSettings::GetSocialService().PostNewLevelToWall();
}

void LevelUpAward::Setup(Award award) {
    _currentAward = award;
    Owner().GetBelow<ui::Button>(engine::Inactive::Too)->Guard();
    _levelBadge->SetActive(award != Award::GoldKit);
    _lblStep->SetText(award == Award::GoldKit ? "" : fmt::format("{} / {}", int(award), int(Award::Fuel)));
    _sprFuel->SetActive(award == Award::Fuel);
    _sprCurrency->Owner().SetActive(award != Award::Fuel);
    switch (award) {
        case Award::GoldKit: ShowMoney(_profileInfo->goldKitAwardVal, "gold_2", "gold"); break;
        case Award::Gold: ShowMoney(_goldAward, "gold_2", "gold"); break;
        case Award::Silver: ShowMoney(_silverAward, "silver_2", "silver"); break;
        case Award::Fuel: _levelUpAwardValue->SetText(Localizer::Instance->GetText("lblFullTank")); break;
    }
    _lblHeader->SetKey(award == Award::GoldKit ? "lblGoldKitAwardHeader" : "lblLevelUp");
    _lblHeader->LocalizeLabel();
}

void LevelUpAward::ShowMoney(int amount, std::string_view heap, std::string_view color) {
    _levelUpAwardValue->SetText(MiscTools::GetCultureSpecificFormatOfNumber(amount, _gameData->cultureInfo));
    _sprCurrency->SetImage(heap);
    _sprCurrency->SetColor(ui::Color(color));
    _sprCurrency->Owner().SetScale(HEAP_SCALE);
}

void LevelUpAward::OnButtonClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Common});
    switch (_currentAward) {
        case Award::GoldKit: return RequestAwardForGoldKitFromServer();
        case Award::Gold: return Setup(Award::Silver);
        case Award::Silver: return Setup(Award::Fuel);
        case Award::Fuel: return RequestAwardFromServer();
    }
}

engine::Flow LevelUpAward::Request(std::string path) {
    if (std::exchange(_isSaving, true)) co_return;
    const Waiting waiting;
    const auto answer =
        co_await _networkProcessor->Ask(NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, path));
    _isSaving = false;
    if (!answer) co_return ShowRewardFailure();
    _messageBrokerGlobal->Publish(PlaySoundMessage{Sound::Buying});
    if (_currentAward == Award::GoldKit) _profileInfo->goldKitAwardIsObtained = true;
    CheckForLevelUpPopup();
}
