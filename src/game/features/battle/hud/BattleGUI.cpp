#include "game/features/battle/hud/BattleGUI.h"

#include "engine/interface/Ui.h"
#include "game/common/localization/Localizer.h"
#include "game/common/scene/MiscTools.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/loading/NovaruSplashScreen.h"

COMPONENT(BattleGUI, _lblStatusBar, _objectsToHideOnExitToHangar);

namespace {
void ShowOverlay(bool isShown) {
    NovaruSplashScreen::SetActive(isShown, isShown);
    NovaruSplashScreen::SetActiveWaitingIndicator(isShown);
}
}  // namespace

void BattleGUI::OnInjected() {
    Instance = this;
    IGameScene::Battle = this;
}

ui::Canvas* BattleGUI::GuiCamera() const { return Owner().Get<ui::Canvas>(); }

void BattleGUI::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&BattleGUI::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::OnExitToHangar, engine::On<&BattleGUI::OnExitToHangar>(this));
}

void BattleGUI::OnStart() {
    SetStatusText(Localizer::Instance->GetText("ConnectionTry"));
    MiscTools::SetObjectsActivity(_objectsToHideOnExitToHangar, false);
    ShowOverlay(false);
}

void BattleGUI::SetStatusText(const std::string& text) {
    if (!Instance) return;
    Instance->_lblStatusBar->SetText(text);
    Instance->_lblStatusBar->Owner().SetActive(!text.empty());
}

void BattleGUI::OnMainTankAppeared() {
    MiscTools::SetObjectsActivity(_objectsToHideOnExitToHangar, true);
    Dispatcher::Send(EventId::BattleGUIIntialized);
}

void BattleGUI::OnExitToHangar() {
    MiscTools::SetObjectsActivity(_objectsToHideOnExitToHangar, false);
    ShowOverlay(true);
}
