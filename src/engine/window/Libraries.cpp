#include "engine/window/Libraries.h"

#include <dlfcn.h>

#include "engine/core/SharedLibrary.h"

namespace window {

void OpenSdl() {
    static void* const library = dlopen("libSDL2-2.0.so.0", RTLD_NOW);
    if (!library) throw std::runtime_error("SDL2 is not installed");
#define TAKE(name) engine::TakeFunction(name, dlsym(library, #name), #name);
    WINDOW_SDL_FUNCTIONS(TAKE)
#undef TAKE
}

void OpenGl() {
#define TAKE(name) engine::TakeFunction(name, SDL_GL_GetProcAddress(#name), #name);
    WINDOW_GL_FUNCTIONS(TAKE)
#undef TAKE
}

}  // namespace window
