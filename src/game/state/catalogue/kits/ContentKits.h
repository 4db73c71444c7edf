#pragma once
#include <variant>

#include "game/state/catalogue/kits/KitCommon.h"

namespace Novaru::Core::BankKits::Common {

/// The kinds of catalogue items that a kit can contain.
NAMED_ENUM(Content, int, Crew, Vehicle, Decal, Pattern, Decorations)

/// A kit of items of the catalogue.
class ContentKit : public KitCommon {
public:
    /// One id; a list of them for decorations.
    using Ids = std::variant<int, std::vector<int>>;

    /// Throws if its decorations are no list.
    ContentKit(KitsType type, std::string key, const engine::Json& value);
    static bool Validate(const engine::Json& value) { return KitCommon::Validate(value) && value.Has("content"); }

    engine::OrderedMap<Common::Content, Ids> Content;
};

/// A crew with extras.
class CrewKitCommon : public ContentKit {
public:
    using ContentKit::ContentKit;
};

/// A unit with extras.
class VehicleKitCommon : public ContentKit {
public:
    using ContentKit::ContentKit;
};

/// A content kit for new players: it requires a sale period, and its content is optional.
template <class Kit> class NewbieKit : public Kit {
public:
    NewbieKit(KitsType type, std::string key, const engine::Json& value) : Kit(type, std::move(key), value) {
        this->ReadSaleWindow();
    }
    static bool Validate(const engine::Json& value) { return KitCommon::Validate(value) && Kit::HasSaleWindow(value); }
};
using NewbieCrewKitCommon = NewbieKit<CrewKitCommon>;
using NewbieVehicleKitCommon = NewbieKit<VehicleKitCommon>;

/// A content kit for experienced players, with the rules of a NewbieKit.
template <class Kit> class ProKit : public NewbieKit<Kit> {
public:
    using NewbieKit<Kit>::NewbieKit;
};
using ProCrewKitCommon = ProKit<CrewKitCommon>;
using ProVehicleKitCommon = ProKit<VehicleKitCommon>;

}  // namespace Novaru::Core::BankKits::Common
