#pragma once
#include "engine/storage/Files.h"

/// An empty folder that goes with all that is in it.
struct TempFolder {
    TempFolder();
    TempFolder(const TempFolder&) = delete;
    ~TempFolder();
    engine::Path path;
};
