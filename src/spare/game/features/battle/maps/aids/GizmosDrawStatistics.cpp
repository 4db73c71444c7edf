#include "engine/interface/look/Color.h"
#include "game/features/battle/core/MoveStatistic.h"

/// A recorded track, as an editor marks it with cubes. The game shows nothing of it.
class GizmosDrawStatistics : public engine::Component {
public:
    void SetMarks(std::vector<PlayerPositionMark> track) { marks = std::move(track); }

    std::vector<PlayerPositionMark> marks;
    float size = 0.2f;
    ui::Color color{1, 0, 0};
};

COMPONENT(GizmosDrawStatistics, size, color);
