/*
 * Turns each incoming platform message into a log line and then an event. Only a finished
 * authorization passes its text to listeners; the other handlers drop it.
 */
#include "game/features/social/vk/VkMessageHandler.h"

#include "game/common/logging/Log.h"

COMPONENT(VkMessageHandler);

// Callers pass fixed lines, never the message text, which keeps tokens out of the log.
static void NoteArrival(std::string_view line) { Novaru::Core::Analysis::Log::Error(line, /*isForRelease=*/true); }

VkMessageHandler& VkMessageHandler::Instance() {
    static engine::Ref<VkMessageHandler> instance;
    // The object is made under the services' root when the reference is empty, and later calls
    // return the same component.
    if (!instance)
        instance = &engine::Runtime::Current().services.Root().AddChild("VkMessageHandler").Add<VkMessageHandler>();
    return *instance;
}

void VkMessageHandler::OnAuthorizationFinished(const std::string& text) {
    NoteArrival("authorizationResult: ");
    AuthorizationFinished.Raise(text);
}

void VkMessageHandler::OnAuthorizationFailed(const std::string& /*text*/) {
    NoteArrival("AuthorizationFailed");
    AuthorizationFailed.Raise();
}

void VkMessageHandler::OnTokenUpdated(const std::string& /*text*/) {
    NoteArrival("TokenUpdated message: ");
    TokenUpdated.Raise();
}

void VkMessageHandler::OnTokenExpired(const std::string& /*text*/) {
    NoteArrival("TokenExpired message: ");
    TokenExpired.Raise();
}

void VkMessageHandler::OnInitializationFinished(const std::string& /*text*/) {
    NoteArrival("InitializationFinished message: ");
    InitializationFinished.Raise();
}
