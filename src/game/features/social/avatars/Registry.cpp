#include "game/features/social/avatars/Registry.h"

#include "game/common/logging/Log.h"
#include "game/common/presentation/Pictures.h"

COMPONENT(SocialNetworks::Avatars::Registry);

namespace SocialNetworks::Avatars {

using Novaru::Social::SocialPlatform;

namespace {

constexpr int SIDE = Registry::AvatarSize();
constexpr int SLOTS_IN_A_ROW = Registry::AtlasSize() / SIDE;
constexpr int PARALLEL_DOWNLOADS = 20;
/// The samples along each side of a pixel. A fixed number, so that a huge picture takes no longer than a small one.
constexpr int SAMPLES = 4;

/// The opaque mean colour of the area that one pixel of the slot covers in the picture.
std::uint32_t MeanColor(const ui::Image& picture, int column, int row) {
    const auto width = std::size_t(picture.width), height = picture.pixels.size() / width;
    const auto place = [](int pixel, int sample, std::size_t length) {
        return std::size_t(2 * (pixel * SAMPLES + sample) + 1) * length / std::size_t(2 * SIDE * SAMPLES);
    };
    std::uint32_t red = 0, green = 0, blue = 0;
    for (int sample = 0; sample < SAMPLES * SAMPLES; ++sample) {
        const std::uint32_t color =
            picture.pixels[place(row, sample / SAMPLES, height) * width + place(column, sample % SAMPLES, width)];
        red += color & 0xFF;
        green += color >> 8 & 0xFF;
        blue += color >> 16 & 0xFF;
    }
    constexpr std::uint32_t COUNT = SAMPLES * SAMPLES;
    return 0xFF000000 | (blue / COUNT) << 16 | (green / COUNT) << 8 | red / COUNT;
}

ui::ImagePointer FitToSlot(const ui::Image& picture, std::string name) {
    if (!picture.IsPicture()) {
        Novaru::Core::Analysis::Log::Error("Can't resize avatar texture");
        return nullptr;
    }
    std::vector<std::uint32_t> pixels;
    for (int row = 0; row < SIDE; ++row)
        for (int column = 0; column < SIDE; ++column) pixels.push_back(MeanColor(picture, column, row));
    return ui::Image::FromPixels(std::move(name), SIDE, std::move(pixels));
}

}  // namespace

void Registry::OnInjected() {
    if (!Instance) Instance = this;
    for (int x = 0; x < SLOTS_IN_A_ROW; ++x)
        for (int y = 0; y < SLOTS_IN_A_ROW; ++y)
            _atlasIndex.push_back({x * SLOTS_IN_A_ROW + y, fmt::format("{}_{}", x + 1, y + 1), x, y});
    _spriteCollection->resize(_atlasIndex.size());
}

void Registry::OnWake() {
    if (Instance.Get() != this) return Owner().Destroy();
    _sheduler = &TasksSheduler::Create(Owner());
    _sheduler->maxParallelTasks = PARALLEL_DOWNLOADS;
}

void Registry::GetAvatar(SocialPlatform platform, const std::string& uid, const AvatarCallback& callback) {
    if (platform == SocialPlatform::Undefined || uid.empty()) return callback(false, nullptr);
    if (const int known = FindAvatar(platform, uid); known >= 0) {
        RegistryRecord& slot = _atlasIndex[std::size_t(known)];
        if (slot.loaded) callback(true, slot.GetAvatarRecord(_spriteCollection));
        else slot.subscribers.push_back(callback);
        return;
    }
    const int place = FindFreePlace();
    if (place < 0) {
        engine::LogWarning("Avatars atlas overload");
        return callback(false, nullptr);
    }
    RegistryRecord& slot = _atlasIndex[std::size_t(place)];
    slot.platform = platform;
    slot.uid = uid;
    slot.subscribers.push_back(callback);  // before scheduling the task, which may fail at once
    _sheduler->Shedule(std::make_shared<DownloadTask>(slot.GetAvatarRecord(_spriteCollection), *_serversList,
                                                      *_networkProcessor, engine::On<&Registry::OnAvatarLoaded>(this)));
}

int Registry::FindAvatar(SocialPlatform platform, const std::string& uid) const {
    const auto found = std::ranges::find_if(
        _atlasIndex, [&](const RegistryRecord& slot) { return slot.platform == platform && slot.uid == uid; });
    return found == _atlasIndex.end() || uid.empty() ? -1 : found->index;
}

int Registry::FindFreePlace() { return _number < std::ssize(_atlasIndex) ? _number++ : -1; }

void Registry::OnAvatarLoaded(const DownloadTask& task, const ui::ImagePointer& picture) {
    RegistryRecord& slot = _atlasIndex.at(std::size_t(task.Index()));
    ui::ImagePointer& sprite = _spriteCollection->at(std::size_t(slot.index));
    if (picture && !MiscToolsCommon::isErrorImage(picture)) sprite = FitToSlot(*picture, slot.name);
    Notify(slot, sprite != nullptr);
}

void Registry::Notify(RegistryRecord& slot, bool isSuccess) {
    slot.loaded = isSuccess;
    if (!isSuccess) {
        slot.platform = SocialPlatform::Undefined;
        slot.uid.clear();
    }
    for (const AvatarCallback& subscriber : std::exchange(slot.subscribers, {}))
        subscriber(isSuccess, slot.GetAvatarRecord(_spriteCollection));
}

}  // namespace SocialNetworks::Avatars
