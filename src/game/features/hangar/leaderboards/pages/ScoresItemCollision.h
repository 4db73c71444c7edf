#pragma once
#include "engine/Engine.h"

/// The area with which a climbing row touches the rows that it overtakes: its object's rectangle.
class ScoresItemCollision : public engine::Component {
public:
    /// Raises the event if this area has come up to the other one. Being beyond it counts too, so a long frame skips
    /// no row.
    bool TryTouch(ScoresItemCollision& other);

    engine::Event<ScoresItemCollision&> OnTriggerEnterEvent;
};
