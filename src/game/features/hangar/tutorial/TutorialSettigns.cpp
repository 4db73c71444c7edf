/*
 * Registers the settings component together with the fields that its scene file fills in.
 */
#include "game/features/hangar/tutorial/TutorialSettigns.h"

COMPONENT(TutorialSettigns, _characterXOffset, _characterYOffset, _messageXOffset, _messageYOffset, _arrowYOffset,
          _backArrowXOffset, _backArrowYOffset, _buyBtnArrowXOffset, _buyBtnArrowYOffset, _buyBtnArmoryArrowYOffset,
          _tutorialMessagePath);
