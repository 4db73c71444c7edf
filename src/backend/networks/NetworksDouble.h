#pragma once
#include <string>
#include <string_view>

#include "engine/network/HttpRequest.h"
#include "engine/network/HttpResponse.h"

namespace backend {

class World;

inline constexpr std::string_view NETWORKS_ROOT = "/networks/";

/// The address of something at the double, such as "pictures/7".
std::string AddressAtNetworks(const World& world, std::string_view path);
/// Answers a request below NETWORKS_ROOT in the place of the social networks VK and OK, in one transaction.
engine::HttpResponse AnswerAsNetwork(World& world, const engine::HttpRequest& request, std::string_view query);

}  // namespace backend
