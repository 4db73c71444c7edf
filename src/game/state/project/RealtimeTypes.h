#pragma once

/// Tells the realtime client the types that battles send. What it knows already stays as it is.
void RegisterRealtimeTypes();
