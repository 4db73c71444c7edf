#pragma once
#include "engine/async/Task.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// A tree of objects that is stored as a scene text: "Common/MusicBox" is `assets/resources/Common/MusicBox.scene`.
/// As a field, a scene text gives it such a path or "none".
class Template {
public:
    Template() = default;
    /// Throws if there is none.
    explicit Template(std::string_view path);
    /// An empty one if there is none.
    static Template Find(std::string_view path);
    static Template FromText(std::string file, std::string text);
    explicit operator bool() const { return _source != nullptr; }

    const std::string& File() const { return Source().file; }
    const std::string& Text() const { return Source().text; }
    /// As those of SceneObject.
    SceneObject& CopyTo(SceneObject& parent, const Prepare& prepare = {}) const;
    SceneObject& CloneTo(SceneObject& parent, const Prepare& prepare = {}) const;

private:
    struct Stored {
        std::string file, text;
    };
    const Stored& Source() const;
    std::shared_ptr<const Stored> _source;
};
bool ReadText(Template& value, std::string_view path);

/// Makes a clone during the next frame's waits, after which the awaiting coroutine goes on at once. If the wait is
/// cancelled earlier, or while the clone wakes, the clone is destroyed.
Task<Ref<SceneObject>> CloneAsync(Template model, Ref<SceneObject> parent, CancelToken token = {}, PartOfWait = {});
Task<Ref<SceneObject>> CloneAsync(Ref<SceneObject> model, Ref<SceneObject> parent, CancelToken token = {},
                                  PartOfWait = {});

}  // namespace engine
