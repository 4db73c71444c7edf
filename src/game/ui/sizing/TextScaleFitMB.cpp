#include "game/ui/sizing/TextScaleFitMB.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"

COMPONENT(TextScaleFitMB, _idealSize);

using Novaru::Global::Messages::OnLanguageChangeMessage;

/// In a copy of a fitted object the label's limit is already removed; `_idealSize` is copied instead.
void TextScaleFitMB::OnInjected() {
    _textMesh = Owner().Get<ui::TextMesh>();
    _idealSize = std::min(_idealSize, _textMesh->Limit());
    _textMesh->SetWidest(0);
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&TextScaleFitMB::OnLanguageChange>(this));
}

void TextScaleFitMB::OnLanguageChange() {
    if (Owner().IsActiveInScene()) FitText();
}

void TextScaleFitMB::FitText() {
    float width = Owner().Size().x;
    float scale = width > _idealSize ? _idealSize / width : 1;
    _textMesh->SetScale({scale, scale, 0});
}
