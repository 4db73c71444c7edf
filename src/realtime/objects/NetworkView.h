#pragma once
#include "realtime/objects/NetworkStream.h"

namespace realtime {

class NetworkObjects;

/// Who runs a remote call. The caller, if he is among them, runs it inside the call. A buffered call also reaches
/// those who join while the object lives.
enum class CallTarget { All, Others, MasterClient, AllBuffered, OthersBuffered };

/// Makes its object the same one on all clients of a room. All that it tells is set before the object wakes. A view
/// that NetworkObjects has not made has the id 0, is "mine" and runs its calls locally.
class NetworkView : public engine::Component {
public:
    int ViewId() const { return _viewId; }
    /// The id of the view at the root of the object that this one was made with.
    int InstantiationId() const { return _instantiationId; }
    const Array& InstantiationData() const { return _instantiationData; }
    int CreatorActorNumber() const;

    /// 0 for a room object that no player holds.
    int OwnerActorNumber() const { return _ownerActorNumber; }
    engine::Ref<Player> OwningPlayer() const;
    bool IsRoomView() const { return _isRoomView; }
    /// This client owns the object, or is the master while nobody does. Outside its room it keeps its last answer.
    bool IsMine() const { return _isMine; }
    /// Hands the whole object to a player; 0 returns a room object. False unless this client is owner or master.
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

    engine::Ref<NetworkObjects> _objects;  ///< none once the view is silent
    int _viewId = 0, _instantiationId = 0, _ownerActorNumber = 0;
    bool _isRoomView = false;
    bool _isMine = true;
    Array _instantiationData;
    std::vector<engine::Ref<Observable>> _observed;
};

}  // namespace realtime
