#pragma once
#include "engine/Engine.h"
#include "game/common/scene/SceneSingleton.h"
#include "game/features/social/web/Callback.h"

/// Hands out the numbered callbacks by which a web host's page answers the game. Records live as long as the pool.
class CallbackPool : public SceneSingleton<CallbackPool> {
public:
    /// Builds the pool unless it is built already.
    void initialize();
    void InitCallbackQueue();

    /// The oldest free record, or a new one.
    ::Callback& GetCallback(CallbackType type);
    ::Callback& CreateNewCallback();
    void EnqueCallback(::Callback& callback) { _callbackQueue.push_back(&callback); }

    /// Removes a permanent record's action. The record is not reused, as the page may still send events to its id.
    static void releasePermanentCallback(::Callback& callback) { callback.action = {}; }

    /// The page's answer: {"id": 3, "object": ...}. One for an unknown id is dropped.
    void CallbackHandler(const std::string& answer);
    /// The page's note of an event that it has registered: {"callbackId": 3, "mailruEventId": 7}.
    void SetMailruEventId(const std::string& parameters);

protected:
    void OnStart() override;

private:
    ::Callback* Find(const engine::Json& id);

    bool _initializeAtStart = false;
    int _initPoolSize = 5;
    bool _warningOnCallbackExceedLimit = true;
    int _callbackLimit = 10;

    std::map<std::int64_t, ::Callback> _callbackDict;
    std::deque<::Callback*> _callbackQueue;  // the free records
};
