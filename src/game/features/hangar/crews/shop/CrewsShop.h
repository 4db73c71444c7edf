#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/ui/pages/PageContent.h"

class Checkout;
namespace Novaru::Core::UPC {
class UnitParameterCalculator;
}

namespace Novaru::SubCore::UI::Shops::Crews {

class CrewsPanel;
class SelectorItemsContainer;

/// The page "CrewsShopWindow": it hires, installs and trains the crew that the player is looking at, and shows on the
/// bars what that gives. Its object has a `ui::Document`, into which its panels build themselves.
class CrewsShop : public PageContent {
public:
    using Sound = Global::Messages::PlaySoundMessage::ButtonSounds;

    /// Hires and installs the current crew, or only installs it if it is owned.
    engine::Flow InstallationPanelClicked();
    /// Starts the current crew's next level, or finishes the running training for gold.
    engine::Flow LevelsPanelClicked();

    /// The root of the page's document.
    engine::SceneObject& Document() const;
    void Play(Sound sound);

protected:
    void OnWake() override;
    void OnOpened() override;
    void OnClosed() override;

private:
    using CrewItem = Core::Crews::Views::CrewsVM::Item;

    void AddDefaultPanels();
    engine::Routine Open();
    void UpdateBars();

    engine::Task<bool> HireAndInstall(Core::Crews::CrewKey key, bool isOwned);
    engine::Task<bool> BuyRequest();
    engine::Task<bool> InstallRequest(Core::Crews::CrewKey key);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<Checkout> _checkout;
    engine::Inject<Core::Crews::CrewsManager> _crewsManager;
    engine::InjectIfBound<Core::Crews::Views::CrewsVM> _crewsVM;
    engine::Inject<Core::UPC::UnitParameterCalculator> _calculator;
    std::vector<engine::Ref<CrewsPanel>> _panels;  // if the scene lists none, the default ones
    engine::Ref<SelectorItemsContainer> _container;
};

}  // namespace Novaru::SubCore::UI::Shops::Crews
