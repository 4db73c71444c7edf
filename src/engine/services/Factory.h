#pragma once
#include "engine/core/Owned.h"
#include "engine/services/Context.h"

namespace engine {

/// Makes injected services at run time: bound with `Bind<Factory<UserVehicle, Ref<VehicleInfo>>>()`.
template <class T, class... Args> class Factory : public Service {
public:
    Owned<T> Create(Args... args) { return Owned<T>(_context->template Create<T>(std::forward<Args>(args)...)); }

private:
    Inject<Context> _context;
};

}  // namespace engine
