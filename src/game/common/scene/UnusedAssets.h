#pragma once

/// Releases the memory of assets that are no longer referenced.
void UnloadUnusedAssets();
