#pragma once
#include "engine/interface/controls/TouchItem.h"

namespace Novaru::Helpers::RuntimeTools {

/// Subscribes windows to their buttons' clicks.
class RuntimeTools : public engine::Service {
public:
    using Handler = engine::Callback<ui::TouchItem::Sender>;
    using UnsubscribeActions = engine::Subscriptions;

    bool IsInitialized() const { return _isInitialized; }

    /// Subscribes the handler to the item's clicks; a null item is skipped.
    static void Subscribe(engine::Ref<ui::TouchItem> item, const Handler& handler, UnsubscribeActions& actions);
    /// Subscribes the handler to the object's touch item; logs an error if either is missing.
    static void Subscribe(engine::Ref<engine::SceneObject> object, const Handler& handler, UnsubscribeActions& actions);
    /// The object's path in the scene, such as "/Root/Child"; empty for null.
    static std::string GetFullPathOnScene(const engine::SceneObject* object);

protected:
    void Initialize() override { _isInitialized = true; }
    void Dispose() override { _isInitialized = false; }

private:
    bool _isInitialized = false;
};

}  // namespace Novaru::Helpers::RuntimeTools
