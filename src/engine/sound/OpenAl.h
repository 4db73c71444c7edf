#pragma once
/// OpenAL Soft. It is opened with the speakers, so a run without them neither loads nor needs it. Inside this namespace
/// its functions are called as ever; one that is not listed here does not link.
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

// clang-format off
#define ENGINE_AL_FUNCTIONS(F) \
    F(alcCloseDevice) F(alcCreateContext) F(alcDestroyContext) F(alcGetIntegerv) F(alcLoopbackOpenDeviceSOFT) F(alcMakeContextCurrent) \
    F(alcOpenDevice) F(alcRenderSamplesSOFT) F(alBufferData) F(alDeleteBuffers) F(alDeleteFilters) F(alDeleteSources) \
    F(alDistanceModel) F(alFilterf) F(alFilteri) F(alGenBuffers) F(alGenFilters) F(alGenSources) F(alGetSourcei) \
    F(alListenerf) F(alSource3f) F(alSourcePlay) F(alSourcef) F(alSourcei)
// clang-format on

namespace engine {

// NOLINTNEXTLINE(bugprone-macro-parentheses): the argument is the declared name
#define ENGINE_DECLARE(name) inline decltype(&::name) name = nullptr;
ENGINE_AL_FUNCTIONS(ENGINE_DECLARE)
#undef ENGINE_DECLARE

/// On the main thread, before the first load: sets the environment from which OpenAL takes its settings.
void SetUpOpenAl();
/// Throws, saying what is missing.
void LoadOpenAl();
/// OpenAL looks for the sound servers only once. Loaded anew, it finds one that has come since.
void UnloadOpenAl();

}  // namespace engine
