#pragma once
#include <string_view>

#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace backend {

class World;

inline constexpr std::string_view VIDEO_ADS_ROOT = "/videoAds/";

/// Answers a request below VIDEO_ADS_ROOT in the place of the provider of video advertisements. It accepts the tokens
/// that the game server hands out, offers one short clip that it makes itself, and notes what clients report.
engine::HttpResponse AnswerAsVideoProvider(World& world, const engine::HttpRequest& request, std::string_view query);

}  // namespace backend
