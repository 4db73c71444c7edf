#pragma once
#include <fmt/format.h>

#include <ranges>

#include "engine/scene/SceneObject.h"

/// In the .cpp of a component, outside of namespaces: makes it known to scene texts, with the fields and methods that
/// they may name: COMPONENT(LampSwitch, _lamp, _fadeSeconds, OnClick);
#define COMPONENT(Class, ...)                                                                                          \
    template struct engine::Registration<                                                                              \
        Class,                                                                                                         \
        engine::OverridesOf<decltype(&Class::OnPhysicsStep), decltype(&Class::OnFrame), decltype(&Class::OnLateFrame)> \
            __VA_OPT__(, ENGINE_MEMBERS(Class, __VA_ARGS__))>
/// What the object's owner and the room's master may call from afar: REMOTE_CALLS(SoldierController, Death, Respawn);
#define REMOTE_CALLS(Class, ...) \
    template struct engine::RemoteCalls<Class, engine::Caller::OwnerOrMaster, ENGINE_MEMBERS(Class, __VA_ARGS__)>
/// What every player in the room may call from afar.
#define OPEN_REMOTE_CALLS(Class, ...) \
    template struct engine::RemoteCalls<Class, engine::Caller::AnyPlayer, ENGINE_MEMBERS(Class, __VA_ARGS__)>
/// Before the COMPONENT line: the parts of a record inside a field: RECORD(Shop::Button, label, icon);
/// A scene text adds one to a list of them with a row below the object: `+ buttons label=lblBuy icon=sprBuy`.
#define RECORD(Type, ...)                                           \
    template <> struct engine::PartsOf<Type> {                      \
        using List = MemberList<ENGINE_MEMBERS(Type, __VA_ARGS__)>; \
    }

#define ENGINE_MEMBERS(Class, ...) ENGINE_EXPAND(ENGINE_MEMBER(Class, __VA_ARGS__))
#define ENGINE_MEMBER(Class, member, ...) \
    &Class::member __VA_OPT__(, ENGINE_NEXT_MEMBER ENGINE_PARENTHESES(Class, __VA_ARGS__))
#define ENGINE_NEXT_MEMBER() ENGINE_MEMBER
#define ENGINE_PARENTHESES ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__

namespace engine {

template <auto... Members> struct MemberList {};
template <class T> struct PartsOf {
    using List = void;
};

// ---- fields: values are read from text, references point at objects

bool ReadText(std::string& value, std::string_view text);
bool ReadText(bool& value, std::string_view text);
bool ReadText(std::int32_t& value, std::string_view text);
bool ReadText(float& value, std::string_view text);
bool ReadText(double& value, std::string_view text);
bool ReadText(glm::vec2& value, std::string_view text);
bool ReadText(glm::vec3& value, std::string_view text);
bool ReadText(glm::vec4& value, std::string_view text);
template <NamedEnum T> bool ReadText(T& value, std::string_view text) {
    auto found = FromName<T>(text);
    if (found) value = *found;
    return found.has_value();
}
/// "a,b,c"; nothing is an empty list.
template <class T> requires requires(T& each, std::string_view text) { ReadText(each, text); }
bool ReadText(std::vector<T>& values, std::string_view text) {
    values.clear();
    for (auto word : std::views::split(text, ','))
        if (!ReadText(values.emplace_back(), std::string_view(word))) return false;
    return true;
}

template <class T> bool Point(Ref<T>& field, SceneObject& target) {
    if constexpr (std::same_as<T, SceneObject>) field = &target;
    else field = target.Get<T>();
    return bool(field);
}
template <class T> bool Point(std::vector<Ref<T>>& field, SceneObject& target) {
    Ref<T> added;
    if (Point(added, target)) field.push_back(added);
    return bool(added);
}

/// None for an object that was not copied.
Object* FindCopy(const Object* original, const Copies& copies);
template <class T> void Redirect(Ref<T>& field, const Copies& copies) {
    if (auto* copy = FindCopy(dynamic_cast<const Object*>(field.Get()), copies)) field = dynamic_cast<T*>(copy);
}
template <class T> void Redirect(std::vector<Ref<T>>& field, const Copies& copies) {
    for (auto& each : field) Redirect(each, copies);
}

bool Bind(HandlerField& field, SceneObject& from, std::string_view method);
void Redirect(HandlerField& field, const Copies& copies);

template <class T> concept IsRecord = !std::is_void_v<typename PartsOf<T>::List>;
template <class T> constexpr bool IsRecordList = false;
template <IsRecord T> constexpr bool IsRecordList<std::vector<T>> = true;

template <class T> constexpr FieldType DescribeType();
template <class T> inline constexpr FieldType TYPE = DescribeType<T>();

/// Calls `add(name, type, find)` for a field, or for each field in a record. The path leads to it from a `From`,
/// which is a T.
template <class From, class T, auto... Path> void ForEachField(std::string_view name, const auto& add) {
    using Field = std::remove_reference_t<decltype((std::declval<T&>().*....*Path))>;
    if constexpr (IsRecord<Field>) {
        [&]<auto... Part>(MemberList<Part...>) {
            (ForEachField<From, T, Path..., Part>(
                 fmt::format("{}{}{}", name, name.empty() ? "" : ".", NameInPath(PathOfMember<Part>())), add),
             ...);
        }(typename PartsOf<Field>::List{});
    } else if constexpr (std::is_pointer_v<From>) {
        add(name, TYPE<Field>, [](From from) -> void* { return &((*static_cast<T*>(from)).*....*Path); });
    } else {
        add(name, TYPE<Field>, [](From from) -> void* { return &(static_cast<T&>(from).*....*Path); });
    }
}

template <IsRecord T> const std::vector<RecordList::Field>& FieldsOf() {
    static const auto FIELDS = [] {
        std::vector<RecordList::Field> fields;
        ForEachField<void*, T>("", [&](std::string_view name, const FieldType& type, void* (*of)(void*)) {
            fields.push_back({std::string(name), &type, of});
        });
        return fields;
    }();
    return FIELDS;
}
template <IsRecord T> inline constexpr RecordList RECORDS{
    FieldsOf<T>, [](void* list) { return static_cast<std::vector<T>*>(list)->size(); },
    [](void* list, std::size_t index) -> void* { return &static_cast<std::vector<T>*>(list)->at(index); },
    [](void* list) { static_cast<std::vector<T>*>(list)->emplace_back(); }};
void CopyRecords(const RecordList& records, void* to, const void* from, const Copies& copies);

template <class T> constexpr FieldType DescribeType() {
    FieldType type;
    constexpr bool isReference = requires(T& field, SceneObject& target) { Point(field, target); };
    if constexpr (IsRecordList<T>) {
        type.records = &RECORDS<typename T::value_type>;
    } else if constexpr (isReference) {
        type.point = [](void* field, SceneObject& target) { return Point(*static_cast<T*>(field), target); };
        if constexpr (std::ranges::range<T>) type.isList = type.isOptional = true;
        else type.isOptional = std::same_as<T, OptionalRef<typename T::Target>>;
    } else if constexpr (std::same_as<T, HandlerField>) {
        type.bind = [](void* field, SceneObject& from, std::string_view method) {
            return Bind(*static_cast<T*>(field), from, method);
        };
    } else {
        type.read = [](void* field, std::string_view text) { return ReadText(*static_cast<T*>(field), text); };
    }
    type.copy = [](void* to, const void* from, const Copies& copies) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
        if constexpr (IsRecordList<T>) CopyRecords(RECORDS<typename T::value_type>, to, from, copies);
        if constexpr (isReference || std::same_as<T, HandlerField>) Redirect(*static_cast<T*>(to), copies);
    };
    return type;
}

