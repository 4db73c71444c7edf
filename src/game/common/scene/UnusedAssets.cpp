#include "game/common/scene/UnusedAssets.h"

#include <malloc.h>

// Assets are freed with their last reference, but the allocator keeps the memory until it is trimmed.
void UnloadUnusedAssets() { malloc_trim(0); }
