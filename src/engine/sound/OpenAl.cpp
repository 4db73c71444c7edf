#include "engine/sound/OpenAl.h"

#include <dlfcn.h>

#include "engine/core/SharedLibrary.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {
void* library = nullptr;

// NOLINTNEXTLINE(cert-dcl50-cpp): ALSA passes the parts of its text so
void IgnoreComplaint(const char*, int, const char*, int, const char*, ...) {}

/// ALSA would write ten lines to the terminal each time that it finds no device.
void SilenceAlsa() {
    void* const alsa = dlopen("libasound.so.2", RTLD_NOW);
    if (!alsa) return;
    const auto setHandler =
        reinterpret_cast<int (*)(decltype(&IgnoreComplaint))>(dlsym(alsa, "snd_lib_error_set_handler"));
    if (setHandler) setHandler(&IgnoreComplaint);
}
}  // namespace

void SetUpOpenAl() {
    // The player's own settings come first.
    setenv("ALSOFT_CONF", (Resources::FindFolder() / "speakers.conf").c_str(), false);
    setenv("ALSOFT_LOGLEVEL", "0", false);
    SilenceAlsa();
}

void LoadOpenAl() {
    if (library) return;
    library = dlopen("libopenal.so.1", RTLD_NOW);
    if (!library) throw std::runtime_error("OpenAL Soft is not installed");
#define TAKE(name) TakeFunction(name, dlsym(library, #name), #name);
    ENGINE_AL_FUNCTIONS(TAKE)
#undef TAKE
}

void UnloadOpenAl() { dlclose(std::exchange(library, nullptr)); }

}  // namespace engine