// ---- methods

template <class T, class Variant> constexpr bool IsAlternativeOf = false;
template <class T, class... Each> constexpr bool IsAlternativeOf<T, std::variant<Each...>> =
    (std::same_as<T, Each> || ...);

template <class T> std::optional<T> ReadArgument(const Value& value) {
    if constexpr (NamedEnum<T>) {
        auto* number = std::get_if<std::int32_t>(&value);
        return number ? FromNumber<T>(*number) : std::nullopt;
    } else if constexpr (requires { typename T::Target; }) {
        auto* object = std::get_if<Ref<Object>>(&value);
        auto* found = object ? dynamic_cast<typename T::Target*>(object->Get()) : nullptr;
        return found ? std::optional<T>(found) : std::nullopt;
    } else if constexpr (IsAlternativeOf<T, Value>) {
        auto* found = std::get_if<T>(&value);
        return found ? std::optional(*found) : std::nullopt;
    } else {
        auto* box = std::get_if<Boxed>(&value);
        auto* found = box ? std::any_cast<T>(&box->content) : nullptr;
        return found ? std::optional<T>(*found) : std::nullopt;
    }
}

template <class T, auto Method> bool CallWith(Component& target, Arguments given) {
    using Traits = MethodTraits<decltype(Method)>;
    if (given.size() != Traits::COUNT) return false;
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
        std::tuple read{ReadArgument<std::tuple_element_t<I, typename Traits::Values>>(given[I])...};
        if (!(std::get<I>(read).has_value() && ...)) return false;
        static_cast<void>((static_cast<T&>(target).*Method)(*std::get<I>(read)...));
        return true;
    }(std::make_index_sequence<Traits::COUNT>{});
}

// ---- registration

template <class T, auto M> void AddMember(ComponentClass& type, Caller caller = Caller::Local) {
    constexpr std::string_view NAME = NameInPath(PathOfMember<M>());
    if constexpr (std::is_member_function_pointer_v<decltype(M)>) {
        type.AddMethod(NAME, &CallWith<T, M>, caller);
    } else {
        ForEachField<Component&, T, M>(
            NAME, [&](std::string_view name, const FieldType& field, auto find) { type.AddField(name, field, find); });
    }
}

template <class... Methods> struct OverridesOf {
    static constexpr Overrides VALUE{!std::same_as<Methods, void (Component::*)()>...};
};

template <class T, class OverridesOfT, auto... Members> struct Registration {
    static const bool IS_DONE;
};
template <class T, class OverridesOfT, auto... Members>
const bool Registration<T, OverridesOfT, Members...>::IS_DONE = [] {
    Service* (*make)() = nullptr;
    if constexpr (!std::is_abstract_v<T>) make = []() -> Service* { return new T; };
    auto& type = ComponentClass::Register(typeid(T), FullNameOfType<T>(), make, OverridesOfT::VALUE);
    (AddMember<T, Members>(type), ...);
    return true;
}();

template <class T, Caller Who, auto... Methods> struct RemoteCalls {
    static const bool IS_DONE;
};
template <class T, Caller Who, auto... Methods> const bool RemoteCalls<T, Who, Methods...>::IS_DONE = [] {
    (AddMember<T, Methods>(ComponentClass::Record(typeid(T)), Who), ...);
    return true;
}();

}  // namespace engine
