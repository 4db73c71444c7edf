#pragma once
#include "engine/data/Json.h"

/// Named parameters that are put together in one expression: `ParamDict().Add("level", 3).Add("map", name)`.
class ParamDict : public engine::Json::Map {
public:
    ParamDict& Add(std::string key, engine::Json value, bool overrideValue = true) {
        if (overrideValue || !contains(key)) Set(std::move(key), std::move(value));
        return *this;
    }
    /// Null for a key that is not there.
    engine::Json GetValue(std::string_view key) const { return contains(key) ? at(key) : engine::Json(); }
};
