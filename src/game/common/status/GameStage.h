#pragma once
#include "engine/Engine.h"

/// A point of the game that the step `--until` can wait for. A feature adds one by defining it in a source file:
/// `const GameStage BATTLE("battle", [](const engine::Container&) { return bool(BattleController::Instance); });`
class GameStage {
public:
    /// Whether the game is at the stage now. Evaluated every frame while `--until` waits, in any scene.
    using Condition = bool (*)(const engine::Container& services);

    /// The reason why the stage cannot be reached now; empty if it can.
    using Obstacle = std::string_view (*)();

    GameStage(std::string_view name, Condition condition, Obstacle obstacle = nullptr);
    GameStage(const GameStage&) = delete;
    ~GameStage();

    static std::span<const GameStage* const> All();
    static const GameStage* Find(std::string_view name);

    std::string_view Name() const { return _name; }
    bool IsReached() const { return _condition(engine::Scenes::Current().Services()); }
    std::string_view WhyUnreachable() const { return _obstacle ? _obstacle() : ""; }

private:
    std::string_view _name;
    Condition _condition;
    Obstacle _obstacle;
};
