#pragma once
#include "engine/Engine.h"

/// Sits on the buy button of a special offer, and leads to the offer's frame.
class SpecialOfferBtnBuy : public engine::Component {
public:
    engine::Ref<engine::SceneObject> frame;
};
