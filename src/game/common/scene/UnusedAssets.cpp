#include "game/common/scene/UnusedAssets.h"

#include <malloc.h>

// An asset is freed with its last user, but the allocator keeps the pages.
void UnloadUnusedAssets() { malloc_trim(0); }
