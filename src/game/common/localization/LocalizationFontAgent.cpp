/*
 * Registers the label with the Localizer, which calls SetFontData with the script to use.
 */
#include "game/common/localization/LocalizationFontAgent.h"

#include "game/common/localization/Localizer.h"

COMPONENT(LocalizationFontAgent);

void LocalizationFontAgent::OnWake() {
    _textMesh = Owner().Get<ui::TextMesh>();
    RegisterWhenThere();
}

void LocalizationFontAgent::OnDestroyed() {
    if (Localizer::Instance) Localizer::Instance->RemoveFontAgent(*this);
}

engine::Flow LocalizationFontAgent::RegisterWhenThere() {
    // This object may wake before the Localizer exists, so registration waits for it.
    co_await engine::Until([] { return bool(Localizer::Instance); });
    Localizer::Instance->AddFontAgent(*this);
}

void LocalizationFontAgent::SetFontData(std::optional<ui::Script> font) {
    // Derives the new font from the label's present one, which keeps the style.
    if (font && _textMesh) _textMesh->SetFont(_textMesh->Font().In(*font));
}
