#pragma once
#include "engine/Engine.h"

/// A component of a special offer's buy button, which refers to the offer's frame.
class SpecialOfferBtnBuy : public engine::Component {
public:
    engine::Ref<engine::SceneObject> frame;
};
