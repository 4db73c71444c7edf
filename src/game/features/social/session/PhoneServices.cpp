#include "game/features/social/session/SocialSession.h"

/// The networks of the phone's build. Each is a component beside the session, handed to `AddService`.
void SocialSession::CreateServices() {}
