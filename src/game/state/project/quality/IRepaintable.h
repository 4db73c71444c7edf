#pragma once

/// A component that paints its object, and must paint it again after a quality level has swapped the materials.
class IRepaintable {
public:
    virtual void RefreshDefaultMaterials() = 0;
    virtual void RefreshCurrentMaterials() = 0;

protected:
    ~IRepaintable() = default;
};
