#pragma once
#include "game/features/events/EventInfo.h"
#include "game/state/catalogue/consumables/VehicleEffect.h"
#include "realtime/types/Value.h"

// A payload's name lists its fields; BattleEvents.h says what they mean in each event. Each payload has its own byte
// order, on which other clients rely.

/// The payload of an event that carries no data.
struct EventInfo_SimpleEvent : EventInfoOf<EventInfo_SimpleEvent> {
    void Layout(auto&) const {}
};

/// A boolean.
struct EventInfo_B : EventInfoOf<EventInfo_B> {
    explicit EventInfo_B(bool bool1 = false) : bool1(bool1) {}
    void Layout(this auto& self, auto& wire) { wire.template Little<std::uint8_t>(self.bool1); }
    std::string ToString() const override;
    auto Values() const { return std::tie(bool1); }

    bool bool1;
};

/// A float; never sent over the network.
struct EventInfo_F : EventInfoOf<EventInfo_F> {
    explicit EventInfo_F(float float1 = 0) : float1(float1) {}
    void Layout(this auto& self, auto& wire) { wire.template Little<float>(self.float1); }
    std::string ToString() const override;
    auto Values() const { return std::tie(float1); }

    float float1;
};

/// An integer.
struct EventInfo_I : EventInfoOf<EventInfo_I> {
    explicit EventInfo_I(int int1 = 0) : int1(int1) {}
    void Layout(this auto& self, auto& wire) { wire.template Little<std::int32_t>(self.int1); }
    std::string ToString() const override;
    auto Values() const { return std::tie(int1); }

    int int1;
};

/// Two integers.
struct EventInfo_II : EventInfoOf<EventInfo_II> {
    explicit EventInfo_II(int int1 = 0, int int2 = 0) : int1(int1), int2(int2) {}
    void Layout(this auto& self, auto& wire) { wire.template Big<std::int32_t>(self.int1, self.int2); }
    std::string ToString() const override;
    auto Values() const { return std::tie(int1, int2); }

    int int1, int2;
};

/// An integer and a boolean.
struct EventInfo_IB : EventInfoOf<EventInfo_IB> {
    explicit EventInfo_IB(int int1 = 0, bool bool1 = false) : int1(int1), bool1(bool1) {}
    void Layout(this auto& self, auto& wire) { wire.template Big<std::int32_t>(self.int1, self.bool1); }
    std::string ToString() const override;
    auto Values() const { return std::tie(int1, bool1); }

    int int1;
    bool bool1;
};

/// Two integers and a boolean.
struct EventInfo_IIB : EventInfoOf<EventInfo_IIB> {
    explicit EventInfo_IIB(int int1 = 0, int int2 = 0, bool bool1 = false) : int1(int1), int2(int2), bool1(bool1) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Big<std::int32_t>(self.int1, self.int2);
        wire.template Big<std::uint8_t>(self.bool1);
    }
    std::string ToString() const override;
    auto Values() const { return std::tie(int1, int2, bool1); }

    int int1, int2;
    bool bool1;
};

/// Two integers and a double.
struct EventInfo_IID : EventInfoOf<EventInfo_IID> {
    explicit EventInfo_IID(int int1 = 0, int int2 = 0, double dbl1 = 0) : int1(int1), int2(int2), dbl1(dbl1) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Big<std::int32_t>(self.int1, self.int2);
        wire.template Little<double>(self.dbl1);
    }

    int int1, int2;
    double dbl1;
};

/// Three integers.
struct EventInfo_III : EventInfoOf<EventInfo_III> {
    explicit EventInfo_III(int int1 = 0, int int2 = 0, int int3 = 0) : int1(int1), int2(int2), int3(int3) {}
    void Layout(this auto& self, auto& wire) { wire.template Big<std::int32_t>(self.int1, self.int2, self.int3); }
    std::string ToString() const override;
    auto Values() const { return std::tie(int1, int2, int3); }

    int int1, int2, int3;
};

