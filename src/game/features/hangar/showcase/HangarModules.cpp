#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/shops/modules/HangarModuleWindow.h"
#include "game/features/soldier/Modules.h"
#include "game/state/catalogue/units/HangarVehicle.h"

using engine::On;
using namespace Novaru::Global::Messages;

/// The module pieces of a soldier on the stand: those that he owns, and in the armory the level in view.
class HangarModules : public Modules {
protected:
    void OnWake() override {
        auto& broker = *_messageBrokerGlobal;
        broker.Receive<HangarUnitGeometryLoadedMessage>().Subscribe(On<&HangarModules::Show>(this));
        broker.Receive<ShopInfoLoadedFromServerMessage>().Subscribe(On<&HangarModules::Show>(this));
        broker.Receive<ModuleReceivedMessage>().Subscribe(On<&HangarModules::Show>(this));
        broker.Receive<PageChangedMessage>().Subscribe(On<&HangarModules::OnPageChanged>(this));
        HangarModuleWindow::OnLevelChange->Add(On<&HangarModules::Select>(this));
    }

private:
    void OnPageChanged(const PageChangedMessage& message) {
        if (message.ActivePageName != "Armory") Select(ModuleType::None, 0);
    }

    void Select(ModuleType type, int level) {
        _typeInView = type;
        _levelInView = level;
        Show();
    }

    void Show() {
        if (Owner().IsActive())
            ShowModules(Owner().Get<HangarVehicle>()->IdFromObjectName(), _typeInView, _levelInView);
    }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    ModuleType _typeInView = ModuleType::None;
    int _levelInView = 0;
};

COMPONENT(HangarModules);
