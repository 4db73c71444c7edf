#pragma once
#include "engine/Engine.h"

class IStatGainer;
namespace ui {
class TextMesh;
}

/// Lists what an item adds to a unit's parameters, a line for each.
class BonusStatsLabel : public engine::Component {
public:
    void Show(const IStatGainer& gainer);

private:
    engine::Ref<ui::TextMesh> _lblBonusStats;
};
