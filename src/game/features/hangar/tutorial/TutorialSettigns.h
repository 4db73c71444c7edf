/*
 * Holds the distances and the message's path that Tutorial reads when it builds a step's guide,
 * message and arrows.
 */
#pragma once
#include "engine/Engine.h"

/// Where the parts of the hangar's tutorial steps stand. Its values are in `Tutorials/TutorialSettigns.scene`.
class TutorialSettigns : public engine::Component {
public:
    float CharacterXOffset() const { return _characterXOffset; }
    float CharacterYOffset() const { return _characterYOffset; }
    float MessageXOffset() const { return _messageXOffset; }
    // Counts from the guide's own height, so the message moves with him.
    float MessageYOffset() const { return _messageYOffset; }
    // Added to half the button's height for an arrow above it; AddArrowLeftOf applies it along x.
    float ArrowYOffset() const { return _arrowYOffset; }
    float BackArrowXOffset() const { return _backArrowXOffset; }
    float BackArrowYOffset() const { return _backArrowYOffset; }
    // Subtracted from the x of the button's middle, so a positive value moves the arrow left.
    float BuyBtnArrowXOffset() const { return _buyBtnArrowXOffset; }
    float BuyBtnArrowYOffset() const { return _buyBtnArrowYOffset; }
    float BuyBtnArmoryArrowYOffset() const { return _buyBtnArmoryArrowYOffset; }
    const std::string& TutorialMessagePath() const { return _tutorialMessagePath; }

private:
    float _characterXOffset = 0, _characterYOffset = 0, _messageXOffset = 0, _messageYOffset = 0, _arrowYOffset = 0;
    float _backArrowXOffset = 0, _backArrowYOffset = 0;
    float _buyBtnArrowXOffset = 0, _buyBtnArrowYOffset = 0, _buyBtnArmoryArrowYOffset = 0;
    std::string _tutorialMessagePath;
};
