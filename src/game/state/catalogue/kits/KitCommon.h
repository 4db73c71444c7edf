#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::BankKits::Common {

/// To whom a kit is offered.
NAMED_ENUM(KitsType, int, Newbie, Pro, Base)

/// A bundle that the bank sells for a time, which is given in seconds of the corrected server clock.
class KitCommon {
public:
    KitCommon(KitsType type, std::string key, const engine::Json& value);
    virtual ~KitCommon() = default;
    /// Whether the JSON object has the keys that this class of kit needs.
    static bool Validate(const engine::Json& value) { return value.Has("needToShow"); }

    void SetID(std::string itemId) { ItemID = std::move(itemId); }
    std::int64_t AvailableFrom() const { return _availableFrom; }
    std::int64_t AvailableTo() const { return _availableTo; }

    std::string KitEntity;  // its key in the options: "novaru.gold_kit"
    JsonPrefs kitPrefs;
    std::string ItemID;  // the store's product
    bool NeedToShow;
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
using KitDataCommon = KitCommon;
using ILimitedTimeKit = KitCommon;

/// Creates a kit; null if the JSON object lacks keys that its class needs.
template <class Kit, class... More>
std::unique_ptr<Kit> Create(KitsType type, std::string key, const engine::Json& value, More... more) {
    return Kit::Validate(value) ? std::make_unique<Kit>(type, std::move(key), value, more...) : nullptr;
}

}  // namespace Novaru::Core::BankKits::Common
