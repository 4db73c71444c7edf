#pragma once
#include "engine/Engine.h"

namespace Novaru::Identity {

/// One bit for each of the maker's games, three for store builds, and the combinations that are published.
NAMED_ENUM(Game, std::int32_t, Undefined = 1, Brumalot = 2, Quellstar = 4, Pipkadoo = 8, Zephrine = 16, Ruskvale = 32,
           Aldermoor = 64, Corvellan = 128, Tessaline = 256, Gravento = 512, Lumbrique = 1024, Pellomar = 2048,
           Oskavel = 4096, Marrowgate = 8192, Vantorra = 16384, Hobreth = 32768, Daskelin = 65536, Ombrisca = 131072,
           Keswane = 262144, Nimbleroo = 524288, Trelmo2 = 1048576, AmazonBuild = 268435456, CNBuild = 536870912,
           RuStoreBuild = 1073741824, BrumalotAmazon = 268435458, QuellstarAmazon = 268435460,
           PipkadooAmazon = 268435464, ZephrineAmazon = 268435472, RuskvaleAmazon = 268435488,
           AldermoorAmazon = 268435520, CorvellanAmazon = 268435584, TessalineAmazon = 268435712,
           LumbriqueAmazon = 268436480, GraventoAmazon = 268435968, OskavelAmazon = 268439552,
           PellomarAmazon = 268437504, MarrowgateAmazon = 268443648, VantorraAmazon = 268451840,
           Trelmo2Amazon = 269484032, BrumalotCN = 536870914);

}  // namespace Novaru::Identity
