#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/bank/kits/models/BaseKitModel.h"

class JsonPrefs;
namespace BankKits {
class NewbieKitModel;
}

namespace BankKits::BaseKit {

/// Owns the kits that the player is offered, and reads them anew from every profile that is loaded.
class KitsManager : public engine::Component {
public:
    using NewbieKitsById = engine::OrderedMap<std::string, std::shared_ptr<NewbieKitModel>>;

    static constexpr std::string_view KITS_NAME = "Kits";
    static inline engine::Ref<KitsManager> Instance;

    /// The first base kit that holds the item, or null: `FindBaseKit(&BaseKitModel::UnitId, 6)`.
    static std::shared_ptr<BaseKitModel> FindBaseKit(int BaseKitModel::* kind, int id);

    const std::vector<std::shared_ptr<BaseKitModel>>& BaseKits() const { return _baseKits; }
    const NewbieKitsById& NewbieKits() const { return _newbieKits; }
    bool HasNewbieKit(std::string_view itemId) const { return _newbieKits.contains(itemId); }

    /// Replaces the base kits and updates the newbie kits. A base kit's value of the wrong type is logged, and ends
    /// the reading.
    void ParseKitsFromJson(const JsonPrefs& profile);
    /// Removes a kit that was bought or has run out.
    void DeleteModel(const std::string& itemId);

    engine::Event<const AbstractKit&> OnModelDelete;
    /// Raised when the list of base kits has been cleared, before it is refilled.
    engine::Event<> OnModelUpdate;

protected:
    void OnWake() override;

private:
    void ParseBaseKits(const engine::Json& records);
    void ParseNewbieKits(const engine::Json& records);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<std::shared_ptr<BaseKitModel>> _baseKits;
    NewbieKitsById _newbieKits;
};

}  // namespace BankKits::BaseKit
