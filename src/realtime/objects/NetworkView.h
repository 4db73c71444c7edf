#pragma once
#include "realtime/objects/NetworkStream.h"

namespace realtime {

class NetworkObjects;

/// The clients that run a remote call. If the caller is one of them, it runs the method inside `Call`. A buffered call
/// is repeated for players who join while the object exists.
enum class CallTarget { All, Others, MasterClient, AllBuffered, OthersBuffered };

/// Gives an object the same identity on all clients of a room. Its ids, owner and data are set before the object wakes.
/// A view that was not created by NetworkObjects has the id 0, is "mine" and runs its calls locally.
class NetworkView : public engine::Component {
public:
    int ViewId() const { return _viewId; }
    /// The id of the view at the root of the object that this one was made with.
    int InstantiationId() const { return _instantiationId; }
    const Array& InstantiationData() const { return _instantiationData; }
    int CreatorActorNumber() const;

    /// 0 for a room object that no player owns.
    int OwnerActorNumber() const { return _ownerActorNumber; }
    engine::Ref<Player> OwningPlayer() const;
    bool IsRoomView() const { return _isRoomView; }
    /// Whether this client owns the object, or is the master client and the object has no owner. Once the room has been
    /// left, the last value stays.
    bool IsMine() const { return _isMine; }
    /// How many seconds behind the clock a copy is to be shown now: as many as given, and more if its updates come
    /// later. Changes gradually, so that the copy runs a little slower or faster for a while and never jumps.
    double CopyLag(double atLeast);
    /// Makes a player the owner of the whole room object; 0 returns it to the room. False for a player's own object,
    /// and unless this client is the owner or the master.
    bool TransferOwnership(int actorNumber);

    /// Calls a method that a component of this object lists in REMOTE_CALLS or OPEN_REMOTE_CALLS.
    void Call(const std::string& method, CallTarget target, Array arguments = {});
    void Call(const std::string& method, const Player& target, Array arguments = {});

    /// Raised when the object has a new owner.
    engine::Event<> onOwnerChanged;

private:
    friend class NetworkObjects;

    void RefreshIsMine();
    bool MayCommand() const;
    void Run(const std::string& method, const Array& arguments, bool isFromOwnerOrMaster);

    engine::Ref<NetworkObjects> _objects;  ///< none once the object is no longer shared
    int _viewId = 0, _instantiationId = 0, _ownerActorNumber = 0;
    int _streamer = 0;  ///< who has sent its last update
    double _copyLag = 0, _copyLagTime = 0;
    bool _isRoomView = false;
    bool _isMine = true;
    Array _instantiationData;
    std::vector<engine::Ref<Observable>> _observed;
};

}  // namespace realtime
