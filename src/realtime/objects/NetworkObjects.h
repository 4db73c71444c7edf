#pragma once
#include "realtime/Ticks.h"
#include "realtime/objects/NetworkView.h"
#include "realtime/objects/StreamLag.h"
#include "realtime/wire/ObjectEvents.h"

namespace realtime {

/// The objects that a client shares with its room. Creates and destroys them in the active scene, and carries their
/// remote calls and streams.
class NetworkObjects : public engine::Service {
public:
    explicit NetworkObjects(Client& client);

    /// Creates the template's object on every client; on this one it is complete when the call returns. None, with a
    /// log line, outside a room or if the template has no NetworkView at its root.
    engine::Ref<engine::SceneObject> Instantiate(const std::string& templatePath, glm::vec3 position,
                                                 glm::quat rotation, Array data = {});
    /// Creates an object that belongs to the room, and so stays when its creator leaves. Only the master client may do
    /// that.
    engine::Ref<engine::SceneObject> InstantiateRoomObject(const std::string& templatePath, glm::vec3 position,
                                                           glm::quat rotation, Array data = {});
    /// Destroys the view's whole object on every client, on this one at the end of the frame. Once the room has been
    /// left, only here. False unless this client is its owner or the master.
    bool DestroyObject(NetworkView& view);

    engine::Ref<NetworkView> Find(int viewId) const;

private:
    friend class NetworkView;

    engine::Ref<engine::SceneObject> CreateOwn(ObjectCreation creation);
    engine::Ref<engine::SceneObject> Create(ObjectCreation& creation, bool isOwn);
    void Announce(ObjectCreation& creation, int viewCount);
    void Register(const std::vector<NetworkView*>& views, const ObjectCreation& creation);
    int TakeViewIds(int count);
    std::vector<engine::Ref<NetworkView>> ViewsOfObject(int instantiationId) const;
    engine::Ref<engine::SceneObject> Forget(int instantiationId);
    void SetOwner(int instantiationId, int owner);
    void RefreshIsMine();
    void SilenceAll();

    void OnObjectEvent(const EventData& event);
    void OnCreation(const EventData& event);
    void OnCall(const EventData& event);
    void ReadStreams(const EventData& event);
    void WriteStreamsWhenDue();
    void WriteStream(const engine::Ref<NetworkView>& view, std::size_t stream);

    engine::Ref<Client> _client;
    std::map<int, engine::Ref<NetworkView>> _views;
    int _lastCount = 0;
    std::map<int, StreamLag> _lags;  ///< by the sender's actor number
    Ticks _streamTicks;
    /// Kept from one update to the next for their memory.
    std::vector<engine::Ref<NetworkView>> _writers;
    Array _streamContent;
    std::vector<Array> _spareValues;
};

}  // namespace realtime
