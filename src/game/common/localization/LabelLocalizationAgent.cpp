/*
 * Keeps the text of a label, or the hint of a text input, in the current language. On waking, the
 * agent finds its label, waits for the texts and registers with the `Localizer`; it leaves the
 * list when destroyed. `LocalizeLabel` does the work: it looks up the key, fills in or removes
 * parameters, changes the case and writes the result. `SetKey` and `SetParameter` store their
 * value first and then call it.
 */
#include "game/common/localization/LabelLocalizationAgent.h"

#include "engine/interface/controls/TextInput.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/math/HelpTools.h"

COMPONENT(LabelLocalizationAgent, _key, _ignoreParameters, _formating, _isUpperCase);

namespace {

using Formatting = LabelLocalizationAgent::Formatting;

bool AreTextsLoaded() { return Localizer::Instance && Localizer::Instance->Loaded(); }

std::string ChangeCase(std::string text, Formatting formatting) {
    switch (formatting) {
        case Formatting::FirstUppercase: return HelpTools::MakeFirstLetterBigAndSmallAnother(text);
        case Formatting::AllUppercase: return engine::Culture().ToUpper(text);
        case Formatting::AllLowercase: return engine::Culture().ToLower(text);
        case Formatting::None: break;
    }
    return text;
}

}  // namespace

void LabelLocalizationAgent::LocalizeTranformChild(engine::SceneObject* parent, std::string_view path,
                                                   std::string key) {
    engine::SceneObject* child = parent ? parent->Child(path) : nullptr;
    // An agent that is already there keeps its own key, and a missing child is passed over.
    if (!child || child->Get<LabelLocalizationAgent>()) return;
    const auto giveKey = [&](LabelLocalizationAgent& agent) { agent._key = std::move(key); };
    child->Add<LabelLocalizationAgent>(giveKey).LocalizeLabel();
}

void LabelLocalizationAgent::OnWake() {
    FindLabel();
    if (_textMesh || _textInput) RegisterWhenLoaded();
    else Destroy();
}

void LabelLocalizationAgent::OnDestroyed() {
    if (Localizer::Instance) Localizer::Instance->RemoveLabelAgent(*this);
}

void LabelLocalizationAgent::FindLabel() {
    // The flag is set before the search, so the search runs once, even if it finds nothing.
    // `LocalizeLabel` may get here before `OnWake`.
    if (std::exchange(_isInited, true)) return;
    _textMesh = Owner().Get<ui::TextMesh>();
    _textInput = Owner().Get<ui::TextInput>();
    // Looks below only if the object itself has neither control. An input's inner text mesh is
    // therefore not taken for the label, and the text goes into the hint.
    if (!_textMesh && !_textInput) _textMesh = Owner().GetBelow<ui::TextMesh>(engine::Inactive::Too);
}

engine::Flow LabelLocalizationAgent::RegisterWhenLoaded() {
    co_await engine::Until(AreTextsLoaded);
    // The agent may be on its way out when the wait ends, and must not enter the list after
    // `OnDestroyed` has taken it off.
    if (!IsBeingDestroyed()) Localizer::Instance->AddLabelAgent(*this);
}

void LabelLocalizationAgent::SetKey(std::string key) {
    _key = std::move(key);
    LocalizeLabel();
}

void LabelLocalizationAgent::SetParameter(std::string parameter) {
    // An unchanged parameter ends here, which spares the lookup and the writing of the text.
    if (!_cachedParameter.SetAndCheckValueUpdated(parameter)) return;
    _parameter = std::move(parameter);
    LocalizeLabel();
}

void LabelLocalizationAgent::LocalizeLabel() {
    FindLabel();
    // With `_enabledAutoLoc` off the label keeps its text, though new keys and parameters are
    // still stored.
    if (!_enabledAutoLoc || !AreTextsLoaded()) return;  // called again when the texts are loaded
    const std::string text = GetLocalizedString();
    if (_textMesh) _textMesh->SetText(text);
    if (_textInput) _textInput->SetHint(text);
}

std::string LabelLocalizationAgent::GetLocalizedString() const {
    std::string text = ChangeCase(LookUp(), _formating);
    // Applied last, so `_isUpperCase` wins over `_formating`, even over `AllLowercase`.
    return _isUpperCase ? ChangeCase(std::move(text), Formatting::AllUppercase) : text;
}

std::string LabelLocalizationAgent::LookUp() const {
    const Localizer& localizer = *Localizer::Instance;
    return _ignoreParameters ? DeleteParameters(localizer.GetText(Key())) : localizer.GetText(Key(), _parameter);
}

std::string LabelLocalizationAgent::DeleteParameters(std::string_view text) {
    std::string kept;
    while (!text.empty()) {
        // A placeholder is "%%" with at least one digit, and all its digits go with it: "%%12
        // coins" becomes "coins" after the trim. "%%" without a digit gives an `end` of 2 and is
        // kept. The `min` covers text that ends in digits or is shorter than the start of the
        // search.
        const std::size_t end = std::min(text.find_first_not_of("0123456789", 2), text.size());
        const bool isPlaceholder = text.starts_with("%%") && end > 2;
        if (!isPlaceholder) kept += text.front();
        text.remove_prefix(isPlaceholder ? end : 1);
    }
    return std::string(engine::Trim(kept));
}

const ui::Font* LabelLocalizationAgent::GetFont() const {
    // Does not search for the label itself, so the result is null until `FindLabel` has found one.
    if (_textMesh) return &_textMesh->Font();
    return _textInput ? &Owner().Below<ui::TextMesh>("label").Font() : nullptr;
}
