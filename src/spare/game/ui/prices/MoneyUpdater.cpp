#include "engine/interface/TextMesh.h"

/// Holds the labels of the player's money. The screen that contains them sets their texts.
class MoneyUpdater : public engine::Component {
public:
    engine::Ref<ui::TextMesh> goldLable, silverLable;
};

COMPONENT(MoneyUpdater, goldLable, silverLable);
