#include "game/common/status/GameStage.h"

namespace {
std::vector<const GameStage*>& Stages() {
    static std::vector<const GameStage*> stages;
    return stages;
}
}  // namespace

GameStage::GameStage(std::string_view name, Condition condition, Obstacle obstacle)
    : _name(name), _condition(condition), _obstacle(obstacle) {
    Stages().push_back(this);
}

GameStage::~GameStage() { std::erase(Stages(), this); }

std::span<const GameStage* const> GameStage::All() { return Stages(); }

const GameStage* GameStage::Find(std::string_view name) {
    const auto found = std::ranges::find(Stages(), name, &GameStage::Name);
    return found == Stages().end() ? nullptr : *found;
}
