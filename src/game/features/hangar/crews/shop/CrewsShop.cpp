#include "game/features/hangar/crews/shop/CrewsShop.h"

#include "engine/interface/documents/Document.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/shop/DetailsPanels.h"
#include "game/features/hangar/crews/shop/HiringPanels.h"
#include "game/features/hangar/crews/shop/LevelsPanels.h"
#include "game/features/hangar/crews/shop/SelectorItemsContainer.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/ShopCounter.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/ui/documents/VisualElementEx.h"
#include "game/ui/indicators/DeltaProgressBar.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::SubCore::UI::Shops::Crews::CrewsShop, _panels);

namespace Novaru::SubCore::UI::Shops::Crews {

using namespace Core::Crews::CrewsExtensions;
using namespace Global::Messages;
using Core::Crews::CrewKey, Core::Crews::Views::CrewFlags;
using Core::UI::Elements::VisualElementEx::Query;
using engine::On;

namespace {

bool& IsBusy() { return HangarState::Current->isWaitingForSaving; }

/// Marks the hangar as busy if the player can pay. What has no price cannot be bought.
bool BeginPayment(const std::optional<Core::Prices::Common::Price>& price) {
    IsBusy() = price && ShopCounter::RequireMoney(*price);
    return IsBusy();
}

}  // namespace

engine::SceneObject& CrewsShop::Document() const { return Owner().Get<ui::Document>()->Root(); }

void CrewsShop::Play(Sound sound) { _messageBrokerGlobal->Publish(PlaySoundMessage{sound}); }

// ---- the page

void CrewsShop::OnWake() {
    if (!_crewsVM) return;
    if (_panels.empty()) AddDefaultPanels();
    for (const auto& panel : _panels) {
        panel->Attach(*this, *_crewsVM);
        if (!_container) _container = dynamic_cast<SelectorItemsContainer*>(panel.Get());
    }
}

void CrewsShop::AddDefaultPanels() {
    _panels = {&Owner().Add<SelectorItemsContainer>(), &Owner().Add<DetailsWithPortraitPanel>(),
               &Owner().Add<InstallationPanel>(), &Owner().Add<LevelsPanel>()};
}

void CrewsShop::OnEnabled() {
    _isOpen = GUIPager::HasInstance() && _crewsVM;
    if (!_isOpen) return;
    _crewsVM->SetIsSelectionMode(true);
    for (const auto& panel : _panels) panel->Enable();
    Query(Document(), "cs-selector").SetActive(false);
    _crewsVM->UpdateStateEvent.Add(On<&CrewsShop::UpdateBars>(this));
    ShowUnusedBars(false);
    UpdateBars();
    Open();
    _messageBrokerHangar->Publish(ChangeDisplayHangarUnitsMessage{false});
}

engine::Routine CrewsShop::Open() {
    co_await engine::NextFrame();
    for (const auto& panel : _panels) panel->Open();
    Query(Document(), "cs-selector").SetActive(true);
    if (_container) _container->FirstSelect();
    else _crewsVM->SendEvent();
}

void CrewsShop::OnDisabled() {
    StopAllRoutines();
    if (std::exchange(_isOpen, false) && _crewsVM) Close();
}

void CrewsShop::Close() {
    _crewsVM->UpdateStateEvent.Remove(On<&CrewsShop::UpdateBars>(this));
    for (const auto& panel : _panels)
        if (panel) panel->Disable();
    _crewsVM->SetIsSelectionMode(false);
    _messageBrokerHangar->Publish(ChangeDisplayHangarUnitsMessage{true});
    const bool isSceneEnding = Owner().IsActive();
    if (!isSceneEnding) ShowUnusedBars(true);
}

// ---- the bars

/// Crews leave the rockets and the countermeasures alone. The bars' plate shrinks with their list.
void CrewsShop::ShowUnusedBars(bool areShown) {
    const MenuController& menu = *MenuController::Instance;
    const engine::SceneObject& list = *menu.armorBar->Owner().Parent();
    engine::SceneObject& plate = *list.Parent();
    const glm::vec2 margins = plate.Size() - list.Size();
    menu.rocketAttackBar->Owner().SetActive(areShown);
    menu.ircmRofBar->Owner().SetActive(areShown);
    plate.SetSize(list.Size() + margins);
}

/// Compares the unit as the crew makes it now with the next step: hiring the crew, or its next level.
void CrewsShop::UpdateBars() {
    if (!Shop::CurrentVehicle) return;
    ParameterMaxima::Instance->RecalcMaxStats(Shop::ItemType::All, Shop::ItemType::None);
    const CrewItem* current = _crewsVM->CurrentItem();
    const Core::Crews::CrewInfo* info = current ? current->Info.get() : nullptr;
    const auto record = current ? current->Upgrades : std::nullopt;
    const bool isInService = record && !IsServiceTimeOver(*record);
    const int level = record ? GetActualLevel(*record) : 1;
    const int nextLevel = isInService && !IsCrewUpgradedMaximally(*record) ? GetNextActualLevel(*record) : level;

    _calculator->NewCalculationByCurrentUnit(_crewsVM.Find());
    const auto now = _calculator->FillCrewGains(isInService ? info : nullptr, level).Calculate();
    ShopCounter::CompareOnBars(now, _calculator->FillCrewGains(info, nextLevel).Calculate());
}

// ---- hiring and installing

void CrewsShop::InstallationPanelClicked() {
    const CrewItem* crew = _crewsVM->CurrentItem();
    if (IsBusy() || !crew || HasAny(crew->Flags, CrewFlags::Installed)) return;
    if (!HasAny(crew->Flags, CrewFlags::Purchased)) return BuyRequest(*crew);
    IsBusy() = true;
    InstallRequest(GetCrewKey(crew->Info.get()));
}

void CrewsShop::BuyRequest(const CrewItem& crew) {
    if (HasAny(crew.Flags, CrewFlags::ForVip) && !ShopCounter::RequireVip()) return;
    if (!BeginPayment(HasAny(crew.Flags, CrewFlags::WaitingDiscountEnd) ? crew.State.DiscountPrice : crew.State.Price))
        return;
    _crewsVM->SetIsIgnoreUpdate(true);
    const CrewKey key = GetCrewKey(crew.Info.get());
    const auto answered = [this, key](bool isSuccess) {
        if (!isSuccess) return CompleteRequest(false, Sound::Buying);
        Play(Sound::Buying);
        InstallRequest(key);
    };
    _crewsManager->Requests().Buy(key.UnitId, key.CrewId, On(this, answered), UntilDestroyed());
}

void CrewsShop::InstallRequest(CrewKey key) {
    const auto answered = [this](bool isSuccess) { CompleteRequest(isSuccess, Sound::SoldierInstall); };
    _crewsManager->Requests().Install(key.UnitId, key.CrewId, On(this, answered), UntilDestroyed());
}

void CrewsShop::CompleteRequest(bool isSuccess, Sound sound) {
    _crewsVM->SetIsIgnoreUpdate(false);
    IsBusy() = false;
    if (isSuccess) Play(sound);
}

// ---- training

void CrewsShop::LevelsPanelClicked() {
    const CrewItem* crew = _crewsVM->CurrentItem();
    if (IsBusy() || !crew || !HasAny(crew->Flags, CrewFlags::Purchased)) return;
    if (HasAny(crew->Flags, CrewFlags::UpgradedMaximally)) return;
    if (HasAny(crew->Flags, CrewFlags::WaitingNextLevel)) return DeliverLevelUpRequest(*crew);

    const std::optional<int> training = _container ? _container->TryGetHasWaitingNextLevel() : std::nullopt;
    if (!training) return LevelUpRequest(*crew);
    MessageBox::MessageBox::Show(MessageBox::MessageBoxType::Info, Localizer::Instance->GetText("WaitForLevelCrew"),
                                 On(this, [this, index = *training] { _container->Select(index); }));
}

void CrewsShop::LevelUpRequest(const CrewItem& crew) {
    if (!BeginPayment(crew.State.NextLevelPrice)) return;
    const CrewKey key = GetCrewKey(crew.Info.get());
    const auto answered = [this](const ::Http::Response*, bool isSuccess, int) {
        CompleteRequest(isSuccess, Sound::Buying);
    };
    _crewsManager->Requests().LevelUp(key.UnitId, key.CrewId, key.CrewId, On(this, answered), UntilDestroyed());
}

void CrewsShop::DeliverLevelUpRequest(const CrewItem& crew) {
    if (!BeginPayment(crew.State.DeliveryNextLevelPrice)) return;
    const CrewKey key = GetCrewKey(crew.Info.get());
    const auto answered = [this](bool isSuccess) { CompleteRequest(isSuccess, Sound::ModuleInstall); };
    _crewsManager->Requests().DeliverLevelUp(key.UnitId, key.CrewId, On(this, answered), UntilDestroyed());
}

}  // namespace Novaru::SubCore::UI::Shops::Crews
