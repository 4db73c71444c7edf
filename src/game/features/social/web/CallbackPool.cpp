/*
 * Ties requests sent to the web page to the actions that run on its replies. GetCallback lends a
 * free record, the caller sets its action and passes its id to the page, and CallbackHandler finds
 * the record by that id and runs the action. A disposable record then returns to the queue, while
 * a permanent one stays out of it. The dictionary owns the records and the queue points into it,
 * so the two must be emptied together.
 */
#include "game/features/social/web/CallbackPool.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"

using engine::Json;
using Novaru::Core::Analysis::Log;

COMPONENT(SceneSingleton<CallbackPool>);
COMPONENT(CallbackPool, _initializeAtStart, _initPoolSize, _warningOnCallbackExceedLimit, _callbackLimit);

void CallbackPool::OnStart() {
    if (_initializeAtStart) initialize();
}

void CallbackPool::initialize() {
    // A filled dictionary marks the pool as built. Rebuilding would destroy records that callers
    // still refer to.
    if (_callbackDict.empty()) InitCallbackQueue();
}

void CallbackPool::InitCallbackQueue() {
    if (_initPoolSize < 1) return Log::Error("pool size must be greater than 0", true);
    _callbackQueue.clear();
    _callbackDict.clear();
    for (int made = 0; made < _initPoolSize; ++made) EnqueCallback(CreateNewCallback());
}

Callback& CallbackPool::CreateNewCallback() {
    // Counts the record about to be made: with a limit of 10, the warning starts at the tenth. It
    // does not stop the creation.
    const auto currentPoolSize = std::ssize(_callbackDict) + 1;
    if (_warningOnCallbackExceedLimit && currentPoolSize >= _callbackLimit)
        engine::LogWarning(
            "total amount of callback is {}\n probably you forget to destroy some permanent callback \n if you want to "
            "increase amount of callback limit change [callbackLimit] in  CallbackPool \n If you want to disable this "
            "check, please make  [warningOnCallbackExceedLimit] = false",
            currentPoolSize);
    // Copying keeps the id and does not advance the counter, so key and record agree. A std::map
    // never moves its elements, which keeps the queue's pointers and the returned reference valid.
    const Callback made;
    return _callbackDict.emplace(made.id, made).first->second;
}

Callback& CallbackPool::GetCallback(CallbackType type) {
    if (_callbackQueue.empty()) EnqueCallback(CreateNewCallback());
    Callback& callback = *_callbackQueue.front();
    _callbackQueue.pop_front();
    callback.Reset();
    callback.type = type;
    // An UNKNOWN record is still handed out, but CallbackHandler will not return it to the queue.
    if (type == CallbackType::UNKNOWN) engine::LogInfo("Wrong callbackType{}", engine::NameOf(type));
    return callback;
}

Callback* CallbackPool::Find(const Json& id) {
    // The bare id is wrapped in an object because JsonPrefs reads by key. Ids start at 0, so the
    // default of -1 matches no record.
    const auto found = _callbackDict.find(JsonPrefs(Json::Object({{"id", id}})).ValueLong("id", -1));
    if (!id.IsNull() && found != _callbackDict.end()) return &found->second;
    engine::LogWarning("The web page names the callback {}, which does not exist", id.ToText());
    return nullptr;
}

void CallbackPool::CallbackHandler(const std::string& answer) {
    engine::LogInfo("callbackHandler fired with resutlString: \n{}", ExcerptWithoutSecrets(answer));
    const Json fields = Json::TryParse(answer).value_or(Json());
    Callback* callback = Find(fields["id"]);
    if (!callback) return;

    engine::LogInfo("callbackId={}", callback->id);
    if (callback->action) callback->action(fields["object"], *callback);
    else engine::LogInfo("callback {} is empty", callback->id);
    if (callback->type != CallbackType::DISPOSABLE) return;
    // Queued again only after its action has run, so a GetCallback made inside the action cannot
    // be given this same record.
    callback->Reset();
    EnqueCallback(*callback);
}

void CallbackPool::SetMailruEventId(const std::string& parameters) {
    engine::LogInfo("setMailruEventId params={}", parameters);
    const Json fields = Json::TryParse(parameters).value_or(Json());
    if (Callback* callback = Find(fields["callbackId"]))
        callback->mailruEventId = JsonPrefs(fields).ValueLong("mailruEventId");
}
