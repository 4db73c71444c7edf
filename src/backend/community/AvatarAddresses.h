#pragma once
#include <optional>
#include <string_view>

#include "engine/network/HttpResponse.h"

namespace backend {

/// Answers "/billing/NETWORK/avatar/ID" with the address of that user's picture, as plain text. None for other paths.
std::optional<engine::HttpResponse> AnswerAvatarPath(std::string_view path, std::string_view serverAddress);

}  // namespace backend
