#pragma once
#include "engine/Engine.h"

/// The list of the best players, which lies over the left part of the showcase.
class ScoresPage {
public:
    static inline engine::Ref<ScoresPage> Instance;

    virtual bool IsScrolling() const = 0;
    /// The plate behind the list; null while the list is put away.
    virtual engine::SceneObject* MainBackground() const = 0;

protected:
    ~ScoresPage() = default;
};
