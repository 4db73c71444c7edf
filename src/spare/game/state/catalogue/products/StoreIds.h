#pragma once
#include "game/state/catalogue/products/Store.h"

/// A product's id in one store, as dictionaries carry it.
struct StoreSpecificId {
    /// Throws for a store that does not exist.
    static StoreSpecificId FromDictionary(const engine::Json& dictionary) {
        return {dictionary["Id"].StringOr(""),
                engine::FromName<Novaru::Core::Enums::Store>(dictionary["Store"].StringOr("")).value()};
    }
    engine::Json ToDictionary() const {
        return engine::Json::Object({{"Id", Id}, {"Store", std::string(engine::NameOf(Store))}});
    }

    std::string Id;
    Novaru::Core::Enums::Store Store{};
};

/// A product's id in one store, fixed at construction.
struct StoreId {
    const Novaru::Core::Enums::Store store;
    const std::string id;
};
