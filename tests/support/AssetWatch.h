#pragma once
#include <string>
#include <vector>

#include "support/TempFolder.h"

/// Notes which templates, sounds, pictures and models the game opens from now on. It watches a copy that is laid over
/// the assets, so that other tests are not seen.
class AssetWatch {
public:
    AssetWatch();
    AssetWatch(const AssetWatch&) = delete;
    ~AssetWatch();

    /// The names of the files that were opened since the last call.
    std::vector<std::string> TakeOpened() const;

private:
    TempFolder _copy;
    int _events;
};
