#pragma once
#include "Options.h"

// Each says why the game cannot start: on the terminal, and in a box if there is a display.

/// The game runs on this data folder already.
void RefuseSecondStart(const Options& options);
/// Another user has written in it.
void RefuseForeignFiles(const Options& options, const std::vector<engine::Path>& files);
