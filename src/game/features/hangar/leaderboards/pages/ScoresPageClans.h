#pragma once
#include "game/features/hangar/leaderboards/pages/ScoresPage.h"

/// The clans of one period. Below them a player without a clan is offered to found one.
class ScoresPageClans : public ScoresPage {
public:
    void AddItem(const engine::Json& data) override;
    ScoresItem* Reposition() override;

private:
    engine::Ref<ScoresItem> _createClanItem;
};
