#include "engine/sound/OpenAl.h"

#include <dlfcn.h>

#include "engine/core/SharedLibrary.h"

namespace engine {

void LoadOpenAl() {
    static void* const library = dlopen("libopenal.so.1", RTLD_NOW);
    if (!library) throw std::runtime_error("OpenAL Soft is not installed");
#define TAKE(name) TakeFunction(name, dlsym(library, #name), #name);
    ENGINE_AL_FUNCTIONS(TAKE)
#undef TAKE
}

}  // namespace engine
