/*
 * Connects a layout to the events that call for aligning again. Resizing is subscribed before the
 * broker is checked, so it works without one.
 */
#include "game/ui/alignment/Layout.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"

COMPONENT(Novaru::Core::UI::Toolkit::Layout, _alignOn);

using Novaru::Global::Messages::OnLanguageChangeMessage;

namespace Novaru::Core::UI::Toolkit {

void Layout::OnWake() {
    _interface->onResize.Add(engine::On<&Layout::Align>(this));
    if (!_messageBrokerGlobal) {
        Analysis::Log::Error("Layout: m_messageBrokerGlobal is null! " + Owner().FullPath(), true);
        return;
    }
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&Layout::OnLanguageChangeMessageHandler>(this));
}

void Layout::OnLanguageChangeMessageHandler() {
    // An inactive layout can skip this, since it aligns when it is enabled.
    if (Owner().IsActiveInScene()) Align();
}

engine::Routine Layout::AlignAtEndOfFrame() {
    // Waiting lets other changes of the same frame take effect before the objects are measured.
    co_await engine::EndOfFrame();
    Align();
}

}  // namespace Novaru::Core::UI::Toolkit
