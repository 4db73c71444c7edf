#include "backend/community/AvatarAddresses.h"

#include <fmt/format.h>

#include "engine/network/PercentEncoding.h"

namespace backend {

std::optional<engine::HttpResponse> AnswerAvatarPath(std::string_view path, std::string_view serverAddress) {
    for (const std::string_view prefix :
         {"/billing/fb/avatar/", "/billing/vk/avatar/", "/billing/ok/avatar/", "/billing/mailru/avatar/"}) {
        if (!path.starts_with(prefix) || path == prefix) continue;
        const std::string id = engine::PercentEncode(engine::PercentDecode(path.substr(prefix.size())));
        engine::HttpResponse response;
        response.status = engine::HttpStatus::OK;
        response.headers.Set("Content-Type", "text/plain; charset=utf-8");
        response.body = fmt::format("{}/networks/pictures/{}", serverAddress, id);
        return response;
    }
    return std::nullopt;
}

}  // namespace backend
