#pragma once
#include "realtime/wire/Messages.h"

/// The contents of the reserved events. Each `Read` gives none for a value of another shape.
namespace realtime {

/// A view id is its creator's actor number times this, plus a number that the creator counts up.
inline constexpr int VIEW_IDS_PER_ACTOR = 100'000;
/// The owner of a room object that no player holds.
inline constexpr int NO_OWNER = 0;

/// The content of CREATE_OBJECT. That of DESTROY_OBJECT is just a view id.
struct ObjectCreation {
    static constexpr int MAX_VIEWS = 64;
    static std::optional<ObjectCreation> Read(const Value& content);
    Value ToValue() const;

    int instantiationId = 0;  ///< the id of the first view; those of the others follow it
    int viewCount = 1;
    int owner = NO_OWNER;
    bool isRoomObject = false;
    std::string templatePath;
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    Array data;
};

/// The content of HAND_OVER.
struct HandOver {
    static std::optional<HandOver> Read(const Value& content);
    Value ToValue() const;

    int viewId = 0;
    int owner = NO_OWNER;
};

/// The content of REMOTE_CALL.
struct RemoteCall {
    static std::optional<RemoteCall> Read(const Value& content);
    Value ToValue() const;

    int viewId = 0;
    std::string method;
    Array arguments;
};

/// The content of STREAMS: all that one client wrote in one tick. The updates point into the content that was read.
struct StreamUpdates {
    struct Update {
        int viewId;
        int stream;  ///< which of the view's observed components wrote it
        const Array* values;
    };

    static std::optional<StreamUpdates> Read(const Value& content);
    /// A content is begun with the sender's shared time, and then added to.
    static Array Begin(double time, Array spare = {});
    static void Add(Array& content, int viewId, int stream, Array values);

    double time = 0;
    std::vector<Update> updates;
};

}  // namespace realtime
