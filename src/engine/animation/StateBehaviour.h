#pragma once
#include "engine/Engine.h"
#include "engine/animation/NameHash.h"

namespace engine {

class Animator;

/// The state that a layer of an animator is in.
struct AnimatorStateInfo {
    NameHash fullHash;   // of "Layer.State"
    NameHash shortHash;  // of "State"
    double phase = 0;    // how many lengths of its clips have been played
};

/// Code that runs with the states that name it. The animator adds it to its own object, unless it is there already.
class StateBehaviour : public Component {
public:
    virtual void OnStateEnter(Animator&, const AnimatorStateInfo&) {}
    virtual void OnStateUpdate(Animator&, const AnimatorStateInfo&) {}
    /// Comes when the fade to the next state begins, before that state's OnStateEnter.
    virtual void OnStateExit(Animator&, const AnimatorStateInfo&) {}
};

}  // namespace engine
