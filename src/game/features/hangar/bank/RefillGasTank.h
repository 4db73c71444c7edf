#pragma once
#include "engine/Engine.h"

/// The window in which fuel is bought.
class RefillGasTank {
public:
    static inline engine::Ref<RefillGasTank> Instance;

    virtual void ShowRefillGasTankWindow() = 0;

protected:
    ~RefillGasTank() = default;
};
