#pragma once
#include <string>
#include <string_view>

#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace backend {

class World;

inline constexpr std::string_view NETWORKS_ROOT = "/networks/";

/// Called once, when the server starts.
void SetUpNetworksDouble(World& world, const std::string& serverAddress);
/// Answers a request below NETWORKS_ROOT in the place of the social networks VK and OK, in one transaction.
engine::HttpResponse AnswerAsNetwork(World& world, const engine::HttpRequest& request, std::string_view query);

}  // namespace backend
