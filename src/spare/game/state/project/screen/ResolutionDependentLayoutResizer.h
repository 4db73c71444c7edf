#pragma once
#include "engine/interface/Ui.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Lets the lower edge of some rectangles follow the height of the screen.
class ResolutionDependentLayoutResizer : public engine::Component {
public:
    void OnResolutionChanged();

protected:
    void OnWake() override;
    void OnStart() override { OnResolutionChanged(); }

private:
    engine::Inject<ui::Interface> _interface;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::Ref<engine::SceneObject>> _layoutsToResize;
    int _oldScreenHeight = engine::RoundToInt(ui::Interface::NATIVE_SIZE.y);
};
