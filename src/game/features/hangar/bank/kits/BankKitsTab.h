#pragma once
#include "game/features/hangar/bank/Bank.h"

namespace BankKits {
class AbstractKit;
class KitLot;
class NewbieKitModel;
namespace BaseKit {
class BaseKitModel;
}
}  // namespace BankKits

/// The bank's tab of kits: a lot for each kit that is on sale, base kits first. It is a component of the bank's object,
/// and the bank calls it while building its rows.
class BankKitsTab : public engine::Component {
public:
    /// Builds the row anew if the kits on sale are no longer those that it shows.
    void RecreateKitsIfNeeded();
    /// The tab and the hangar's button show only while there is a lot.
    void UpdateKitsTabStateAndButton();
    /// Starts to check the kits every second. Once every few visits to the hangar, it also opens the tab automatically.
    void OnBankInitialized();
    bool IsActiveKits() const;

protected:
    void OnWake() override;

private:
    using Lots = std::vector<engine::Ref<BankKits::KitLot>>;

    void LeaveEmptyTab();
    bool IsNeededToRecreateKits() const;
    int FillActiveKitsList();
    void BuildRow();
    void PlaceLot(const std::shared_ptr<BankKits::AbstractKit>& kit, const engine::Template& prefab,
                  const std::string& prefabName);
    void Reposition();
    void DeleteAllBaseKits();
    void OnDeleteModel(const BankKits::AbstractKit& kit);
    void DestroyKitsViews(const Lots& lots);
    bool ItsTimeToShowNewbieKits() const;
    void ShowKitsIfItsTime();

    static inline engine::PerRun<int> _counterForShowingNewbieKitsAfterBattle;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Ref<Bank> _bank;
    engine::OptionalRef<engine::SceneObject> _kitsHangarButton;
    engine::Template _baseKitOfferPrefab;

    engine::OrderedMap<std::string, std::shared_ptr<BankKits::NewbieKitModel>> _activeKits;
    engine::OrderedMap<std::string, std::shared_ptr<BankKits::BaseKit::BaseKitModel>> _baseKits;
    Lots _kitsViews;
    Bank::Frames _kitTransforms;
    Bank::FrameSizes _kitsSizes;
};
