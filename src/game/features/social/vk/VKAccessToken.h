#pragma once
#include "engine/Engine.h"
#include "engine/text/Strings.h"
#include "platform/networks/VkPlugin.h"

/// The credentials of a VK login. The token is never logged.
struct VKAccessToken {
    using Parameters = std::map<std::string, std::string>;

    int UserID = 0;
    std::string AccessToken;
    std::int64_t ExpirationDate = 0;
};

namespace NV::VK::Android {
struct AndroidVKAccessToken : VKAccessToken {
    explicit AndroidVKAccessToken(const platform::VkPluginToken& token)
        : VKAccessToken{token.userId, token.accessToken, token.expirationDate} {}
};
}  // namespace NV::VK::Android

namespace NV::VK::IOS {
/// Throws if a value is missing or is no number.
struct IOSVKToken : VKAccessToken {
    explicit IOSVKToken(const Parameters& values)
        : VKAccessToken{engine::ParseInteger(values.at("userID")).value(), values.at("token"),
                        engine::ParseSigned(values.at("expire")).value()} {}
};
}  // namespace NV::VK::IOS

namespace NV::VK::WEBGL {
/// From the launch parameters of a web page. Throws if a value is missing or is no number.
struct WebGLAccessToken : VKAccessToken {
    explicit WebGLAccessToken(const Parameters& values)
        : VKAccessToken{engine::ParseInteger(values.at("viewer_id")).value(), values.at("access_token"),
                        std::numeric_limits<std::int64_t>::max()} {}
};
}  // namespace NV::VK::WEBGL
