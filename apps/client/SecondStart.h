#pragma once
#include "Options.h"

/// Says that the game runs on this data folder already: on the terminal, and in a box if there is a display.
void RefuseSecondStart(const Options& options);
