#pragma once
#include "engine/data/Json.h"

namespace HelpTools {

/// An entry of a catalogue that is filled from a record of the options, and can be written as one.
class IDictTransformable {
public:
    virtual engine::Json ToDictionary() const = 0;
    virtual void LoadFromDictionary(const engine::Json& record) = 0;

protected:
    ~IDictTransformable() = default;
};

}  // namespace HelpTools
