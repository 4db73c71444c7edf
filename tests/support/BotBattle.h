#pragma once

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/state/project/MapId.h"
#include "support/Battle.h"

/// A battle without a time limit in which the bots are watched. With Opponents::None a test adds them one by one.
class BotBattle : public Battle {
public:
    using Kind = Novaru::Core::Enums::BotBehaviours;

    /// Every map that has a scene.
    static std::vector<MapId> Maps();

    /// Without a map, it is fought on the test ground.
    explicit BotBattle(Mode mode = Mode::Deathmatch, Opponents opponents = Opponents::None,
                       std::optional<MapId> map = {}, std::uint64_t seed = 1,
                       const std::function<void(Game&)>& inHangar = {});

    static std::vector<Bots::BotAI*> Brains();
    /// An armed bot who can be hurt.
    Bots::BotAI& AddBot(Kind kind);
    void RemoveBot(Bots::BotAI& brain);
    /// Puts the bot on a place, looking in a direction.
    static void Put(Bots::BotAI& brain, const glm::vec3& place, const glm::vec3& forward);
    /// Turns the player's view, and with it his soldier.
    static void Face(const glm::vec3& point);
    /// Lets a brain of that kind steer the player's soldier.
    void SteerMeAs(Kind kind);

    /// Runs frames of so many seconds, and watches the bots in each, until the time is over or the condition holds.
    void Play(double seconds, const std::function<bool()>& until = {});
    /// The share of the waypoints that a bot has come within 5 m of.
    double CoveredShare() const;

    /// The engine's errors, and those of the game's own log.
    std::vector<std::string> AllErrors() const;

    double frameSeconds = FRAME;
    /// A line for each time that a bot was off the map, in a wall, stuck on his path, or idle without a target.
    std::vector<std::string> faults;

private:
    /// Where and when a bot last got on.
    struct Mark {
        /// False, once, if he is still within 1 m of the mark after so many seconds.
        bool GetsOn(const glm::vec3& position, bool hasTo, double seconds);
        glm::vec3 place{0};
        double time = 0;
    };
    struct Watch {
        Mark onPath, withoutTarget;
    };

    void WatchProgress(Bots::BotAI& brain);
    void WatchPlace(Bots::BotAI& brain);
    void Report(const Bots::BotAI& brain, std::string_view fault);

    std::map<int, Watch> _watches;
    std::set<std::pair<int, int>> _visited;  // square metres
    double _nextLook = 0;
};
