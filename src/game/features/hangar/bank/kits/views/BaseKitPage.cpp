/*
 * Shows a base kit and keeps it current. UpdateElements is the full refresh that follows a change
 * of the data model, and derived pages extend it or replace its awards part. CountDown watches the
 * time left and calls the virtual TimeIsUp, which removes the kit from the manager. A change of
 * language renews the title alone.
 */
#include "game/features/hangar/bank/kits/views/BaseKitPage.h"

#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/kits/views/KitsDetails.h"
#include "game/state/config/GameData.h"
#include "game/ui/pictures/SpriteFromUrl.h"

using BankKits::BaseKit::BaseKitPage;

COMPONENT(BaseKitPage, _lblHeader, _lblGoldAward, _lblSilverAward, _lblVipAward, _spriteFromUrl, ShowDetails);

void BaseKitPage::OnInjected() {
    KitLot::OnInjected();
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        engine::On<&BaseKitPage::UpdateHeader>(this));
}

void BaseKitPage::UpdateElements() {
    _btn->Owner().SetName(Model().PrefabName());
    _lblTimeRemains->Owner().SetActive(!Model().Infinite);
    UpdateHeader();
    if (!Model().Infinite) ShowTimeRemains();
    UpdateAwards();
    if (_spriteFromUrl) _spriteFromUrl->Show(Model().GetCurrentUrlForBackgroundSprite());
}

void BaseKitPage::UpdateHeader() {
    // The language message can arrive while no kit is set, and Model() dereferences the kit, so
    // Kit() is tested first.
    if (_lblHeader && Kit()) _lblHeader->SetText(Model().GetCurrentLocalizedTitle());
}

/// A label's parent is its row, with the icon.
void BaseKitPage::UpdateAwards() {
    for (const auto& [label, amount] : {std::pair(_lblGoldAward.Get(), Model().Gold),
                                        {_lblSilverAward.Get(), Model().Silver},
                                        {_lblVipAward.Get(), Model().Vip}}) {
        // A page may lack some of these labels, and the others are still filled.
        if (!label) continue;
        // An amount of 0 hides the whole row, icon included.
        label->Owner().Parent()->SetActive(amount != 0);
        label->SetText(MiscTools::GetCultureSpecificFormatOfNumber(amount, _gameData->cultureInfo));
    }
}

void BaseKitPage::CountDown() {
    // A kit without an end is never counted down, so it cannot expire here.
    if (Model().Infinite) return;
    // Less than one full second left already counts as the end. The call is virtual, so a derived
    // page can add its own step.
    if (Model().SecondsLeft() < 1) TimeIsUp();
    ShowTimeRemains();
}

void BaseKitPage::TimeIsUp() { KitsManager::Instance->DeleteModel(Model().ItemId()); }

void BaseKitPage::ShowDetails() {
    PlayClickSound();
    KitsDetails::Show(KitAs<BaseKitModel>());
}
