#pragma once
#include "engine/interface/controls/TouchItem.h"

namespace Novaru::Helpers::RuntimeTools {

/// Subscribes windows to their buttons, and notes for each subscription how to take it back.
class RuntimeTools : public engine::Service {
public:
    using Handler = engine::Callback<ui::TouchItem::Sender>;
    using UnsubscribeActions = std::vector<std::function<void()>>;

    bool IsInitialized() const { return _isInitialized; }

    /// A missing item is skipped.
    static void Subscribe(engine::Ref<ui::TouchItem> item, const Handler& handler, UnsubscribeActions& actions);
    /// An object that is missing or has no item is logged.
    static void Subscribe(engine::Ref<engine::SceneObject> object, const Handler& handler, UnsubscribeActions& actions);
    /// "/Root/Child"; empty for none.
    static std::string GetFullPathOnScene(const engine::SceneObject* object);

protected:
    void Initialize() override { _isInitialized = true; }
    void Dispose() override { _isInitialized = false; }

private:
    bool _isInitialized = false;
};

}  // namespace Novaru::Helpers::RuntimeTools
