#pragma once
#include "engine/Engine.h"

/// A family of scenes, resources and bundles; scene names and resource folders are made of these names.
NAMED_ENUM(Interface, std::int32_t, Brumalot = 0, Quellstar = 1, Pipkadoo = 2, Zephrine = 3, Ruskvale = 4,
           Aldermoor = 5, Corvellan = 6, Marrowgate = 7, Tessaline = 9, Gravento = 10, Lumbrique = 11, Oskavel = 12,
           Pellomar = 13, Vantorra = 14, Hobreth = 15, Daskelin = 16, Ombrisca = 17, Keswane = 18, Nimbleroo = 19,
           Trelmo2 = 20);
