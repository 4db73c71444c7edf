#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/crews/CrewFlags.h"
#include "game/state/catalogue/crews/ICrewSelection.h"

namespace Novaru::Core::Crews {
class CrewsManager;
}

namespace Novaru::Core::Crews::Views {

/// The view model that every view of the crews reads: an item for each crew of the catalogue, and the current one.
/// It exists only while crews are switched on, from the start of one hangar to that of the next.
class CrewsVM : public engine::Service, public ICrewSelection {
public:
    using UpdateEvent = engine::Event<CrewFlags, const CrewState&>;
    /// The flags are those whose countdown is running.
    using TickEvent = engine::Event<CrewFlags, const CrewState&, GameTimeStamp>;

    /// A crew with its status for the installed unit.
    class Item : public ICrewSelection::Item {
    public:
        Item(CrewsVM& crewsVM, std::shared_ptr<const CrewInfo> info);

        /// Recomputes the flags and the state, and notifies the views.
        void Update();
        /// Follows the clock: counts down, and updates the item when a countdown begins or ends.
        void Tick(GameTimeStamp currentTimeStamp);
        /// Raises the item's update event. If `isGlobal` is set and the item is selected, the view model's event
        /// follows.
        void SendEvent(bool isGlobal);

        CrewFlags Flags = CrewFlags::None;
        CrewFlags TimerFlags = CrewFlags::None;  // the waits that end soon enough for a countdown
        UpdateEvent UpdateStateEvent;
        TickEvent TickStateEvent;

    private:
        void UpdateFlags();
        void AddOwnedFlags(const CrewUpgrades& upgrades);
        void AddOfferFlags();
        void UpdateTimerFlags();
        void UpdateState();
        void UpdateOwnedState(const CrewUpgrades& upgrades);
        void UpdateOfferState();

        CrewsVM& _crewsVM;
    };
    using ItemMap = engine::OrderedMap<int, std::unique_ptr<Item>>;

    static inline engine::Ref<CrewsVM> Instance;

    bool IsActive() const { return _isActive; }
    /// By crew id, in the order of their positions.
    const ItemMap& Items() const { return _items; }
    const Item* CurrentItem() const override { return _currentItem; }
    const Item* InstalledItem() const override;
    const CrewInfo* GetTutorialInfo() const override;
    /// If no item has the id, there is no current item. Outside selection mode, only the installed crew can be current.
    void SetCurrent(int crewId);
    /// Raises the update event for the current item; if there is none, with no flags and an empty state.
    void SendEvent();

    /// In selection mode the current item is the crew that the player is looking at.
    bool IsSelectionMode() const { return _isSelectionMode; }
    void SetIsSelectionMode(bool isSelectionMode);
    /// While set, changes of the profile leave the items as they are.
    bool IsIgnoreUpdate() const { return _isIgnoreUpdate; }
    void SetIsIgnoreUpdate(bool isIgnoreUpdate);
    int DiscountsCount() const { return _discountsCount; }
    void SetDiscountsCount(int count);

    UpdateEvent UpdateStateEvent;
    TickEvent TickStateEvent;
    engine::Event<> DiscountsChangeEvent;

protected:
    void Initialize() override;
    void Dispose() override;

private:
    void UpdateItems();
    int CountDiscounts() const;
    int InstalledCrewId() const;
    void MakeCurrent(int crewId);
    void UpdateStateHandler(CrewFlags flags);
    void ProfileChangeHandler();
    void TickHandler(GameTimeStamp currentTimeStamp);

    engine::Inject<CrewsManager> _crewsManager;
    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    ItemMap _items;
    Item* _currentItem = nullptr;
    int _selectedCrewId = CrewKey::EMPTY_ID;  // remembered between two openings of the shop
    int _discountsCount = 0;
    bool _isActive = false, _isSelectionMode = false, _isIgnoreUpdate = false;
};

}  // namespace Novaru::Core::Crews::Views
