#pragma once
#include "engine/Engine.h"

namespace ui {

/// Builds a scene text below its object, anew each time that it is enabled. List it before the component that fills it.
class Document : public engine::Component {
public:
    /// The text's first object. Throws before the first build.
    engine::SceneObject& Root() const { return *_root; }

protected:
    void OnEnabled() override;

private:
    engine::Template _source;
    engine::Ref<engine::SceneObject> _root;
};

}  // namespace ui
