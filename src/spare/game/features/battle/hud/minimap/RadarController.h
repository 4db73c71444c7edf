#pragma once
#include "engine/Engine.h"

class RadarPoint;
struct AvailabilityEvent;
struct EventInfo_U;
struct SecondaryWeaponEvent;

/// A round radar with the own unit in its middle, looking up, and a point for each other unit. A scene has at most one.
class RadarController : public engine::Component {
public:
    // ---- these need a radar
    /// Its radius in units of the interface, and how many of those a metre is.
    static float MaxPointDistance() { return _instance->_sprRadarScreen->Size().x / 2; }
    static float DisplayRatio() { return MaxPointDistance() / MaxVisibleDistance(); }
    /// The metres that reach its rim.
    static float MaxVisibleDistance() { return _instance->_maxVisibleDistance; }
    static float MinVisibleDistance() { return _instance->_minVisibleDistance; }
    static float MinHeightDelta() { return _instance->_minHeightDelta; }
    static float MaxHeightDelta() { return _instance->_maxHeightDelta; }

    /// Null if that player has no point.
    RadarPoint* GetItem(int playerId) const;

protected:
    void OnWake() override;

private:
    void OnTankJoined(int playerId);
    void OnTankLeft(int playerId);
    void OnAvailabilityChanged(const AvailabilityEvent& change);
    void OnSecondaryWeaponUsed(const SecondaryWeaponEvent& use);
    void OnChatCommand(const EventInfo_U& command);

    static inline engine::Ref<RadarController> _instance;
    engine::Ref<engine::SceneObject> _sprRadarScreen;
    engine::Ref<RadarPoint> _radarPointPrefab;
    float _maxVisibleDistance = 100, _minVisibleDistance = 0, _minHeightDelta = 0, _maxHeightDelta = 0;
    std::map<int, engine::Ref<RadarPoint>> _radarPoints;  // by player id
};
