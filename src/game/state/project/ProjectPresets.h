#pragma once
#include "engine/Engine.h"

/// Values that the hangar keeps between visits during a run.
class ProjectPresets : public engine::Service {
public:
    int HangarEnterCounts() const { return _hangarEnterCounts; }
    void IncreaseHangarEnterCount() { ++_hangarEnterCounts; }
    bool IsFirstHangarEnter() const { return _isFirstHangarEnter; }
    void SetFirstHangarEnter(bool isFirst) { _isFirstHangarEnter = isFirst; }
    /// Seconds between two updates of the friends list.
    float FriendsUpdateInterval() const { return _friendsUpdateInterval; }
    void SetFriendsUpdateInterval(float seconds) { _friendsUpdateInterval = seconds; }

private:
    int _hangarEnterCounts = 0;
    bool _isFirstHangarEnter = true;
    float _friendsUpdateInterval = 120;
};
