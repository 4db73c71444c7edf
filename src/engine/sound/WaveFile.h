#pragma once
#include "engine/sound/Synthesizer.h"

namespace engine {

/// Decodes a WAV file of one channel in 8-bit μ-law, the form in which speech is stored. Throws for any other, and for
/// a damaged one.
Samples ReadWaveFile(std::string_view bytes);

}  // namespace engine
