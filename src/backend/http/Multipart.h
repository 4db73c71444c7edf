#pragma once
#include <vector>

#include "engine/network/HttpRequest.h"

namespace backend {

/// The sections of a "multipart/form-data" post. None if the request is no such post, is damaged or has too many.
std::vector<engine::MultipartSection> ReadMultipart(const engine::HttpRequest& request);

}  // namespace backend
