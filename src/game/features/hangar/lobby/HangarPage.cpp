#include "game/features/hangar/lobby/HangarPage.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/common/presentation/StateActiveChangeNotifier.h"
#include "game/features/hangar/lobby/HangarState.h"

using Novaru::Core::Analysis::Log;
using namespace Novaru::Global::Messages;

COMPONENT(HangarPage, _content);

bool HangarPage::IsVisible() const { return _wrapper && _wrapper->Owner().IsActive(); }

void HangarPage::OnWake() {
    FindWrapper();
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        engine::On<&HangarPage::AfterHangarInitMessageHandler>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(
        engine::On<&HangarPage::ProfileInfoLoadedFromServerMessageHandler>(this));
    if (_wrapper) _wrapper->OnActiveStateChanged.Add(engine::On<&HangarPage::WrapperActiveStateChanged>(this));
    Create();
}

void HangarPage::FindWrapper() {
    engine::SceneObject* object = Owner().Child("Wrapper");
    if (!object) object = Owner().Child("wrapper");
    // If the scene does not set `_content`, it is filled with the "content" of the first button or list in the wrapper.
    if (_content && !(object && object->Below("content") == _content.Get())) object = _content.Get();
    if (!object) return Log::Error(fmt::format("Wrapper must be set for proper work! {0}", Name()), Owner());

    _wrapper = object->Get<StateActiveChangeNotifier>();
    if (!_wrapper) _wrapper = &object->Add<StateActiveChangeNotifier>();
}

void HangarPage::OnStart() {
    if (HangarState::Current && HangarState::Current->IsInitialized()) InitOnce();
}

void HangarPage::InitOnce() {
    if (std::exchange(_isHangarInitiated, true)) return;
    AddButtonsOnce();  // for a page that was loaded after the hangar had started
    Init();
    _isInitiated = true;
    ProfileChanged();
    if (IsVisible()) Show();
}

void HangarPage::ProfileInfoLoadedFromServerMessageHandler() {
    if (_isInitiated && !IsVisible()) _callProfileChanged = true;
}

void HangarPage::WrapperActiveStateChanged(bool isActive) {
    if (!_isInitiated) return;  // also while Init itself switches the wrapper
    if (!isActive) return Hide();
    if (std::exchange(_callProfileChanged, false)) ProfileChanged();
    Show();
}
