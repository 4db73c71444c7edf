#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"
#include "game/common/identity/SocialPlatform.h"
#include "platform/Build.h"

/// The player's social network identity. No instance exists while the game runs without a social network.
class SocialSettings {
public:
    static inline engine::Ref<SocialSettings> Instance;
    /// Raised when the fuel reward for inviting a friend becomes available or unavailable.
    static inline engine::PerRun<engine::Event<>> OnLastInviteChanged;
    /// Raised when the player has logged in to a network.
    static inline engine::PerRun<engine::Event<>> LoginSucceed;
    /// Set when the player logs in or out, to make the next hangar open on its main menu.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    static bool IsWebPlatform() { return platform::Build().target == platform::Target::Web; }
    static bool PlatformOdnoklassniki() { return IsPlatform(Novaru::Social::SocialPlatform::Odnoklassniki); }
    static bool PlatformVkontakte() { return IsPlatform(Novaru::Social::SocialPlatform::Vkontakte); }

    virtual Novaru::Social::SocialPlatform Platform() const = 0;
    /// Whether inviting a friend would be rewarded with fuel now.
    virtual bool IsBonusForInviteAvailable() const { return false; }
    /// The current network's identity fields, which go with every request in this order.
    virtual engine::OrderedMap<std::string, std::string> GetAuthParams() const = 0;

    /// The current network's service, or null.
    engine::Ref<ISocialService> service;

protected:
    ~SocialSettings() = default;

private:
    static bool IsPlatform(Novaru::Social::SocialPlatform platform) {
        return Instance && Instance->Platform() == platform;
    }
};
