/*
 * Converts the contents of object events to and from plain arrays, in which a field is known by
 * its position alone. ToValue and Read of a type therefore have to list the same fields in the
 * same order. Reading first checks the shape through ReadFields, and for a creation also the
 * ranges, and gives none instead of a half-filled result.
 */
#include "realtime/wire/ObjectEvents.h"

namespace realtime {
namespace {

/// Fills the fields from an array that holds exactly their types.
template <class... Field> bool ReadFields(const Value& content, Field&... fields) {
    const auto* array = content.As<Array>();
    if (!array || array->size() != sizeof...(fields)) return false;
    auto next = array->begin();
    const auto read = [&]<class T>(T& field) {
        const T* value = next++->template As<T>();
        if (value) field = *value;
        return value != nullptr;
    };
    // The fold runs from left to right and stops at the first element of a wrong type. The fields
    // before it are overwritten by then, so callers must drop the object on false.
    return (read(fields) && ...);
}

bool IsPlace(glm::vec3 position, glm::quat rotation) {
    constexpr float TOLERANCE = 0.01f;
    // One sum covers all three coordinates: NaN and infinity spoil it, and so does a coordinate
    // like 1e20, whose square overflows a float. A NaN in the rotation fails the comparison.
    return std::isfinite(glm::dot(position, position)) && std::abs(glm::length(rotation) - 1) < TOLERANCE;
}

}  // namespace

std::optional<ObjectCreation> ObjectCreation::Read(const Value& content) {
    ObjectCreation read;
    if (!ReadFields(content, read.instantiationId, read.viewCount, read.owner, read.isRoomObject, read.templatePath,
                    read.position, read.rotation, read.data))
        return std::nullopt;

    // The last condition keeps all views within their creator's block of ids. Id 299,990 with 10
    // views passes, as 99,990 + 10 is 100,000 and the last id is 299,999; an eleventh view would
    // take 300,000, which belongs to actor 3.
    const bool hasIds = read.instantiationId > 0 && read.instantiationId < ACTOR_LIMIT * VIEW_IDS_PER_ACTOR &&
                        read.viewCount > 0 && read.viewCount <= MAX_VIEWS &&
                        read.instantiationId % VIEW_IDS_PER_ACTOR + read.viewCount <= VIEW_IDS_PER_ACTOR;
    if (!hasIds || !IsPlace(read.position, read.rotation)) return std::nullopt;
    return read;
}

Value ObjectCreation::ToValue() const {
    return Array{instantiationId, viewCount, owner, isRoomObject, templatePath, position, rotation, data};
}

std::optional<HandOver> HandOver::Read(const Value& content) {
    HandOver read;
    return ReadFields(content, read.viewId, read.owner) ? std::optional(read) : std::nullopt;
}

Value HandOver::ToValue() const { return Array{viewId, owner}; }

std::optional<RemoteCall> RemoteCall::Read(const Value& content) {
    RemoteCall read;
    if (!ReadFields(content, read.viewId, read.method, read.arguments)) return std::nullopt;
    return read;
}

Value RemoteCall::ToValue() const { return Array{viewId, method, arguments}; }

std::optional<StreamUpdates> StreamUpdates::Read(const Value& content) {
    constexpr std::size_t FIELDS = 3;
    const auto* array = content.As<Array>();
    // The time comes first, then three elements for each update, so 7 elements hold 2 updates. An
    // empty array has remainder 0 and never reaches front().
    const auto* time = array && array->size() % FIELDS == 1 ? array->front().As<double>() : nullptr;
    if (!time || !std::isfinite(*time)) return std::nullopt;

    StreamUpdates read{*time};
    read.updates.reserve(array->size() / FIELDS);
    for (auto next = array->begin() + 1; next != array->end(); next += FIELDS) {
        const auto *viewId = next[0].As<int>(), *stream = next[1].As<int>();
        const auto* values = next[2].As<Array>();
        if (!viewId || !stream || !values) return std::nullopt;
        read.updates.push_back({*viewId, *stream, values});
    }
    return read;
}

Array StreamUpdates::Begin(double time, Array spare) {
    // Replaces whatever the spare array held, so that its memory can serve again.
    spare.assign(1, time);
    return spare;
}

// Appends exactly the three elements that Read expects for an update, to a content that came from
// Begin.
void StreamUpdates::Add(Array& content, int viewId, int stream, Array values) {
    content.emplace_back(viewId);
    content.emplace_back(stream);
    content.emplace_back(std::move(values));
}

}  // namespace realtime
