// A plain copy of a request with a form would be sent without it.
#include "game/state/network/requests/NetworkRequest.h"
using namespace Novaru::Core::Network::ServerSystem;

NetworkRequest Copy(const NetworkRequestWithContent& request) { return request; }
