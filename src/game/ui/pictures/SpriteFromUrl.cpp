/*
 * Shows web pictures through a cache that all instances share. A request looks in memory, then in
 * the temporary folder, and only then on the network. The first instance to ask for a key adds a
 * null entry and downloads; others that find the null entry poll until it is filled or removed.
 * Since an address can change during a wait, the key is compared again before a picture is shown.
 */
#include "game/ui/pictures/SpriteFromUrl.h"

#include "engine/async/Worker.h"
#include "engine/crypto/Md5.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/Uri.h"
#include "game/common/logging/Log.h"
#include "game/common/presentation/PictureExtensions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "platform/TemporaryFolder.h"

using namespace Novaru::Core::Network::ServerSystem;
using Novaru::Core::Analysis::Log;

COMPONENT(SpriteFromUrl, _url, _downloadOnAwake, _forceResize, _size, _waitingIndicator);

namespace {

constexpr double POLL_SECONDS = 0.5;
constexpr glm::vec2 BLANK_SIZE{2, 2};  // the size of the request processor's placeholder for data that is no picture

engine::Path FileOf(const std::string& key) { return platform::TemporaryFolder() / "images" / (key + ".png"); }

}  // namespace

bool SpriteFromUrl::IsUrlValid(const std::string& address) {
    const auto uri = engine::Uri::Parse(address);
    if (uri && (uri->scheme == "http" || uri->scheme == "https")) return true;
    Log::Error("SpriteFromUrl: incorrect url!" + address);
    return false;
}

std::string SpriteFromUrl::ComputeStringHash(std::string_view text) { return engine::Md5Hex(text); }

std::string SpriteFromUrl::Key() const {
    // The size is part of the key only when scaling is forced, so one address at 64x64 and at
    // 128x128 gives two entries and two files.
    return ComputeStringHash(_forceResize ? fmt::format("{0}{1}x{2}", _url, int(_size.x), int(_size.y)) : _url);
}

void SpriteFromUrl::OnWake() {
    _hasWoken = true;
    ++*_instancesCount;
    if (_downloadOnAwake) Download();
}

/// Forgets unfinished downloads, which end with this instance, so that another one can restart them.
void SpriteFromUrl::OnDestroyed() {
    // Removing the null entries lets waiting instances leave their loop, and the first of them to
    // call `Download` becomes the new downloader.
    for (const std::string& key : _ownDownloads) _cachedSprites->erase(key);
    if (--*_instancesCount <= 0) ClearCache();
}

void SpriteFromUrl::SetTexture(ui::ImagePointer texture) {
    if (auto* sprite = Owner().Get<ui::Sprite>()) sprite->SetImage(std::move(texture));
}

void SpriteFromUrl::Show(const std::string& imageUrl) {
    if (std::exchange(_url, imageUrl) != imageUrl) SetTexture(nullptr);
    Download();
}

void SpriteFromUrl::Download(const std::string& imageUrl) {
    if (!imageUrl.empty()) _url = imageUrl;
    _downloadOnAwake = true;
    // Before waking, only the address and the flag are stored; `OnWake` then starts the download.
    if (!_hasWoken || _url.empty() || !IsUrlValid(_url)) return;

    const std::string key = Key();
    // Inserting before the download starts is what reserves the key: a later request finds the
    // entry and waits instead of downloading as well.
    const auto [entry, isNew] = _cachedSprites->try_emplace(key);
    if (isNew) entry->second = ui::Image::FromBytes(key, engine::ReadFile(FileOf(key)).value_or(""));
    if (entry->second) SetTexture(entry->second);
    else if (isNew) DownloadAndKeep(key);
    else WaitForDownload(key);
}

engine::Flow SpriteFromUrl::DownloadAndKeep(std::string key) {
    _ownDownloads.insert(key);
    ui::ImagePointer texture = co_await DownloadImage_Async(_url);
    _ownDownloads.erase(key);
    // The entry stays null after a failure, so later requests for this key wait rather than ask
    // the server again.
    if (!texture || texture->size == BLANK_SIZE) co_return;

    if (_forceResize) NV::Extensions::TextureExtensions::ScaleDownTexture(texture, int(_size.x), int(_size.y));
    (*_cachedSprites)[key] = texture;
    // The address may have changed during the download; the picture is then cached but not shown
    // here.
    if (Key() == key) SetTexture(texture);
    co_await engine::OnWorker([file = FileOf(key), pixels = ui::Pixels{texture->width, texture->pixels}] {
        engine::WriteFile(file, ui::EncodePng(pixels));
    });
}

engine::Task<ui::ImagePointer> SpriteFromUrl::DownloadImage_Async(std::string url) {
    ui::ImagePointer texture;
    if (_waitingIndicator) _waitingIndicator->SetActive(true);
    try {
        const auto request = NetworkProcessorEx::CreateRequestByUrl(*_networkProcessor, url);
        texture = (co_await _networkProcessor->EnqueueRequestBase<NetworkResponseTexture>(request, UntilDestroyed()))
                      .Texture();
    } catch (const engine::Cancelled&) {
        // Passed on so that `DownloadAndKeep` ends at its await and the key stays in
        // `_ownDownloads` for `OnDestroyed` to clean up.
        throw;
    } catch (const std::exception& failure) {
        Log::Error(this, fmt::format("image url '{0}' exception: {1}", url, failure.what()),
                   {.color = "yellow", .mark = "[NETWORK]"});
    }
    if (_waitingIndicator) _waitingIndicator->SetActive(false);
    co_return texture;
}

engine::Flow SpriteFromUrl::WaitForDownload(std::string key) {
    // Ends when this instance wants another picture, when the downloader was destroyed and its
    // entry removed, or when the picture has arrived.
    while (Key() == key && _cachedSprites->contains(key) && !_cachedSprites->at(key))
        co_await engine::Seconds(POLL_SECONDS);
    // Shows the finished picture, or starts a new download if the entry is gone.
    if (Key() == key) Download();
}
