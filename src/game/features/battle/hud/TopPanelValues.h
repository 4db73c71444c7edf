#pragma once
#include "engine/Engine.h"

/// The figures at the top of the battle's screen.
class TopPanelValues : public engine::Component {
public:
    /// None outside a battle.
    static inline engine::Ref<TopPanelValues> Instance;

    /// The profile's gold, with what was earned and spent in this battle.
    virtual int CurrentClientGold() const = 0;
};
