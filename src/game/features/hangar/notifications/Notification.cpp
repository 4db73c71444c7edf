/*
 * Builds notifications from the server's JSON and fetches their pictures. The constructors parse
 * without waiting, while Download runs later as a coroutine that fetches the bytes, decodes them
 * on a worker and stores the texture. NotificationsManager polls `loaded` before it queues a
 * notification, so that flag has to be set however a download ends.
 */
#include "game/features/hangar/notifications/Notification.h"

#include <algorithm>
#include <utility>

#include "engine/async/Worker.h"
#include "engine/network/Http.h"
#include "engine/network/Uri.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/notifications/NotificationsManager.h"
#include "game/state/network/requests/NetworkTools.h"

namespace Novaru::Notifications::Models {
using Core::Analysis::Log;
using engine::Json;

namespace {
constexpr double LONGEST_DOWNLOAD_SECONDS = 10;
// In bytes: 4 × 1,048,576 = 4,194,304.
constexpr std::size_t LARGEST_DOWNLOAD = 4 << 20;
constexpr float LONGEST_SIDE = 2048;

std::optional<std::string> ReadPictureAddress(const std::string& address) {
    if (address.empty()) return {};
    const auto uri = engine::Uri::Parse(address);
    if (uri && (uri->scheme == "http" || uri->scheme == "https")) return address;
    Log::Error("Notification ctor exception: " + (uri ? "only http and https are fetched" : uri.error()), true);
    return {};
}

// Checks the longer side only: 2048 × 100 passes, 2049 × 100 gives null.
ui::ImagePointer Decode(const std::string& bytes) {
    const ui::ImagePointer picture = ui::Image::FromBytes("notification", bytes);
    return picture && std::max(picture->size.x, picture->size.y) <= LONGEST_SIDE ? picture : nullptr;
}
}  // namespace

Notification::Notification(const Json& data)
    : Header(data["header"].StringOr("")),
      Text(data["text"].StringOr("")),
      imageUri(ReadPictureAddress(data["imageUri"].StringOr(""))) {
    // An id that does not fit an int, such as 3000000000, leaves `Id` at 0 instead of being cut to
    // some other number.
    if (const std::int64_t id = data["id"].IntegerOr(0); std::in_range<int>(id)) Id = int(id);
    for (const Json& button : data["buttons"].Items())
        if (button.IsObject()) Buttons.emplace_back(button);
}

// Takes the pointer by value, so the coroutine itself keeps the notification alive while it waits.
engine::Task<> Notification::Download(std::shared_ptr<Notification> notification) {
    // Runs on every way out, including the early returns, and after DownloadFinished has stored
    // the texture. Without it the manager would wait for this notification forever.
    const engine::Finally markAsLoaded([notification] { notification->loaded = true; });
    if (!notification->imageUri) co_return;
    engine::HttpRequest request = Core::Network::ServerSystem::NetworkTools::GetTextureRequest(*notification->imageUri);
    request.timeout = LONGEST_DOWNLOAD_SECONDS;
    request.maxAnswerSize = LARGEST_DOWNLOAD;
    engine::HttpResponse response = co_await engine::SendWebRequest(std::move(request));
    if (!response.IsSuccess()) co_return notification->DownloadFinished(nullptr, response.error);
    // The body is moved into the job, so the worker shares no data with the notification.
    const ui::ImagePointer picture =
        co_await engine::OnWorker([bytes = std::move(response.body)] { return Decode(bytes); });
    notification->DownloadFinished(picture, "the picture is damaged or too large");
}

// `error` is logged only if `texture` is null, so the caller can pass its text before it knows
// whether decoding succeeded.
void Notification::DownloadFinished(ui::ImagePointer texture, const std::string& error) {
    if (NotificationsManager::Dbg()) engine::LogInfo("Notification.DownloadFinished!");
    Texture = std::move(texture);
    if (!Texture) Log::Error("Notification.DownloadFinished error: " + error, true);
}

std::string Notification::ToString() const {
    Json buttons = Json::Array();
    for (const ActionButton& button : Buttons) buttons.Add(button.ToJson());
    return Json::Object({{"id", Id},
                         {"header", Header},
                         {"text", Text},
                         {"imageUri", imageUri.value_or("")},
                         {"buttons", buttons}})
        .ToText();
}

NotificationsModel::NotificationsModel(const Json& list) {
    // Entries that are not objects are skipped, and the others keep their order.
    for (const Json& data : list.Items())
        if (data.IsObject()) Notifications.push_back(std::make_shared<Notification>(data));
}
}  // namespace Novaru::Notifications::Models
