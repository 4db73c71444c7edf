/*
 * Lets the player choose keys: a click marks one button as waiting, and OnLateFrame then looks for
 * a pressed key until one is accepted or the time is up. `_itemOnRemapKey` is null unless a key is
 * awaited. An accepted key passes IsReserved, then Remap changes the selected map, and
 * AfterRemapOrTimeout ends the wait and redraws the buttons. SaveAllMaps is called only from the
 * save button.
 */
#include "game/features/settings/controls/UserRemapKeyboard.h"

#include "engine/input/Input.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/localization/Localizer.h"
#include "game/features/settings/controls/KeyButton.h"
#include "game/state/project/input/LoadInputMaps.h"
#include "game/ui/pages/GUIPager.h"

using namespace engine;

COMPONENT(UserRemapKeyboard, _hint, ResetOnDefault, SaveAllMaps, ClickButton);

namespace {
constexpr double ASSIGMENT_TIMEOUT = 5;  // seconds

/// Escape is left to the hangar, which closes the page.
std::optional<Key> PressedKey() {
    for (Key key : ValuesOf<Key>())
        if (ControllerOf(key) == ControllerType::Keyboard && key != Key::Escape && Input::Current().WentDown(key))
            return key;
    return std::nullopt;
}
}  // namespace

void UserRemapKeyboard::Show() {
    LoadInputMaps::Restore();
    // Hidden buttons must be in the list too, since IsReserved takes a key that no listed button
    // stands for as needed elsewhere.
    _items = Owner().GetAllBelow<KeyButton>(Inactive::Too);
    _selectedMap = LoadInputMaps::UserAssignableMaps().at(0);
    ShowKeys();
}

void UserRemapKeyboard::Hide() {
    // Otherwise the button would still be waiting, and blinking, when the page is shown again.
    if (_itemOnRemapKey) AfterRemapOrTimeout();
}

void UserRemapKeyboard::ShowKeys() {
    const std::string noneKey = Localizer::Instance->GetText("NoneKey");
    for (KeyButton* item : _items) item->Show(*_selectedMap, noneKey);
    // The hint has room for one action, so it names the first that lacks a key.
    const auto lacking = std::ranges::find_if(_items, [&](auto* item) { return item->LacksKeyIn(*_selectedMap); });
    if (lacking == _items.end()) _hint->SetKey("lblKeysHint");
    else ShowHint("lblKeyMissing", **lacking);
}

void UserRemapKeyboard::ShowHint(std::string key, const KeyButton& about) {
    _hint->SetParameter(Localizer::Instance->GetText(about.ActionKey()));
    _hint->SetKey(std::move(key));
}

void UserRemapKeyboard::ResetOnDefault() {
    Play(Sound::Common);
    LoadInputMaps::LoadDefaultMaps();
    AfterRemapOrTimeout();
}

void UserRemapKeyboard::SaveAllMaps() {
    Play(Sound::Common);
    LoadInputMaps::SaveAllMaps();
    GUIPager::Back();
}

// ---- waiting for a key

void UserRemapKeyboard::ClickButton(ui::TouchItem::Sender button) {
    // A click during a wait is ignored, so two buttons never wait at once.
    if (_itemOnRemapKey) return;
    _itemOnRemapKey = button->Owner().Get<KeyButton>();
    _itemOnRemapKey->SetBlinking(true);
    _hint->SetKey("lblPressNewKey");
    _time = 0;
}

void UserRemapKeyboard::OnLateFrame() {
    if (!_itemOnRemapKey) return;
    _time += Time().delta;
    if (_time >= ASSIGMENT_TIMEOUT) return AfterRemapOrTimeout();

    const std::optional<Key> key = PressedKey();
    if (!key) return;
    // The wait goes on after a refused key, with the clock still running, so the player can try
    // another.
    if (IsReserved(*key)) return _hint->SetKey("lblKeyIsReserved");
    const KeyButton* robbed = Remap(*key);
    // Must come before the hint below, because ShowKeys sets the hint itself and would overwrite
    // it.
    AfterRemapOrTimeout();
    if (robbed && !robbed->ActionKey().empty())
        ShowHint(robbed->LacksKeyIn(*_selectedMap) ? "lblKeyMissing" : "lblKeyTaken", *robbed);
}

bool UserRemapKeyboard::IsReserved(Key key) const {
    return std::ranges::any_of(_selectedMap->Entries(), [&](const InputMap::Entry& entry) {
        // Compares addresses, not keys: an entry counts as shown only if a button stands for that
        // very entry of the map.
        const auto showsEntry = [&](const KeyButton* item) { return item->EntryIn(*_selectedMap) == &entry; };
        return entry.key == key && std::ranges::none_of(_items, showsEntry);
    });
}

const KeyButton* UserRemapKeyboard::Remap(Key key) {
    const KeyButton* robbed = nullptr;
    for (const KeyButton* item : _items) {
        const InputMap::Entry& entry = *item->EntryIn(*_selectedMap);
        if (entry.key != key) continue;
        // The key is cleared wherever a listed button has it before it is given out, so two of
        // them never share it. If the clicked button already had this key, it is cleared here and
        // set again below.
        _selectedMap->ReplaceKey(entry.id, Key::None);
        // Moving a key between the two places of one action robs nobody, so it is not reported.
        if (item->ActionKey() != _itemOnRemapKey->ActionKey()) robbed = item;
    }
    _selectedMap->ReplaceKey(_itemOnRemapKey->EntryIn(*_selectedMap)->id, key);
    return robbed;
}

void UserRemapKeyboard::AfterRemapOrTimeout() {
    if (_itemOnRemapKey) _itemOnRemapKey->SetBlinking(false);
    _itemOnRemapKey = nullptr;
    ShowKeys();
}
