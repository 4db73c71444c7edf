#pragma once

/// The guided first battle. It is bound only in its own scene.
class IBattleTutorial {
public:
    virtual bool IsCompleted() const = 0;

protected:
    ~IBattleTutorial() = default;
};
