/*
 * Controls a button that leads to the social settings page and advertises the reward for linking a
 * network. OnStart() picks the look from the profile and then ties the button's visibility to the
 * login and logout events of SocialSettings. A click goes through OpenSettingsSocialTab(), which
 * respects a swipe in progress on the right panel.
 */
#include "engine/Engine.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/socials/SocialItemsPanel.h"
#include "game/features/social/session/SocialService.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Global::Messages::PlaySoundMessage;

/// The drawer's button to the page "Socials". It promises the reward for a first link where there is a network to link,
/// and hides after a login.
class SocialLoginButton : public engine::Component {
protected:
    void OnStart() override;

private:
    void ApplyMode();
    void Hide() { Owner().SetActive(false); }
    void Show() { Owner().SetActive(true); }
    void OpenSettingsSocialTab();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::OptionalRef<engine::SceneObject> _loginGO, _activateGO;
    engine::OptionalRef<ui::TextMesh> _lActivationRewardMoney;
    engine::OptionalRef<ui::Sprite> _moneyIcon;
};

COMPONENT(SocialLoginButton, _loginGO, _activateGO, _lActivationRewardMoney, _moneyIcon, OpenSettingsSocialTab);

void SocialLoginButton::OnStart() {
    ApplyMode();
    SocialSettings::LoginSucceed->Add(engine::On<&SocialLoginButton::Hide>(this));
    SocialSettings::LogoutSucceed->Add(engine::On<&SocialLoginButton::Show>(this));
    // The events report changes only, so a login that already exists has to be checked for here.
    if (SocialSettings::IsLoggedIn()) Hide();
}

void SocialLoginButton::ApplyMode() {
    if (_loginGO) _loginGO->SetActive(_profileInfo->isSocialActivated);
    // If the reward is still open but no network is on offer, both objects stay hidden: the first
    // needs an activated profile, the second an offer.
    if (_activateGO) _activateGO->SetActive(!_profileInfo->isSocialActivated && SocialItemsPanel::OffersNetwork());
    // The icon belongs to the amount, so without the label it is left alone too.
    if (!_lActivationRewardMoney) return;
    const auto reward = _profileInfo->SocialActivationReward();
    _lActivationRewardMoney->SetText(reward.ValueFormat_N0());
    if (_moneyIcon) _moneyIcon->SetImage(engine::ToLowerAscii(engine::NameOf(reward.currency)));
}

void SocialLoginButton::OpenSettingsSocialTab() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    // The sound has already been played, but a click that comes while the panel is being swiped
    // doesn't open the page. Without a panel there is no swipe to wait for, and the page opens.
    if (!RightPanel::Instance || !RightPanel::Instance->IsSwiping()) SocialService::OpenSettingsSocialTab();
}
