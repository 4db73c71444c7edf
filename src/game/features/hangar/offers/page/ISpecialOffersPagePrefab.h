#pragma once
#include "engine/Engine.h"

namespace Novaru::SubCore::SpecialOffers {

/// The base of the elements that the page lays out: offers' frames and separators.
class ISpecialOffersPagePrefab : public engine::Component {
public:
    const glm::vec2& FrameSize() const { return Owner().Size(); }
    engine::SceneObject& MainTransform() const { return Owner(); }
};

/// The line before a group of frames. It is as high as the strip, which makes the group begin a new screen.
class SpecialOffersSeparatorPrefab : public ISpecialOffersPagePrefab {};

}  // namespace Novaru::SubCore::SpecialOffers
