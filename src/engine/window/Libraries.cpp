#include "engine/window/Libraries.h"

#include <dlfcn.h>

#include <stdexcept>
#include <string>

namespace window {

namespace {
template <class Function> void Take(Function& function, void* address, const char* name) {
    if (!address) throw std::runtime_error(std::string("the graphics libraries lack ") + name);
    function = reinterpret_cast<Function>(address);
}
}  // namespace

void OpenSdl() {
    static void* const library = dlopen("libSDL2-2.0.so.0", RTLD_NOW);
    if (!library) throw std::runtime_error("SDL2 is not installed");
#define TAKE(name) Take(name, dlsym(library, #name), #name);
    WINDOW_SDL_FUNCTIONS(TAKE)
#undef TAKE
}

void OpenGl() {
#define TAKE(name) Take(name, SDL_GL_GetProcAddress(#name), #name);
    WINDOW_GL_FUNCTIONS(TAKE)
#undef TAKE
}

}  // namespace window
