#pragma once
/// SDL and OpenGL. They are opened when the first window is, so a run without one neither loads nor needs them. Inside
/// this namespace their functions are called as ever; one that is not listed here does not link.
#define GL_GLEXT_PROTOTYPES
#define SDL_MAIN_HANDLED
#include <GL/glcorearb.h>
#include <SDL2/SDL.h>

// clang-format off
#define WINDOW_SDL_FUNCTIONS(F) \
    F(SDL_CreateWindow) F(SDL_DestroyWindow) F(SDL_GL_CreateContext) F(SDL_GL_DeleteContext) F(SDL_GL_GetProcAddress) \
    F(SDL_GL_SetAttribute) F(SDL_GL_SetSwapInterval) F(SDL_GL_SwapWindow) F(SDL_GameControllerClose) \
    F(SDL_GameControllerName) F(SDL_GameControllerOpen) F(SDL_GetCurrentDisplayMode) \
    F(SDL_GetDisplayMode) F(SDL_GetError) F(SDL_GetNumDisplayModes) F(SDL_GetWindowSize) F(SDL_Init) \
    F(SDL_InitSubSystem) F(SDL_NumJoysticks) F(SDL_PollEvent) F(SDL_Quit) F(SDL_SetHint) F(SDL_SetHintWithPriority) \
    F(SDL_SetRelativeMouseMode) F(SDL_SetWindowFullscreen) F(SDL_SetWindowSize) F(SDL_ShowCursor) \
    F(SDL_WarpMouseInWindow) \
    F(SDL_GetClipboardText) F(SDL_free) F(SDL_GetWindowDisplayIndex) F(SDL_StartTextInput) F(SDL_StopTextInput) \
    F(SDL_GetKeyFromScancode) F(SDL_GetKeyName) F(SDL_ShowSimpleMessageBox) F(SDL_HasScreenKeyboardSupport) \
    F(SDL_SetTextInputRect) F(SDL_ShowWindow) F(SDL_PumpEvents) F(SDL_GetDisplayUsableBounds) \
    F(SDL_GetWindowBordersSize) F(SDL_SetWindowPosition) F(SDL_SetWindowIcon) F(SDL_CreateRGBSurfaceWithFormatFrom) \
    F(SDL_FreeSurface) F(SDL_GetWindowFlags) F(SDL_GetWindowPosition) F(SDL_MaximizeWindow) F(SDL_GetNumVideoDisplays) \
    F(SDL_GetMouseState) F(SDL_GetGlobalMouseState) F(SDL_JoystickGetDeviceInstanceID)
#define WINDOW_GL_FUNCTIONS(F) \
    F(glAttachShader) F(glBindBuffer) F(glBindFramebuffer) F(glBindRenderbuffer) F(glBindTexture) F(glBindVertexArray) \
    F(glBlendFuncSeparate) F(glBlitFramebuffer) F(glBufferData) F(glClear) F(glClearColor) F(glCompileShader) \
    F(glCreateProgram) F(glCreateShader) F(glDeleteBuffers) F(glDeleteFramebuffers) F(glDeleteProgram) \
    F(glDeleteRenderbuffers) F(glDeleteShader) F(glDeleteTextures) F(glDeleteVertexArrays) F(glDepthMask) F(glDisable) \
    F(glDrawArrays) F(glDrawElements) F(glEnable) F(glEnableVertexAttribArray) F(glFinish) F(glFlush) F(glFramebufferRenderbuffer) \
    F(glFramebufferTexture2D) F(glFrontFace) F(glGenBuffers) F(glGenFramebuffers) F(glGenRenderbuffers) \
    F(glGenTextures) F(glGenVertexArrays) F(glGetProgramiv) \
    F(glGetShaderInfoLog) F(glGetString) F(glGetUniformLocation) F(glLinkProgram) F(glPixelStorei) F(glReadPixels) \
    F(glRenderbufferStorageMultisample) F(glScissor) F(glShaderSource) F(glTexImage2D) \
    F(glTexParameteri) F(glTexParameteriv) F(glTexSubImage2D) F(glUniform1f) F(glUniform2fv) F(glUniform3fv) F(glUniform4fv) \
    F(glUniformMatrix4fv) F(glUseProgram) F(glVertexAttribPointer) F(glViewport) F(glActiveTexture) F(glDrawBuffer) \
    F(glReadBuffer) F(glUniform1i)
// clang-format on

namespace window {

// NOLINTNEXTLINE(bugprone-macro-parentheses): the argument is the declared name
#define WINDOW_DECLARE(name) inline decltype(&::name) name = nullptr;
WINDOW_SDL_FUNCTIONS(WINDOW_DECLARE)
WINDOW_GL_FUNCTIONS(WINDOW_DECLARE)
#undef WINDOW_DECLARE

/// Both throw, saying what is missing. OpenGL needs a current context.
void OpenSdl();
void OpenGl();

}  // namespace window
