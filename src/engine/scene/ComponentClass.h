#pragma once
#include <any>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <span>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

namespace engine {

class Component;
class SceneObject;
class Service;

/// Holds an argument of any type that Value does not list. The method must take exactly that type.
struct Boxed {
    std::any content;
};
/// An argument of a call by name.
using Value = std::variant<bool, std::int32_t, std::int64_t, float, double, std::string, glm::vec3, glm::quat,
                           Ref<Object>, Boxed>;
using Arguments = std::span<const Value>;
/// The copy of each object, by the original.
using Copies = std::unordered_map<const Object*, Object*>;

struct FieldType;

/// How scene texts and copies handle a field that is a list of records.
struct RecordList {
    struct Field {
        std::string name;
        const FieldType* type;
        void* (*of)(void* record);
    };
    const std::vector<Field>& (*fields)();
    std::size_t (*count)(void* list);
    void* (*at)(void* list, std::size_t index);
    void (*append)(void* list);
};

/// How scene texts and copies handle a field of one type.
struct FieldType {
    bool (*read)(void* field, std::string_view text) = nullptr;  // false: the text is no such value
    bool (*point)(void* field, SceneObject& target) = nullptr;   // only for references; false: not found there
    bool (*bind)(void* field, SceneObject& from, std::string_view method) = nullptr;  // only for a HandlerField
    void (*copy)(void* to, const void* from, const Copies& copies) = nullptr;
    const RecordList* records = nullptr;
    bool isOptional = false;  // a reference that may be left out
    bool isList = false;      // of references: it points at one more each time
};

/// Who makes a call by name: this program, the player who owns the object or the room's master, or any other player.
enum class Caller { Local, OwnerOrMaster, AnyPlayer };

/// A field or a method that can be found by name.
struct Member {
    std::string name;  // a part of a record: "buyButton.label"
    const FieldType* type = nullptr;
    void* (*field)(Component&) = nullptr;
    bool (*call)(Component&, Arguments) = nullptr;  // false: the arguments do not fit
    Caller caller = Caller::Local;                  // who may call the method
};

/// A method that a scene text names, as in `click=OnBuy`: that of the nearest component above that lists it.
class HandlerField {
public:
    /// Calls it with the sender, or with nothing if it takes nothing.
    void operator()(Object& sender) const;

private:
    friend bool Bind(HandlerField& field, SceneObject& from, std::string_view method);
    friend void Redirect(HandlerField& field, const Copies& copies);
    Ref<Component> _target;
    std::string _method;
};

/// Which of the callbacks of every frame a class has.
struct Overrides {
    bool onPhysicsStep = false, onFrame = false, onLateFrame = false;
};

/// What the COMPONENT line says of a class.
struct ComponentClass {
    std::string_view fullName;     // with its namespaces
    std::string_view name;         // none: there is no such line
    Service* (*make)() = nullptr;  // none: abstract
    Overrides overrides;
    std::vector<Member> members;  // with those of its bases, once it is used
    bool hasBaseMembers = false;

    const Member* Find(std::string_view member) const;
    /// Both refuse a class, or a base of it, that has no COMPONENT line.
    static const ComponentClass& Of(const std::type_info& type);
    /// Where two share a name, as many namespaces stand before it as tell them apart: "ui.Button", ".Button".
    static const ComponentClass& Named(std::string_view name);

    /// For registration.
    static ComponentClass& Record(const std::type_info& type);
    static ComponentClass& Register(const std::type_info& type, std::string_view fullName, Service* (*make)(),
                                    Overrides overrides);
    void AddField(std::string_view name, const FieldType& type, void* (*field)(Component&));
    void AddMethod(std::string_view name, bool (*call)(Component&, Arguments), Caller caller);
};

/// Calls a method that the COMPONENT line lists.
bool CallByName(Component& target, std::string_view method, Arguments arguments = {});
/// Calls a method for another player: only with the right arguments, and only what the class lists for that caller.
bool CallRemotely(Component& target, std::string_view method, Arguments arguments, Caller caller);

}  // namespace engine