/// Four integers.
struct EventInfo_IIII : EventInfoOf<EventInfo_IIII> {
    explicit EventInfo_IIII(int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0)
        : int1(int1), int2(int2), int3(int3), int4(int4) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Big<std::int32_t>(self.int1, self.int2, self.int3, self.int4);
    }
    std::string ToString() const override;

    int int1, int2, int3, int4;
};

/// A boolean and four integers.
struct EventInfo_BIIII : EventInfoOf<EventInfo_BIIII> {
    explicit EventInfo_BIIII(bool bool1 = false, int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0)
        : bool1(bool1), int1(int1), int2(int2), int3(int3), int4(int4) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<std::int32_t>(self.bool1, self.int1, self.int2, self.int3, self.int4);
    }

    bool bool1;
    int int1, int2, int3, int4;
};

/// An integer and a vector.
struct EventInfo_IV : EventInfoOf<EventInfo_IV> {
    explicit EventInfo_IV(int int1 = 0, glm::vec3 vector = {}) : int1(int1), vector(vector) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<std::int32_t>(self.int1);
        wire.template Little<float>(self.vector.x, self.vector.y, self.vector.z);
    }
    auto Values() const { return std::tie(int1, vector); }

    int int1;
    glm::vec3 vector;
};

/// Two integers and a vector; never sent over the network.
struct EventInfo_IIV : EventInfoOf<EventInfo_IIV> {
    explicit EventInfo_IIV(int int1 = 0, int int2 = 0, glm::vec3 vector = {})
        : int1(int1), int2(int2), vector(vector) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<std::int32_t>(self.int1, self.int2);
        wire.template Little<float>(self.vector.x, self.vector.y, self.vector.z);
    }

    int int1, int2;
    glm::vec3 vector;
};

/// Three integers and a vector.
struct EventInfo_IIIV : EventInfoOf<EventInfo_IIIV> {
    explicit EventInfo_IIIV(int int1 = 0, int int2 = 0, int int3 = 0, glm::vec3 vector = {})
        : int1(int1), int2(int2), int3(int3), vector(vector) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<std::int32_t>(self.int1, self.int2, self.int3);
        wire.template Little<float>(self.vector.x, self.vector.y, self.vector.z);
    }

    int int1, int2, int3;
    glm::vec3 vector;
};

/// Four integers and a vector.
struct EventInfo_IIIIV : EventInfoOf<EventInfo_IIIIV> {
    explicit EventInfo_IIIIV(int int1 = 0, int int2 = 0, int int3 = 0, int int4 = 0, glm::vec3 vector = {})
        : int1(int1), int2(int2), int3(int3), int4(int4), vector(vector) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<std::int32_t>(self.int1, self.int2, self.int3, self.int4);
        wire.template Little<float>(self.vector.x, self.vector.y, self.vector.z);
    }
    auto Values() const { return std::tie(int1, int2, int3, int4, vector); }

    int int1, int2, int3, int4;
    glm::vec3 vector;
};

/// A vector.
struct EventInfo_V : EventInfoOf<EventInfo_V> {
    explicit EventInfo_V(glm::vec3 vector = {}) : vector(vector) {}
    void Layout(this auto& self, auto& wire) {
        wire.template Little<float>(self.vector.x, self.vector.y, self.vector.z);
    }

    glm::vec3 vector;
};

/// A 2D vector; never sent over the network.
struct EventInfo_V2 : EventInfoOf<EventInfo_V2> {
    explicit EventInfo_V2(glm::vec2 vector = {}) : vector(vector) {}
    void Layout(this auto& self, auto& wire) { wire.template Little<float>(self.vector.x, self.vector.y); }

    glm::vec2 vector;
};

/// A string.
struct EventInfo_S : EventInfoOf<EventInfo_S> {
    explicit EventInfo_S(std::string str1 = {}) : str1(std::move(str1)) {}
    void Layout(this auto& self, auto& wire) { wire.Text(self.str1, std::endian::little); }

    std::string str1;
};

