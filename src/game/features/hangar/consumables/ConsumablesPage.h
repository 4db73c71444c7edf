#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "game/features/hangar/lobby/HangarPage.h"

class ActivatedUpDownButton;
class Checkout;
class ConsumableInventory;
class SimpleItemsPanel;
namespace realtime {
class Client;
}

/// The page "ConsumablesPage", the last before a battle: the player buys consumables and fills the battle slots.
class ConsumablesPage : public HangarPage {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<ConsumablesPage> Instance;

    /// Whether the consumable has been bought.
    engine::Task<bool> BuyConsumable(int id, engine::Ref<ActivatedUpDownButton> button);
    /// Shows the rows and the slots anew.
    void Refresh();
    /// Shows below the slots why a click had no effect. The text stays until the page is refreshed.
    void ShowRefusal(std::string_view textKey);

protected:
    void Create() override { Instance = this; }
    void Init() override;
    void OnFrame() override;
    void Show() override { Refresh(); }

private:
    void OnToBattleClick();
    bool IsSquadReady() const;

    engine::Inject<Checkout> _checkout;
    engine::Inject<realtime::Client> _realtime;
    engine::Ref<SimpleItemsPanel> _consumableItemsPanel;
    engine::Ref<ConsumableInventory> _inventoryPanel;
    engine::Ref<ui::TextMesh> _lblRefusal;
    engine::Ref<ui::Button> _btnToBattle;
    bool _isWaitingForSquadRoom = false;
};
