#pragma once
#include "engine/storage/Files.h"

namespace engine {

/// Keeps a folder for one program at a time. The system releases it however the program ends.
class FolderLock {
public:
    /// Makes the folder. Where files cannot be locked, every program holds its folder.
    explicit FolderLock(const Path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    /// False if another program has the folder.
    bool IsHeld() const { return _isHeld; }

private:
    int _file = -1;
    bool _isHeld = true;
};

}  // namespace engine
