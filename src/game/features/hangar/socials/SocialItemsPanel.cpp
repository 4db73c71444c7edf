/*
 * Builds, aligns and removes the items that the social pages share. A derived Initialize() is
 * expected to call DestroyOldItems(), then CreateLoginItems() or CreateUserItems(), then Align().
 * Login buttons go into one aligner, the user and the groups into the other. The login and logout
 * views call Initialize() again through their events, so a change of login rebuilds the whole
 * panel.
 */
#include "game/features/hangar/socials/SocialItemsPanel.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/socials/SettingsLoginItemView.h"
#include "game/features/hangar/socials/SettingsLogoutItemView.h"
#include "game/features/hangar/socials/SettingsSocialGroupItemView.h"
#include "game/ui/alignment/UniAlignerBase.h"

using engine::On;
using Novaru::Social::SocialPlatform;

COMPONENT(SocialItemsPanel, _loginItemViewPrefab, _logoutItemViewPrefab, _groupItemViewPrefab, _socialButtonsAligner,
          _groupsAligner, _btnOpenGameAccount, _spaceBetweenItems);

namespace {

/// VK and OK are offered only to those who play in Russian.
bool IsOffered(const ISocialService& service) {
    // A service without network info falls back to a default-constructed one, whose platform then
    // decides.
    const SocialPlatform platform = service.SocialNetworkInfo().value_or(SocialNetworkInfo()).Platform;
    if (platform != SocialPlatform::Vkontakte && platform != SocialPlatform::Odnoklassniki) return true;
    return Localizer::Instance->Language() == Localizer::LocalizationLanguage::Russian;
}

}  // namespace

bool SocialItemsPanel::OffersNetwork() {
    // The list may hold null entries, so each one is tested before use, here and in the loops
    // below.
    return std::ranges::any_of(SocialSettings::AvailableSocialServices(),
                               [](const auto& service) { return service && IsOffered(*service); });
}

ISocialService* SocialItemsPanel::FindLoggedInService() {
    for (const auto& service : SocialSettings::AvailableSocialServices())
        if (service && service->IsLoggedIn()) return service.Get();
    return nullptr;
}

void SocialItemsPanel::OnWake() {
    // The call is virtual and reaches the derived page's version, so that page must be ready to
    // build its items when it calls this OnWake().
    Initialize();
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        On<&SocialItemsPanel::Initialize>(this));
}

// The aligners are cleared first so that they don't hold on to items about to be destroyed. The
// game account button isn't in _items: it is hidden here and used again by CreateLoginItems().
void SocialItemsPanel::DestroyOldItems() {
    _socialButtonsAligner->Clear();
    _groupsAligner->Clear();
    _btnOpenGameAccount->SetActive(false);
    // exchange() empties the member before the loop starts, so the list holds no destroyed items
    // afterwards.
    for (const auto& item : std::exchange(_items, {})) {
        item->SetActive(false);
        item->Destroy();
    }
}

void SocialItemsPanel::CreateLoginItems(float space) {
    _btnOpenGameAccount->SetActive(true);
    // The account button comes first and takes the space on both sides. The login items add none
    // before them: with 200, the button gets 200 and 200, each later item 0 and 200, so gaps
    // aren't doubled.
    _socialButtonsAligner->AddItem(_btnOpenGameAccount.Get(), space, space, 0);
    for (const auto& service : SocialSettings::AvailableSocialServices())
        if (service && IsOffered(*service)) CreateLoginItemView(*service, space);
}

void SocialItemsPanel::CreateUserItems(ISocialService& service, float spaceAroundUser, float spaceAroundGroups) {
    CreateLogoutItemView(service, spaceAroundUser);
    // If the service has no group list, an empty one stands in and just the user is shown.
    for (const auto& group : service.AllSocialGroups().value_or(ISocialService::Groups()))
        CreateSocialGroupItemView(group, spaceAroundGroups);
}

void SocialItemsPanel::Align() {
    _socialButtonsAligner->Align();
    _groupsAligner->Align();
}

engine::SceneObject& SocialItemsPanel::CreateItem(const engine::Template& model, Aligner& aligner, float before,
                                                  float after) {
    engine::SceneObject& item = model.CopyTo(aligner.Owner());
    // Recording the copy here is what lets DestroyOldItems() remove it at the next rebuild.
    _items.emplace_back(&item);
    aligner.AddItem(&item, before, after);
    return item;
}

void SocialItemsPanel::CreateLoginItemView(ISocialService& service, float space) {
    auto* view = CreateItem(_loginItemViewPrefab, *_socialButtonsAligner, 0, space).Get<SettingsLoginItemView>();
    view->Initialize(service);
    // The subscription sits on the view, which is made anew in each rebuild, so handlers don't
    // pile up.
    view->LoginSucceed.Add(On<&SocialItemsPanel::Initialize>(this));
}

void SocialItemsPanel::CreateLogoutItemView(ISocialService& service, float space) {
    // The user goes into the groups' aligner, ahead of the group items that CreateUserItems() adds
    // next.
    auto* view = CreateItem(_logoutItemViewPrefab, *_groupsAligner, space, space).Get<SettingsLogoutItemView>();
    view->Initialize(service);
    view->LogoutSucceed.Add(On<&SocialItemsPanel::Initialize>(this));
}

void SocialItemsPanel::CreateSocialGroupItemView(const std::shared_ptr<SocialNetworkGroup>& group, float space) {
    CreateItem(_groupItemViewPrefab, *_groupsAligner, space, space)
        .Get<SettingsSocialGroupItemView>()
        ->Initialize(group);
}
