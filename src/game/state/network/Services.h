#pragma once

class ProfileInfo;

namespace realtime {
class Client;
}

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// The network's services, for headers that only inject them.
namespace Novaru::Core::Network {

class AppInitial;
class CountryProvider;
class NetworkData;
class NetworkOptions;
class PhotonPingManager;
class ServerSelectionService;
class ServersList;
class ServerTester;

namespace Nakama {
class NetworkNakamaService;
}
namespace Proxy {
class NetworkProxy;
}
namespace Sync {
class ISyncService;
}
namespace UI {
class NetworkCompatibilityVM;
}

}  // namespace Novaru::Core::Network
