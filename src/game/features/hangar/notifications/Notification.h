#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/interface/look/Image.h"
#include "game/features/hangar/notifications/ActionButton.h"

namespace Novaru::Notifications::Models {
/// A message from the server to the player. Parsing never fails: missing or malformed fields take their defaults.
struct Notification {
    explicit Notification(const engine::Json& data);

    /// Downloads the picture, if there is one, and sets `loaded`. A picture that times out, is too large or cannot be
    /// decoded is left out.
    static engine::Task<> Download(std::shared_ptr<Notification> notification);
    /// As JSON, for the log.
    std::string ToString() const;
    bool operator==(const Notification& other) const { return Id == other.Id; }

    int Id = 0;
    std::string Header, Text;
    std::optional<std::string> imageUri;  // http or https
    std::vector<ActionButton> Buttons;
    ui::ImagePointer Texture;
    bool loaded = false;

private:
    void DownloadFinished(ui::ImagePointer texture, const std::string& error);
};

/// The profile's list of notifications, in its order.
struct NotificationsModel {
    explicit NotificationsModel(const engine::Json& list);

    std::vector<std::shared_ptr<Notification>> Notifications;
};
}  // namespace Novaru::Notifications::Models
