#pragma once
#include "engine/interface/TextMesh.h"

/// Knows the labels of the player's money. Their texts are left to the screen that they lie on.
class MoneyUpdater : public engine::Component {
public:
    engine::Ref<ui::TextMesh> goldLable, silverLable;
};
