#include "engine/sound/OpenAl.h"

#include <dlfcn.h>

#include <mutex>

#include "engine/core/SharedLibrary.h"
#include "engine/storage/Resources.h"

namespace engine {

void LoadOpenAl() {
    static std::once_flag isLoaded;  // a failure leaves it unset
    std::call_once(isLoaded, [] {
        // The player's own settings come first.
        setenv("ALSOFT_CONF", (Resources::FindFolder() / "speakers.conf").c_str(), false);
        void* const library = dlopen("libopenal.so.1", RTLD_NOW);
        if (!library) throw std::runtime_error("OpenAL Soft is not installed");
#define TAKE(name) TakeFunction(name, dlsym(library, #name), #name);
        ENGINE_AL_FUNCTIONS(TAKE)
#undef TAKE
    });
}

}  // namespace engine
