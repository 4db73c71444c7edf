#pragma once
#include <set>

#include "engine/Engine.h"
#include "engine/interface/look/Image.h"

class WaitingIndicatorBase;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Shows a picture from the web on its object's sprite. All instances share one download of a picture, which is then
/// kept in memory until the last instance is destroyed, and in a file of the temporary folder.
class SpriteFromUrl : public engine::Component {
public:
    /// Whether the address is an absolute http or https URL. Logs an invalid one.
    static bool IsUrlValid(const std::string& address);
    /// The key of a picture, which also names its file.
    static std::string ComputeStringHash(std::string_view text);
    /// Removes the pictures from memory; their files stay.
    static void ClearCache() { _cachedSprites->clear(); }

    /// Shows the picture at this address, or at the previous one if it is empty. The old picture stays until the new
    /// one is loaded. An instance that has never been visible starts loading when it first becomes visible.
    void Download(const std::string& imageUrl = {});
    /// Like `Download`, but removes a picture from another address at once, and shows none for an empty address.
    void Show(const std::string& imageUrl);
    void SetTexture(ui::ImagePointer texture);

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    std::string Key() const;
    engine::Flow DownloadAndKeep(std::string key);
    engine::Task<ui::ImagePointer> DownloadImage_Async(std::string url);
    engine::Flow WaitForDownload(std::string key);

    /// The downloaded pictures by key; a null entry is still loading, or has failed to load.
    static inline engine::PerRun<std::map<std::string, ui::ImagePointer>> _cachedSprites;
    static inline engine::PerRun<int> _instancesCount;

    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    std::string _url;
    bool _downloadOnAwake = false;
    bool _forceResize = false;  // scales a larger picture down to the size
    glm::vec2 _size{0};
    engine::OptionalRef<engine::SceneObject> _waitingIndicator;  // shown during the download
    std::set<std::string> _ownDownloads;
    bool _hasWoken = false;
};
