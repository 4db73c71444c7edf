#include "game/state/project/screen/ResolutionDependentLayoutResizer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::ResolutionChangedMessage;

COMPONENT(ResolutionDependentLayoutResizer, _layoutsToResize);

void ResolutionDependentLayoutResizer::OnWake() {
    _messageBrokerGlobal->Receive<ResolutionChangedMessage>().Subscribe(
        engine::On<&ResolutionDependentLayoutResizer::OnResolutionChanged>(this));
}

void ResolutionDependentLayoutResizer::OnResolutionChanged() {
    int height = engine::RoundToInt(_interface->Size().y);
    int shift = std::exchange(_oldScreenHeight, height) - height;
    for (auto& layout : _layoutsToResize) {
        if (layout) layout->MoveCorners({0, shift}, {0, 0});
        else Log::Error(fmt::format("{0}, OnResolutionChanged, layout == null", Owner().FullPath()));
    }
}
