#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"
#include "game/common/identity/SocialPlatform.h"
#include "platform/Build.h"

/// Who the player is on a social network. There is none while the game runs without one.
class SocialSettings {
public:
    static inline engine::Ref<SocialSettings> Instance;
    /// The profile says that fuel for inviting a friend can be earned again, or no longer.
    static inline engine::PerRun<engine::Event<>> OnLastInviteChanged;
    /// The player has logged in or out: the next hangar shall open on its main menu.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    static bool IsWebPlatform() { return platform::Build().target == platform::Target::Web; }
    static bool PlatformOdnoklassniki() { return IsPlatform(Novaru::Social::SocialPlatform::Odnoklassniki); }
    static bool PlatformVkontakte() { return IsPlatform(Novaru::Social::SocialPlatform::Vkontakte); }

    virtual Novaru::Social::SocialPlatform Platform() const = 0;
    /// The current network's identity fields, which go with every request in this order.
    virtual engine::OrderedMap<std::string, std::string> GetAuthParams() const = 0;

    /// That of the current network, or none.
    engine::Ref<ISocialService> service;

protected:
    ~SocialSettings() = default;

private:
    static bool IsPlatform(Novaru::Social::SocialPlatform platform) {
        return Instance && Instance->Platform() == platform;
    }
};
