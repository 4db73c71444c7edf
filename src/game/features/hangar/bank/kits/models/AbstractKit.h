#pragma once
#include "engine/Engine.h"

namespace BankKits {

/// A kit's product, and when it is on sale, in Unix seconds of the server's clock.
class IKitModel {
public:
    virtual ~IKitModel() = default;
    virtual const std::string& ItemId() const = 0;
    virtual std::int64_t Duration() const = 0;
    virtual std::int64_t AvailableFrom() const = 0;
    virtual std::int64_t AvailableTo() const = 0;
};

/// A bundle of goods that the store sells as one product.
class AbstractKit : public IKitModel {
public:
    explicit AbstractKit(std::string itemId) : _itemId(std::move(itemId)) {}

    const std::string& ItemId() const override { return _itemId; }
    std::int64_t Duration() const override { return _duration; }
    std::int64_t AvailableFrom() const override { return _availableFrom; }
    std::int64_t AvailableTo() const override { return _availableTo; }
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

}  // namespace BankKits
