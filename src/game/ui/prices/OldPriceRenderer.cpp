/*
 * Writes a former price in its money colour and keeps a line across it as long as the text. Every
 * change of the amount goes through `SetOldPriceAmount`, which fits the line again, as does a
 * change of language.
 */
#include "game/ui/prices/OldPriceRenderer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(OldPriceRenderer, _extraTextLength, _oldPriceAmount, _sprRedLine, _oldCurrencyCoins, _wrapper,
          _colorizeCrossedLineAsMoneyLabel);

using Novaru::Global::Messages::OnLanguageChangeMessage;

void OldPriceRenderer::OnInjected() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(
        engine::On<&OldPriceRenderer::StretchLine>(this));
}

void OldPriceRenderer::SetOldPrice(const Price& price) {
    _oldPrice = price;
    SetOldPriceAmount(price.LocalizedValue());
    ProfileInfo::SetMoneySpecificColorIfCan(_oldPriceAmount.Get(), price);
    if (_sprRedLine && _colorizeCrossedLineAsMoneyLabel) {
        ui::Color color = ProfileInfo::GetMoneySpecificColor(price);
        // Keeps the line's own opacity; only its hue follows the money.
        color.a = _sprRedLine->Color().a;
        _sprRedLine->SetColor(color);
    }
    if (_oldCurrencyCoins) _oldCurrencyCoins->SetImage(price.SpriteName());
}

void OldPriceRenderer::SetOldPriceAmount(std::string text) {
    _oldPriceAmount->SetText(std::move(text));
    StretchLine();
}

void OldPriceRenderer::StretchLine() {
    if (!_sprRedLine) return;
    engine::SceneObject& line = _sprRedLine->Owner();
    // Only the length follows the text: an amount 80 wide with 15 extra gives a line of 95, and
    // the thickness stays.
    line.SetSize({_oldPriceAmount->Owner().Size().x + _extraTextLength, line.Size().y});
    line.SetPosition({0, 0, 0});
}
