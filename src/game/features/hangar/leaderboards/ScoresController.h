#pragma once
#include "engine/Engine.h"

/// The box with the best players, beside the showcase.
class ScoresController {
public:
    static inline engine::Ref<ScoresController> Instance;

    virtual void SetActive(bool isShown) = 0;

protected:
    ~ScoresController() = default;
};
