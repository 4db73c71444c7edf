#pragma once
#include "engine/core/Enum.h"

/// What a special offer is about.
NAMED_ENUM(SpecialOfferType, int, GoldOffer, SilverOffer, VipOffer, VehicleOffer, CrewOffer, PatternOffer, DecalOffer,
           ConsumableOffer)
