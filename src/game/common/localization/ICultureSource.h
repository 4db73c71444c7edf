#pragma once
#include "engine/Engine.h"
#include "engine/text/Culture.h"

/// Provides the number formats of the player's country.
class ICultureSource {
public:
    /// The player's culture; the invariant one until the game's data exists.
    static engine::Culture PlayerCulture() { return _cultureSource ? _cultureSource->Culture() : engine::Culture(); }

protected:
    ~ICultureSource() = default;
    virtual const engine::Culture& Culture() const = 0;

    static inline engine::Ref<ICultureSource> _cultureSource;
};
