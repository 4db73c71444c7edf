#pragma once
#include "engine/Engine.h"

/// Records where the own unit has been; its marks go with the battle's records.
class IMoveRecorder {
public:
    static inline engine::Ref<IMoveRecorder> Current;

    virtual bool IsRecording() const = 0;
    /// The marks since the last call, as the text of a JSON array of [x, y, z, time] arrays.
    virtual std::string TakeMarks() = 0;
    virtual void StopRecording() = 0;

protected:
    ~IMoveRecorder() = default;
};
