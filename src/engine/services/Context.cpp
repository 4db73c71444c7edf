/*
 * Makes services, injects what they need and runs them from start to disposal. While an object is
 * constructed, its injected fields sign up with the current Making; Fill later gives each the
 * binding that Look finds here or in a parent. Start handles the waiting batch: fill, sort by use,
 * tell, initialize. Disposal walks the list of services backwards.
 */
#include "engine/services/Context.h"

#include <fmt/format.h>

#include <ranges>
#include <stdexcept>

#include "engine/core/Log.h"

namespace engine {

InjectedField::InjectedField(const Need& need) : _need(need) {
    if (Context::Making::current) Context::Making::current->fields.push_back(this);
}

void Service::DisposeOnce() {
    // The flag falls before the call, so Dispose cannot run twice for one Initialize, nor at all
    // for a service that was not initialized.
    if (!std::exchange(_isInitialized, false)) return;
    Guard(*this, "Dispose", [this] { Dispose(); });
}

void Service::TellInjected() {
    if (!_isFilled || IsLeaving() || std::exchange(_isInjected, true)) return;
    Guard(*this, "OnInjected", [this] { OnInjected(); });
}

void Service::TakeApart() {
    if (!_context) return;
    std::erase(_context->_services, this);
    for (auto* list : {&_context->_new, &_context->_unfilled})
        std::erase_if(*list, [this](auto& made) { return made.service == this; });
    _context = nullptr;
    DisposeOnce();  // which may end the context
}

Context::Context(const Context* parent) : _parent(parent) { BindInstance(*this); }

Context::~Context() {
    DisposeAll();
    // Reads the back anew each round, as destroying one service may take others out of the list.
    while (!_services.empty()) {
        Service* last = _services.back();
        last->DestroyNow();
        last->Service::TakeApart();  // one that was already leaving has not come so far
    }
    // Their callers own them and may destroy them later, when TakeApart must not reach for this
    // context.
    for (Made& each : _unfilled) each.service->_context = nullptr;
    _life.End();
}

void Context::DisposeAll() {
    auto services = _services;
    for (Service* service : services | std::views::reverse) service->DisposeOnce();
}

void Context::Keep(Made made) {
    made.service->_context = this;
    _services.push_back(made.service);
    _new.push_back(std::move(made));
}

void Context::Adopt(Service& component) {
    auto found = std::ranges::find(_unfilled, &component, &Made::service);
    if (found == _unfilled.end()) return;  // it is bound already, or lives its own life
    Keep(std::move(*found));
    _unfilled.erase(found);
}

void Context::Start() {
    // All fields are filled before anything is told or initialized, so a missing required service
    // throws while the batch is still whole.
    for (const Made& each : _new) Fill(each);
    for (const Made& each : _unfilled) Fill(each);
    for (const Made& each : std::exchange(_unfilled, {})) each.service->_context = nullptr;
    bool wasInstalling = std::exchange(_isInstalling, false);

    auto ordered = InOrderOfUse(std::exchange(_new, {}));
    // Keep appends to both lists, so this batch is the tail of _services. If A, bound before B,
    // uses B, the tail A, B becomes B, A, and A is disposed first.
    std::ranges::copy(ordered, _services.end() - std::ssize(ordered));
    for (Service* service : ordered) service->TellInjected();
    if (wasInstalling) OnInstalled(ordered);
    for (Service* service : ordered) {
        if (service->IsLeaving()) continue;
        service->_isInitialized = true;
        Guard(*service, "Initialize", [&] { service->Initialize(); });
    }
}

std::vector<Service*> Context::InOrderOfUse(std::vector<Made> made) const {
    std::vector<Service*> ordered;
    auto order = [&](this auto& order, Made& each) -> void {
        if (std::exchange(each.isOrdered, true)) return;  // which ends a circle, too
        for (InjectedField* field : each.fields) {
            // A ready instance or a service outside this batch is not found here, and does not
            // affect the order.
            auto used = std::ranges::find(made, Look(field->_need.id).service, &Made::service);
            if (used != made.end()) order(*used);
        }
        ordered.push_back(each.service);
    };
    for (Made& each : made) order(each);
    return ordered;
}

Service& Context::Make(Service* (*make)(), std::string_view name) {
    Making making;
    Service& component = *make();
    Made made{&component, name, std::move(making.fields)};
    // Bindings may still be added while installing, so the fields wait for Start.
    if (_isInstalling) {
        component._context = this;
        _unfilled.push_back(std::move(made));
        return component;
    }
    try {
        Fill(made);
    } catch (...) {
        component.DestroyNow();
        throw;
    }
    return component;
}

void Context::Fill(const Made& made) const {
    for (InjectedField* field : made.fields) {
        const Need& need = field->_need;
        Binding found = Look(need.id);
        if (!found.as && need.isRequired) {
            auto name = need.name.empty() ? "" : fmt::format(" \"{}\"", need.name);
            throw std::runtime_error(fmt::format("{} needs {}{}, which nothing binds", made.name, need.type, name));
        }
        field->_service = found.as;
        field->_life = found.life;
    }
    made.service->_isFilled = true;
}

Context::Binding Context::Look(TypeId id) const {
    auto found = _bindings.find(id);
    // A binding whose life has ended still hides the parent's: the result is none, not a fallback.
    if (found != _bindings.end()) return found->second.life.Holds() ? found->second : Binding{};
    return _parent ? _parent->Look(id) : Binding{};
}

}  // namespace engine
