#include "engine/scene/Container.h"

#include "engine/scene/Registration.h"

COMPONENT(engine::Installer);

namespace engine {

Container::Container(const Context* parent) : Context(parent), _root(new SceneObject(*this, "root")) {
    BindInstance(*this);
    _root->Refresh();
}

Container::~Container() {
    DisposeAll();
    if (_root) _root->DestroyNow();
}

void Container::Install(std::string_view text, std::string_view file) {
    BeginInstalling();
    std::size_t before = _root->Children().size();
    _root->Load(text, file);
    for (SceneObject* top : std::vector(_root->Children().begin() + std::ptrdiff_t(before), _root->Children().end()))
        for (Installer* installer : top->GetAll<Installer>()) installer->Run(*this);
}

SceneObject& Container::Postponed(std::string name) {
    BeginInstalling();
    auto& object = *new SceneObject(*this, std::move(name));
    object._isBeingMade = true;
    object.Join(*_root);
    return object;
}

void Container::OnInstalled(const std::vector<Service*>& services) {
    std::vector<Ref<SceneObject>> waiting;
    for (Service* service : services)
        if (auto* component = dynamic_cast<Component*>(service); component && !component->IsDestroyed())
            waiting.push_back(&component->Owner().Top());
    waiting.insert(waiting.end(), _root->Children().begin(), _root->Children().end());
    for (auto& top : waiting)
        if (top) top->TellInjected();
    for (auto& top : waiting)
        if (top) top->Finish();
}

void Installer::Run(Container& container) {
    for (SceneObject* child : std::vector(Owner().Children())) {
        auto* nested = child->Get<Installer>();
        if (!nested) throw std::runtime_error(fmt::format("Installer on {} == null", NameOf(typeid(*this))));
        nested->Run(container);
    }
    InstallBindings(container);
}

}  // namespace engine
