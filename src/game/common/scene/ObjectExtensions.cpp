#include "game/common/scene/ObjectExtensions.h"

#include "game/common/logging/Log.h"

using engine::Ref;
using engine::SceneObject;
using Novaru::Core::Analysis::Log;

namespace ObjectExtensions {
namespace {

constexpr double SLOW_FRAME_SECONDS = 0.018;

bool IsMissing(const Original& original) {
    return std::visit([](const auto& model) { return !model; }, original);
}

Clone CloneAsync(const Original& original, Ref<SceneObject> parent, engine::CancelToken token) {
    return std::visit([&](const auto& model) { return engine::CloneAsync(model, parent, token); }, original);
}

Clone Refuse(std::string reason) {
    Log::Error(reason);
    co_return nullptr;
}

}  // namespace

engine::Task<> TestAsyncVoid() {
    if (engine::Time().unscaledDelta <= SLOW_FRAME_SECONDS) co_return;
    for (const auto frame = engine::Time().frame; frame == engine::Time().frame;) co_await engine::NextFrame();
}

void FailLookup(std::string_view lookup, std::string_view type) {
    engine::LogWarning("[ObjectExtensions.{}] The object is missing, so it has no {}.", lookup, type);
    engine::ThrowMissing(fmt::format("object of {}", lookup));
}

Clone InstantiateAsync(Original original, engine::CancelToken token) {
    if (IsMissing(original))
        return Refuse("[ObjectExtensions.InstantiateAsync(original, token)] original object is null.");
    return CloneAsync(original, &engine::Scenes::Current().Root(), token);
}

Clone InstantiateAsync(Original original, Ref<SceneObject> parent, engine::CancelToken token) {
    if (IsMissing(original))
        return Refuse("[ObjectExtensions.InstantiateAsync(original, parent, token)] original object is null.");
    if (!parent) return Refuse("[ObjectExtensions.InstantiateAsync] (original, parent, token)] parent object is null.");
    return CloneAsync(original, parent, token);
}

Clone InstantiateAsync(Original original, Ref<SceneObject> parent, glm::vec3 position, glm::quat rotation) {
    co_await engine::NextFrame();
    auto place = [&](SceneObject& clone) {
        clone.SetWorldPosition(position);
        clone.SetWorldRotation(rotation);
    };
    if (auto* stored = std::get_if<engine::Template>(&original)) co_return &stored->CloneTo(*parent, place);
    co_return &std::get<Ref<SceneObject>>(original)->CloneTo(*parent, place);
}

}  // namespace ObjectExtensions
