#include "game/features/hangar/offers/SpecialOfferBtnBuy.h"

COMPONENT(SpecialOfferBtnBuy, frame);
