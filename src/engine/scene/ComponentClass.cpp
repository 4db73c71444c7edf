#include "engine/scene/ComponentClass.h"

#include <cxxabi.h>
#include <fmt/format.h>

#include <stdexcept>
#include <typeindex>

#include "engine/core/Log.h"
#include "engine/scene/Registration.h"
#include "engine/text/PlainNumber.h"

namespace engine {

namespace {
struct Registry {
    std::unordered_map<std::type_index, ComponentClass> byType;
    std::unordered_multimap<std::string_view, const std::type_info*> byName;
};
Registry& All() {
    static auto& all = *new Registry;  // static objects of many files fill it
    return all;
}

/// The base that leads to Component, as the compiler wrote it down for dynamic_cast.
const std::type_info* BaseOf(const std::type_info& type) {
    auto leads = [](const std::type_info& base) { return base == typeid(Component) || BaseOf(base); };
    if (auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type))
        return leads(*single->__base_type) ? single->__base_type : nullptr;
    if (auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
        for (auto& base : std::span(several->__base_info, several->__base_count))
            if (leads(*base.__base_type)) return base.__base_type;
    return nullptr;
}

bool Call(Component& target, std::string_view method, Arguments arguments, Caller caller) {
    auto admits = [&](const Member& member) {
        return member.caller == caller || (member.caller == Caller::AnyPlayer && caller == Caller::OwnerOrMaster);
    };
    for (auto& member : ComponentClass::Of(typeid(target)).members)
        if (member.call && member.name == method && admits(member)) return member.call(target, arguments);
    return false;
}
}  // namespace

ComponentClass& ComponentClass::Record(const std::type_info& type) { return All().byType[type]; }

ComponentClass& ComponentClass::Register(const std::type_info& type, std::string_view fullName, Service* (*make)(),
                                         Overrides overrides) {
    auto& added = Record(type);
    added.fullName = fullName;
    added.name = WithoutScope(fullName);
    All().byName.emplace(added.name, &type);
    added.make = make;
    added.overrides = overrides;
    return added;
}

void ComponentClass::AddField(std::string_view name, const FieldType& type, void* (*field)(Component&)) {
    members.push_back({.name = std::string(name), .type = &type, .field = field});
}

void ComponentClass::AddMethod(std::string_view name, bool (*call)(Component&, Arguments), Caller caller) {
    members.push_back({.name = std::string(name), .call = call, .caller = caller});
}

const ComponentClass& ComponentClass::Of(const std::type_info& type) {
    auto& found = Record(type);
    if (found.name.empty()) throw std::runtime_error(fmt::format("{} has no COMPONENT line", NameOf(type)));
    if (found.hasBaseMembers) return found;
    const std::type_info* base = BaseOf(type);
    while (Record(*base).name.empty() && NameOf(*base).contains('<')) base = BaseOf(*base);  // a template needs no line
    if (*base != typeid(Component)) {
        auto& inherited = Of(*base).members;
        found.members.insert(found.members.end(), inherited.begin(), inherited.end());
    }
    found.hasBaseMembers = true;
    return found;
}

const ComponentClass& ComponentClass::Named(std::string_view name) {
    std::string ending;
    for (char letter : name) ending += letter == '.' ? "::" : std::string(1, letter);
    const std::type_info* found = nullptr;
    for (auto [each, end] = All().byName.equal_range(WithoutScope(ending)); each != end; ++each) {
        auto fullName = fmt::format("::{}", Record(*each->second).fullName);
        if (name.starts_with('.') ? fullName != ending : !fullName.ends_with("::" + ending)) continue;
        if (found && !Record(*each->second).make) continue;  // an abstract one cannot be meant
        if (found && Record(*found).make) throw std::runtime_error(fmt::format("two components are named {}", name));
        found = each->second;
    }
    if (!found) throw std::runtime_error(fmt::format("there is no component {}", name));
    return Of(*found);
}

const Member* ComponentClass::Find(std::string_view member) const {
    auto found = std::ranges::find(members, member, &Member::name);
    return found == members.end() ? nullptr : &*found;
}

bool CallByName(Component& target, std::string_view method, Arguments arguments) {
    return Call(target, method, arguments, Caller::Local);
}
bool CallRemotely(Component& target, std::string_view method, Arguments arguments, Caller caller) {
    return caller != Caller::Local && Call(target, method, arguments, caller);
}

Object* FindCopy(const Object* original, const Copies& copies) {
    auto found = copies.find(original);
    return found == copies.end() ? nullptr : found->second;
}

void CopyRecords(const RecordList& records, void* to, const void* from, const Copies& copies) {
    for (std::size_t i = 0; i < records.count(to); ++i)
        for (const RecordList::Field& field : records.fields())
            field.type->copy(field.of(records.at(to, i)), field.of(records.at(const_cast<void*>(from), i)), copies);
}

// ---- handlers that scene texts name

bool Bind(HandlerField& field, SceneObject& from, std::string_view method) {
    for (auto* object = &from; object; object = object->Parent())
        for (Component* component : object->Components()) {
            const Member* found = ComponentClass::Of(typeid(*component)).Find(method);
            if (!found || !found->call) continue;
            field._target = component;
            field._method = method;
            return true;
        }
    return false;
}

void Redirect(HandlerField& field, const Copies& copies) { Redirect(field._target, copies); }

void HandlerField::operator()(Object& sender) const {
    if (!_target) return;
    Guard(*_target, _method, [&] {
        const Value SENDER = Ref<Object>(&sender);
        if (!CallByName(*_target, _method, {&SENDER, 1}) && !CallByName(*_target, _method))
            LogError("{} does not take {}", _method, NameOf(typeid(sender)));
    });
}

// ---- fields as text

static bool ReadNumbers(std::span<float> numbers, std::string_view text) {
    for (float& number : numbers) {
        auto part = text.substr(0, text.find_first_of(" ,"));
        if (!ReadPlainNumber(number, part)) return false;
        text.remove_prefix(std::min(part.size() + 1, text.size()));
    }
    return text.empty();
}
bool ReadText(std::int32_t& value, std::string_view text) { return ReadPlainNumber(value, text); }
bool ReadText(float& value, std::string_view text) { return ReadPlainNumber(value, text); }
bool ReadText(double& value, std::string_view text) { return ReadPlainNumber(value, text); }
bool ReadText(glm::vec2& value, std::string_view text) { return ReadNumbers({&value.x, 2}, text); }
bool ReadText(glm::vec3& value, std::string_view text) { return ReadNumbers({&value.x, 3}, text); }
bool ReadText(glm::vec4& value, std::string_view text) { return ReadNumbers({&value.x, 4}, text); }
bool ReadText(std::string& value, std::string_view text) {
    value = text;
    return true;
}
bool ReadText(bool& value, std::string_view text) {
    value = text == "true";
    return value || text == "false";
}

}  // namespace engine
