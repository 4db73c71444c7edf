#pragma once
#include "engine/input/Key.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/features/hangar/lobby/HangarPage.h"

class KeyButton;
class LabelLocalizationAgent;
namespace engine {
class InputMap;
}

/// The page on which a player at a desk chooses his keys: he clicks a key's button, and presses the new key.
class UserRemapKeyboard : public HangarPage {
protected:
    void Show() override;
    void Hide() override;
    void OnLateFrame() override;

private:
    void ResetOnDefault();
    void SaveAllMaps();
    void ClickButton(ui::TouchItem::Sender button);

    void ShowKeys();
    void ShowHint(std::string key, const KeyButton& about);
    /// Whether a part of the game that this page does not list needs the key.
    bool IsReserved(engine::Key key) const;
    /// Takes the key away from its old place, and gives it to the clicked button. Returns the button of another action
    /// that has lost it, if any.
    const KeyButton* Remap(engine::Key key);
    void AfterRemapOrTimeout();

    engine::Ref<LabelLocalizationAgent> _hint;
    std::vector<KeyButton*> _items;
    engine::Ref<engine::InputMap> _selectedMap;
    engine::Ref<KeyButton> _itemOnRemapKey;  // none unless a key is awaited
    double _time = 0;                        // seconds waited
};
