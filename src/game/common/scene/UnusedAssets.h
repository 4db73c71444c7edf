#pragma once

/// Gives the memory of what nobody uses any more back to the system.
void UnloadUnusedAssets();
