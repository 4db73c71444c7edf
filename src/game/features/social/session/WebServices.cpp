#include "game/features/social/session/SocialSession.h"

ISocialService* SocialSession::CreateWebService(SocialPlatform /*platform*/) { return nullptr; }
