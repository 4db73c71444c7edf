#pragma once
#include "engine/Engine.h"

/// The hangar's page of settings.
class Settings : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<Settings> Instance;

    /// Shows anew what another nickname costs.
    virtual void UpdateChangeNickPrice() = 0;
};
