#pragma once
#include "engine/Engine.h"

/// The area with which a climbing row touches the rows that it overtakes: its object's rectangle.
class ScoresItemCollision : public engine::Component {
public:
    /// Raises the event if this area has reached or passed the other one. Passing counts, too, so that a long frame
    /// skips no row.
    bool TryTouch(ScoresItemCollision& other);

    engine::Event<ScoresItemCollision&> OnTriggerEnterEvent;
};
