#pragma once
#include <set>

#include "engine/Engine.h"
#include "engine/interface/look/Image.h"

class WaitingIndicatorBase;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// Shows a picture from the web on its object's sprite. All instances share one download of a picture, which is then
/// kept in memory until the last instance goes, and in a file of the temporary folder.
class SpriteFromUrl : public engine::Component {
public:
    /// Whether the address is an absolute http or https one. Any other is logged.
    static bool IsUrlValid(const std::string& address);
    /// The key of a picture, which also names its file.
    static std::string ComputeStringHash(std::string_view text);
    /// Frees the memory; the files stay.
    static void ClearCache() { _cachedSprites->clear(); }

    /// Shows the picture at this address, or without one that at the last address. The old picture stays meanwhile. An
    /// instance that has never been visible waits until it is.
    void Download(const std::string& imageUrl = {});
    /// As Download, but the picture of another address goes at once, and an empty address shows none.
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

    /// A key without a picture is being downloaded, or its download has failed.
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