/// A player's id and an effect on that player's unit. The effect's icon is not serialized.
struct EventInfo_IE : EventInfo {
    explicit EventInfo_IE(int int1 = 0, VehicleEffect effect = {}) : int1(int1), effect(effect) {}
    realtime::Bytes Serialize() const override;
    void Deserialize(realtime::ByteView bytes) override;
    auto Values() const { return std::tie(int1, effect); }

    int int1;
    VehicleEffect effect;
};

/// A list of arbitrary values, serialized in the realtime client's own format.
struct EventInfo_U : EventInfo {
    explicit EventInfo_U(realtime::Array objects = {}) : objects(std::move(objects)) {}
    realtime::Bytes Serialize() const override;
    void Deserialize(realtime::ByteView bytes) override;
    int Length() const { return int(objects.size()); }
    auto& operator[](this auto& self, std::size_t index) { return self.objects.at(index); }

    realtime::Array objects;
};

template <class T> struct PayloadRange {
    using Payload = T;
    int end;
};

/// The payload that an id's number selects: the first whose `end` lies above it. Other clients rely on this table.
inline constexpr std::tuple PAYLOAD_RANGES{
    PayloadRange<EventInfo_I>(10),     PayloadRange<EventInfo_SimpleEvent>(200), PayloadRange<EventInfo_I>(300),
    PayloadRange<EventInfo_II>(400),   PayloadRange<EventInfo_IV>(500),          PayloadRange<EventInfo_III>(600),
    PayloadRange<EventInfo_IIIV>(700), PayloadRange<EventInfo_S>(800),           PayloadRange<EventInfo_IIII>(900),
    PayloadRange<EventInfo_B>(1000),   PayloadRange<EventInfo_IID>(1100),        PayloadRange<EventInfo_IE>(1200),
    PayloadRange<EventInfo_IB>(1300),  PayloadRange<EventInfo_IIIIV>(1400),      PayloadRange<EventInfo_BIIII>(1500),
    PayloadRange<EventInfo_U>(1700),   PayloadRange<EventInfo_IIB>(1800),        PayloadRange<EventInfo_V>(1900),
};

/// Whether the event carries this type of payload.
template <class Payload> constexpr bool Carries(EventId id) {
    // These events are never sent to other players, so their payload need not follow their number.
    if (id == EventId::ExperienceAcquired) return std::same_as<Payload, EventInfo_F>;
    if (id == EventId::TurretKilled) return std::same_as<Payload, EventInfo_I>;
    if (id == EventId::TankHealthChanged) return std::same_as<Payload, EventInfo_II>;
    return std::apply(
        [id](auto... range) {
            bool isCarried = false;
            (void)((int(id) < range.end &&
                    ((isCarried = std::same_as<Payload, typename decltype(range)::Payload>), true)) ||
                   ...);
            return isCarried;
        },
        PAYLOAD_RANGES);
}

/// The payload that a handler's argument is made of: the payload itself, the one value in it, or a record of
/// BattleEvents.h, whose `EVENTS` name the payload.
template <class T> struct PayloadBehind {
    using Type = std::remove_cvref_t<decltype(T::EVENTS[0])>::Carried;
};
template <std::derived_from<EventInfo> T> struct PayloadBehind<T> {
    using Type = T;
};
template <> struct PayloadBehind<int> {
    using Type = EventInfo_I;
};
template <> struct PayloadBehind<bool> {
    using Type = EventInfo_B;
};
template <> struct PayloadBehind<float> {
    using Type = EventInfo_F;
};

/// The id of an event that carries `T`, in any of those forms. Another id does not compile.
template <class T> class EventOf {
public:
    using Carried = T;
    consteval EventOf(EventId id) : _id(id) {
        bool fits = false;
        if constexpr (requires { T::EVENTS; }) {
            for (const EventId own : T::EVENTS) fits = fits || own == id;
        } else fits = Carries<typename PayloadBehind<T>::Type>(id);
        if (!fits) throw "this event carries something else";
    }
    constexpr operator EventId() const { return _id; }

private:
    EventId _id;
};
