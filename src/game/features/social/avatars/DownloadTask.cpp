#include "game/features/social/avatars/DownloadTask.h"

#include "engine/crypto/Base64.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/Http.h"
#include "engine/network/PercentEncoding.h"
#include "game/common/logging/Log.h"
#include "game/features/social/web/WebAvatarDownloader.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/requests/NetworkTools.h"
#include "game/state/network/servers/ServersList.h"
#include "platform/Build.h"

namespace SocialNetworks::Avatars {

using namespace Novaru::Core::Network::ServerSystem;

namespace {

constexpr double FETCH_SECONDS = 30;
constexpr std::size_t LARGEST_FILE = 4 << 20;

engine::Task<ui::ImagePointer> Decode(std::string bytes) {
    auto pixels = co_await engine::OnWorker([bytes = std::move(bytes)] { return ui::DecodePicture(bytes); });
    co_return pixels ? ui::Image::FromPixels("avatar", pixels->width, std::move(pixels->colors)) : nullptr;
}

}  // namespace

DownloadTask::DownloadTask(std::shared_ptr<const AvatarRecord> record, const ServersList& serversList,
                           INetworkProcessor& networkProcessor, const Loaded& onAvatarLoaded)
    : _avatarRecord(std::move(record)),
      _serversList(serversList),
      _networkProcessor(networkProcessor),
      _onAvatarLoaded(onAvatarLoaded) {}

engine::Task<> DownloadTask::Run() {
    const bool isInPage = platform::Build().target == platform::Target::Web && !platform::Build().isEditor;
    const std::string url = co_await GetAvatarUrl();
    ui::ImagePointer picture;
    if (url.starts_with("https://") || url.starts_with("http://"))
        picture = co_await (isInPage ? FetchThroughPage(url) : Fetch(url));
    _onAvatarLoaded(*this, picture);
}

/// Empty for a network without pictures, and for an id of dots, which would lead to another path.
std::string DownloadTask::AddressPath() const {
    using enum Novaru::Social::SocialPlatform;
    if (Uid().find_first_not_of('.') == std::string::npos) return "";
    const std::string id = engine::PercentEncode(Uid());
    switch (Platform()) {
        case Facebook: return "/billing/fb/avatar/" + id;
        case Vkontakte: return "/billing/vk/avatar/" + id;
        case Odnoklassniki: return "/billing/ok/avatar/" + id;
        case Mail: return "/billing/mailru/avatar/" + id;
        default: return "";
    }
}

engine::Task<std::string> DownloadTask::GetAvatarUrl() {
    const std::string path = AddressPath();
    if (path.empty()) co_return "";
    const auto answer =
        co_await _networkProcessor.Ask<NetworkResponseText>(NetworkProcessorEx::CreateRequest(_networkProcessor, path));
    if (answer) co_return answer->Text();
    const auto& server = _serversList.Current();
    engine::LogInfo("Getting avatar URL {}{} failed: {}.", server ? server->EndPoint() : "", path,
                    engine::NameOf(answer.error().ServerError()));
    co_return "";
}

/// Bypasses the queue of requests to the game server, where a picture host that hangs would delay all other requests.
engine::Task<ui::ImagePointer> DownloadTask::Fetch(std::string url) {
    engine::HttpRequest request = NetworkTools::GetTextureRequest(std::move(url));
    request.timeout = FETCH_SECONDS;
    request.maxAnswerSize = LARGEST_FILE;
    engine::HttpResponse response = co_await engine::SendWebRequest(std::move(request));
    if (!response.IsSuccess()) {
        engine::LogInfo("Avatar.DownloadTask.DownloadFinished error: {}", response.error);
        co_return nullptr;
    }
    co_return co_await Decode(std::move(response.body));
}

engine::Task<ui::ImagePointer> DownloadTask::FetchThroughPage(std::string url) {
    std::string data;
    if (WebAvatarDownloader::Instance) data = co_await WebAvatarDownloader::Instance->Download(std::move(url));
    if (data.empty()) {
        Novaru::Core::Analysis::Log::Error("Avatar.DownloadTask.DownloadFinished error", true);
        co_return nullptr;
    }
    const auto bytes = engine::DecodeBase64(data.substr(data.find(',') + 1));
    co_return co_await Decode(bytes.value_or(""));
}

}  // namespace SocialNetworks::Avatars
