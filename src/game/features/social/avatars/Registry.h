#pragma once
#include "game/features/social/avatars/DownloadTask.h"

namespace SocialNetworks::Avatars {

/// Downloads each player's picture from their social network once, and keeps it for the run.
class Registry : public engine::Component {
public:
    static inline engine::Ref<Registry> Instance;

    /// The side of one picture, and of the square that all slots fill, in pixels. Pictures of this size share the
    /// window's texture for small ones.
    static constexpr int AvatarSize() { return 50; }
    static constexpr int AtlasSize() { return 1152; }
    const SpriteCollection& Collection() const { return *_spriteCollection; }

    /// Calls back once: now, or when the download ends. An empty identity fails without taking a slot.
    void GetAvatar(Novaru::Social::SocialPlatform platform, const std::string& uid, const AvatarCallback& callback);
    /// The identity's slot, or -1.
    int FindAvatar(Novaru::Social::SocialPlatform platform, const std::string& uid) const;

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    /// Takes the next slot; -1 when all are taken. Slots are never reused.
    int FindFreePlace();
    void OnAvatarLoaded(const DownloadTask& task, const ui::ImagePointer& picture);
    void Notify(RegistryRecord& slot, bool isSuccess);

    engine::Inject<DownloadTask::ServersList> _serversList;
    engine::Inject<DownloadTask::INetworkProcessor> _networkProcessor;

    std::shared_ptr<SpriteCollection> _spriteCollection = std::make_shared<SpriteCollection>();
    std::vector<RegistryRecord> _atlasIndex;
    int _number = 0;  // of the next free slot
    engine::Ref<TasksSheduler> _sheduler;
};

}  // namespace SocialNetworks::Avatars
