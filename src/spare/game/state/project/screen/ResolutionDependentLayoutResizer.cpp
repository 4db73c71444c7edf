/*
 * Moves the lower corner of each listed rectangle by the change in interface height, at the start
 * and whenever the resolution changes.
 */
#include "engine/interface/Ui.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::ResolutionChangedMessage;

/// Lets the lower edge of some rectangles follow the height of the screen.
class ResolutionDependentLayoutResizer : public engine::Component {
public:
    void OnResolutionChanged() {
        int height = engine::RoundToInt(_interface->Size().y);
        // Only the difference since the last call is applied, so a repeat at the same height moves
        // nothing. Growing from 1000 to 1200 gives a shift of -200, which takes the lower edge
        // down by 200.
        int shift = std::exchange(_oldScreenHeight, height) - height;
        for (auto& layout : _layoutsToResize) {
            if (layout) layout->MoveCorners({0, shift}, {0, 0});
            else Log::Error(fmt::format("{0}, OnResolutionChanged, layout == null", Owner().FullPath()));
        }
    }

protected:
    void OnWake() override {
        _messageBrokerGlobal->Receive<ResolutionChangedMessage>().Subscribe(
            engine::On<&ResolutionDependentLayoutResizer::OnResolutionChanged>(this));
    }
    void OnStart() override { OnResolutionChanged(); }

private:
    engine::Inject<ui::Interface> _interface;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::Ref<engine::SceneObject>> _layoutsToResize;
    // Starts at the native height, so the first call makes up for the gap between that and the
    // real one.
    int _oldScreenHeight = engine::RoundToInt(ui::Interface::NATIVE_SIZE.y);
};

COMPONENT(ResolutionDependentLayoutResizer, _layoutsToResize);
