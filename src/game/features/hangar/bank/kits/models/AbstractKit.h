#pragma once
#include "engine/Engine.h"

namespace BankKits {

/// A bundle of goods that the store sells as one product. Its sale is given in Unix seconds of the server's clock.
class AbstractKit {
public:
    explicit AbstractKit(std::string itemId) : _itemId(std::move(itemId)) {}
    virtual ~AbstractKit() = default;

    const std::string& ItemId() const { return _itemId; }
    std::int64_t Duration() const { return _duration; }
    std::int64_t AvailableFrom() const { return _availableFrom; }
    std::int64_t AvailableTo() const { return _availableTo; }
    /// 0 once the sale has ended.
    std::int64_t SecondsLeft() const;
    /// "vip_kit" for "novaru.vip_kit"; empty for an id without a dot.
    std::string PrefabName() const;
    /// Takes the id from a record that has one.
    void UpdateInfo(const engine::Json& record);

    /// Raised when a record has been applied.
    engine::Event<> OnModelUpdate;

protected:
    void SetWindow(std::int64_t from, std::int64_t to);
    void BeginSaleNow(std::int64_t duration);

private:
    std::string _itemId;
    std::int64_t _duration = 0, _availableFrom = 0, _availableTo = 0;
};
using IKitModel = AbstractKit;

}  // namespace BankKits
