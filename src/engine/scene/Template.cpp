/*
 * Turns stored scene texts into trees of objects. A template holds its file name and text behind a
 * shared pointer, so copies share one text; an empty one throws when it is read. The async clones
 * wait for a frame, make the clone and then check the token.
 */
#include "engine/scene/Template.h"

#include "engine/async/Waits.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {
// The clone's waking may itself cancel the token. It is destroyed before the throw, because the
// caller does not receive it then.
Ref<SceneObject> KeepUnlessCancelled(SceneObject& clone, const CancelToken& token) {
    if (token.IsCancelled()) clone.DestroyNow();
    token.ThrowIfCancelled();
    return &clone;
}
}  // namespace

Template::Template(std::string_view path) : Template(Find(path)) {
    if (!_source) ThrowMissing(fmt::format("template {}", path));
}

Template Template::Find(std::string_view path) {
    std::string file = fmt::format("resources/{}.scene", path);
    auto text = Resources::Current().Read(file);
    return text ? FromText(std::move(file), std::move(*text)) : Template();
}

Template Template::FromText(std::string file, std::string text) {
    Template made;
    made._source = std::make_shared<Stored>(std::move(file), std::move(text));
    return made;
}

const Template::Stored& Template::Source() const {
    if (!_source) ThrowMissing("template");
    return *_source;
}

SceneObject& Template::CopyTo(SceneObject& parent, const Prepare& prepare) const {
    return parent.Load(Text(), File(), prepare);
}

SceneObject& Template::CloneTo(SceneObject& parent, const Prepare& prepare) const {
    return CopyTo(parent, SceneObject::AsClone(prepare));
}

bool ReadText(Template& value, std::string_view path) {
    value = Template::Find(path);
    // A missing file is accepted only for "none", which leaves the value empty.
    return value || path == "none";
}

// Model, parent and token are taken by value, since the coroutine uses them after it was
// suspended.
Task<Ref<SceneObject>> CloneAsync(Template model, Ref<SceneObject> parent, CancelToken token, PartOfWait) {
    co_await NextFrame();
    co_return KeepUnlessCancelled(model.CloneTo(*parent), token);
}

Task<Ref<SceneObject>> CloneAsync(Ref<SceneObject> model, Ref<SceneObject> parent, CancelToken token, PartOfWait) {
    co_await NextFrame();
    co_return KeepUnlessCancelled(model->CloneTo(*parent), token);
}

}  // namespace engine
