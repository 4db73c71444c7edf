#pragma once
#include "game/features/social/avatars/RegistryRecord.h"
#include "game/features/social/avatars/TasksSheduler.h"
#include "game/state/network/Services.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace SocialNetworks::Avatars {

/// Asks the game server for the address of a player's picture, and fetches the picture from there.
class DownloadTask : public Task {
public:
    using INetworkProcessor = Novaru::Core::Network::ServerSystem::INetworkProcessor;
    using ServersList = Novaru::Core::Network::ServersList;
    /// The picture is null after a failure.
    using Loaded = engine::Callback<const DownloadTask&, const ui::ImagePointer&>;

    DownloadTask(std::shared_ptr<const AvatarRecord> record, const ServersList& serversList,
                 INetworkProcessor& networkProcessor, const Loaded& onAvatarLoaded);

    Novaru::Social::SocialPlatform Platform() const { return _avatarRecord->Platform(); }
    const std::string& Uid() const { return _avatarRecord->Uid(); }
    int Index() const { return _avatarRecord->Index(); }
    engine::Task<> Run() override;

private:
    std::string AddressPath() const;
    engine::Task<std::string> GetAvatarUrl();
    engine::Task<ui::ImagePointer> Fetch(std::string url);
    engine::Task<ui::ImagePointer> FetchThroughPage(std::string url);

    std::shared_ptr<const AvatarRecord> _avatarRecord;
    const ServersList& _serversList;
    INetworkProcessor& _networkProcessor;
    Loaded _onAvatarLoaded;
};

}  // namespace SocialNetworks::Avatars
