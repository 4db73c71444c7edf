#pragma once
#include "realtime/Player.h"
#include "realtime/objects/InstantiateCallback.h"

namespace realtime {

class NetworkView;

/// The sender and the time of an object's creation or of a stream update.
struct MessageInfo {
    engine::Ref<Player> sender;  ///< none if he has left
    double sentServerTime = 0;   ///< for a creation: when it arrived
    engine::Ref<NetworkView> view;
};

/// Takes the values of one update, in order.
class StreamWriter {
public:
    StreamWriter() = default;
    /// Writes into the memory of values that are no longer needed.
    explicit StreamWriter(Array spare) : _values(std::move(spare)) { _values.clear(); }

    void SendNext(Value value) { _values.push_back(std::move(value)); }
    Array Take() { return std::move(_values); }

private:
    Array _values;
};

/// Gives the values of one update, in order.
class StreamReader {
public:
    explicit StreamReader(std::span<const Value> values) : _rest(values) {}

    std::size_t Remaining() const { return _rest.size(); }
    /// Throws UnreadableBytes if the update ends or holds another type here. That drops the update.
    template <class T> const T& ReceiveNext() {
        const T* value = _rest.empty() ? nullptr : _rest.front().As<T>();
        if (!value) throw UnreadableBytes(fmt::format("the stream holds no {}", engine::NameOfType<T>()));
        _rest = _rest.subspan(1);
        return *value;
    }

private:
    std::span<const Value> _rest;
};

/// A component that streams through the NetworkView of its object, or the nearest above.
class Observable {
public:
    /// Runs 20 times a second where the view is "mine". An update without values is not sent.
    virtual void OnWriteStream(StreamWriter& stream) = 0;
    virtual void OnReadStream(StreamReader& stream, const MessageInfo& info) = 0;

protected:
    ~Observable() = default;
};

}  // namespace realtime
