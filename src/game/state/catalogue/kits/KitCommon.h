#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::BankKits::Common {

/// To whom a kit is offered.
NAMED_ENUM(KitsType, int, Newbie, Pro, Base)

/// The options that all kits have.
class KitDataCommon {
public:
    KitDataCommon(std::string key, const engine::Json& value);
    virtual ~KitDataCommon() = default;
    /// Whether the JSON object has the keys that this class of kit needs.
    static bool Validate(const engine::Json& value) { return value.Has("needToShow"); }

    void SetID(std::string itemId) { ItemID = std::move(itemId); }

    std::string KitEntity;  // its key in the options: "novaru.gold_kit"
    JsonPrefs kitPrefs;
    std::string ItemID;  // the store's product
    bool NeedToShow;
};

/// A kit that is on sale for a time, given in seconds of the corrected server clock.
class ILimitedTimeKit {
public:
    virtual ~ILimitedTimeKit() = default;
    virtual std::int64_t AvailableFrom() const = 0;
    virtual std::int64_t AvailableTo() const = 0;
};

/// A bundle that the bank sells.
class KitCommon : public KitDataCommon, public ILimitedTimeKit {
public:
    KitCommon(KitsType type, std::string key, const engine::Json& value)
        : KitDataCommon(std::move(key), value), kitType(type) {}

    std::int64_t AvailableFrom() const override { return _availableFrom; }
    std::int64_t AvailableTo() const override { return _availableTo; }

    KitsType kitType;

protected:
    static bool HasSaleWindow(const engine::Json& value) {
        return value.Has("availableFrom") && value.Has("availableTo");
    }
    void ReadSaleWindow() { SetSaleWindow(kitPrefs.ValueLong("availableFrom"), kitPrefs.ValueLong("availableTo")); }
    void SetSaleWindow(std::int64_t from, std::int64_t to);

private:
    std::int64_t _availableFrom = 0;
    std::int64_t _availableTo = 0;
};

/// Creates a kit; null if the JSON object lacks keys that its class needs.
template <class Kit, class... More>
std::unique_ptr<Kit> Create(KitsType type, std::string key, const engine::Json& value, More... more) {
    return Kit::Validate(value) ? std::make_unique<Kit>(type, std::move(key), value, more...) : nullptr;
}

}  // namespace Novaru::Core::BankKits::Common
