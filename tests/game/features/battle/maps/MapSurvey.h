#pragma once
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/bots/waypoints/WaypointsManager.h"
#include "game/state/project/MapId.h"
#include "support/BotBattle.h"

/// A real map without bots, with the questions that its test asks of it. Faults are collected with their places.
class MapSurvey : public BotBattle {
public:
    using Places = std::vector<glm::vec3>;

    explicit MapSurvey(MapId map) : BotBattle(Mode::Team, Opponents::None, map) {
        Me().Owner().SetActive(false);
        ground = Bots::WaypointsManager::Instance->ValidPositions();
    }

    /// The places of an object's children: "SpawnPoints_T/0".
    Places PointsOf(std::string_view path) const {
        Places places;
        if (const engine::SceneObject* parent = scenes.Root().Below(path))
            for (const engine::SceneObject* point : parent->Children()) places.push_back(point->WorldPosition());
        return places;
    }

    /// How far a ray goes before it meets the scenery, up to the limit.
    float Reach(const glm::vec3& from, const glm::vec3& direction, float limit, bool endsAtFence = false) const {
        const auto hit = engine::Physics::Current().Raycast(from, direction, limit, endsAtFence ? fenced : solids,
                                                            engine::Triggers::Ignore);
        return hit ? hit->distance : limit;
    }
    /// The same in sixteen level directions.
    std::vector<float> ReachAround(const glm::vec3& from, float limit, bool endsAtFence = false) const {
        std::vector<float> reaches(16);
        for (float angle = 0; float& reach : reaches) {
            reach = Reach(from, {std::sin(angle), 0, std::cos(angle)}, limit, endsAtFence);
            angle += glm::radians(22.5f);
        }
        return reaches;
    }
    /// Whether soldiers on the two places see each other's heads.
    bool Sees(const glm::vec3& from, const glm::vec3& to) const {
        return !engine::Physics::Current().Linecast(from + HEAD, to + HEAD, solids, engine::Triggers::Ignore);
    }
    /// Infinite if there is no way.
    static float PathLength(const glm::vec3& from, const glm::vec3& to) {
        const engine::NavPath path = engine::NavMesh::FindPath(from, to);
        return path.status == engine::NavPath::Status::Complete ? path.Length() : INFINITY;
    }

    /// Notes the place unless the rule holds there.
    void Expect(bool holds, const std::string& rule, const glm::vec3& place, const std::string& detail = {}) {
        if (!holds) _broken[rule].push_back(Text(place) + (detail.empty() ? "" : " (" + detail + ")"));
    }
    /// A line for each broken rule, with up to sixteen of its places; empty if all hold.
    std::string Report() const {
        std::string report;
        for (const auto& [rule, places] : _broken) {
            report += fmt::format("\n{}: not at {} places:", rule, places.size());
            for (std::size_t i = 0; i < places.size(); i += (places.size() + 15) / 16) report += "  " + places[i];
        }
        return report;
    }
    static std::string Text(const glm::vec3& place) {
        return fmt::format("{:.1f},{:.1f},{:.1f}", place.x, place.y, place.z);
    }

    static constexpr glm::vec3 HEAD{0, 1.7f, 0};
    const engine::LayerMask solids = engine::LayerMask::Of({"Terrain", "Default"});
    const engine::LayerMask fenced = engine::LayerMask::Of({"Terrain", "Default", "OutOfMap"});
    /// The bots' valid positions: one every 2 m.
    Places ground;

private:
    std::map<std::string, std::vector<std::string>> _broken;
};
