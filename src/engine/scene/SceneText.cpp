#include <fmt/format.h>

#include <map>
#include <ranges>
#include <stdexcept>

#include "engine/scene/Layers.h"
#include "engine/scene/Registration.h"
#include "engine/scene/Template.h"

namespace engine {

namespace {
template <class... Args> [[noreturn]] void Refuse(fmt::format_string<Args...> text, Args&&... args) {
    throw std::runtime_error(fmt::format(text, std::forward<Args>(args)...));
}

bool Skip(std::string_view& row, char letter) {
    row.remove_prefix(std::min(row.find_first_not_of(' '), row.size()));
    bool isThere = row.starts_with(letter);
    row.remove_prefix(isThere);
    return isThere;
}

/// A word, or all between two quotes of either kind. "10,20" is one word; only a comma before a blank ends one.
std::string TakeWord(std::string_view& row) {
    const char quote = Skip(row, '"') ? '"' : Skip(row, '\'') ? '\'' : '\0';
    const bool isQuoted = quote != '\0';
    auto end = isQuoted ? row.find(quote) : row.find_first_of(" =:");
    if (isQuoted && end == row.npos) Refuse("a quote is not closed");
    std::string word(row.substr(0, end));
    if (!isQuoted && word.ends_with(',')) word.pop_back();
    row.remove_prefix(std::min(word.size() + isQuoted, row.size()));
    return word;
}

/// An object or a component with its fields: LampSwitch fadeSeconds=2 caption="Hello, you"
struct Entry {
    std::string name;
    std::vector<std::pair<std::string, std::string>> fields;
};
Entry TakeEntry(std::string_view& row) {
    Entry entry{TakeWord(row), {}};
    while (!row.empty() && !Skip(row, ':') && !Skip(row, ',')) {
        if (Skip(row, '#')) return row = {}, entry;
        std::string field = TakeWord(row);
        if (!Skip(row, '=')) Refuse("{} has no value", field);
        entry.fields.emplace_back(field, TakeWord(row));
    }
    return entry;
}

/// The text of each part, by its name. Never destroyed, as the table of components.
auto& parts = *new std::map<std::string, std::string, std::less<>>;

std::string_view TakeRow(std::string_view& text) {
    auto row = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(row.size() + 1, text.size()));
    return row.substr(0, row.find_last_not_of(" \r") + 1);
}
bool IsBlank(std::string_view row) { return row.empty() || row[row.find_first_not_of(' ')] == '#'; }

/// Appends a row's continuation lines, which begin with "|". A list continues after its comma. Returns their number.
int TakeContinuations(std::string_view& text, std::string& row) {
    for (int count = 0;; ++count) {
        auto rest = text, next = TakeRow(rest);
        if (!Skip(next, '|')) return count;
        next.remove_prefix(std::min(next.find_first_not_of(' '), next.size()));
        row.append(row.ends_with(',') ? "" : " ").append(next);
        text = rest;
    }
}

/// A field of one component or record.
struct Field {
    const FieldType* type = nullptr;
    void* value = nullptr;
};

/// Finds a field by its name, which can lead into lists of records: "panels.2.key". Has no type if there is no such
/// field.
Field FindField(const auto& members, std::string_view name, const auto& valueOf);

Field FindInRecord(const RecordList& records, void* list, std::string_view name) {
    std::int32_t index = 0;
    auto dot = name.find('.');
    if (dot == name.npos || !ReadText(index, name.substr(0, dot)) || std::size_t(index) >= records.count(list))
        return {};
    void* record = records.at(list, std::size_t(index));
    return FindField(records.fields(), name.substr(dot + 1), [record](auto& field) { return field.of(record); });
}

Field FindField(const auto& members, std::string_view name, const auto& valueOf) {
    for (const auto& member : members) {
        if (!member.type || !name.starts_with(member.name)) continue;
        std::string_view rest = name.substr(member.name.size());
        if (rest.empty()) return {member.type, valueOf(member)};
        if (member.type->records && rest.starts_with('.'))
            return FindInRecord(*member.type->records, valueOf(member), rest.substr(1));
    }
    return {};
}
}  // namespace

void SceneObject::DefineParts(std::string_view text) {
    std::string* part = nullptr;
    while (!text.empty()) {
        auto row = TakeRow(text), rest = row;
        if (IsBlank(row)) continue;
        if (!row.starts_with(' ')) *(part = &parts[TakeWord(rest)]) = {};
        if (part) part->append(row).append("\n");
    }
}

struct SceneObject::Loading {
    /// The present position, for errors. Inside a part, it is the place where the part is used.
    struct Where {
        std::string_view file;
        int line = 0;
        std::string object = {};
    };
    struct Made {
        Where where;
        Component& component;
        std::vector<std::pair<std::string, std::string>> fields;
    };
    /// A row that others may stand below.
    struct Level {
        SceneObject *object, *inside;                // the second is where objects below it belong
        std::size_t firstComponent, componentCount;  // that its row has made
        std::string record = {};                     // "panels.2.", if the row is one
        std::size_t indentation = 0;
    };
    SceneObject& parent;
    Where where;
    std::vector<SceneObject*> tops = {};
    std::vector<Made> components = {};
    std::vector<Template> templates = {};       // that it has read
    std::vector<std::string> partsInside = {};  // of which it reads now

    /// The text of a part or a template continues the object that names it.
    void Read(std::string_view text, SceneObject* part, bool isFile) {
        std::vector<Level> above;
        for (bool isFirst = true; !text.empty();) {
            std::string whole(TakeRow(text));
            where.line += isFile;
            if (IsBlank(whole)) continue;
            int continuations = TakeContinuations(text, whole);
            std::string_view row = whole;
            auto indentation = row.find_first_not_of(' ');
            while (!above.empty() && above.back().indentation >= indentation) above.pop_back();
            SceneObject* made = std::exchange(isFirst, false) ? part : nullptr;
            if (part && !made && above.empty()) Refuse("a template has one uppermost object");
            if (!above.empty() && row[indentation] == ':') made = above.back().object;  // more of its components
            if (!above.empty() && Skip(row, '+')) above.push_back(ReadRecord(row, above.back()));
            else above.push_back(ReadObject(row, above.empty() ? parent : *above.back().inside, made, isFile));
            above.back().indentation = indentation;
            if (isFile) where.line += continuations;
        }
        if (tops.empty()) Refuse("there is no object");
    }

    /// "+ panels key=World" adds a record to a list of the object, or of the record, that it stands below.
    Level ReadRecord(std::string_view row, Level level) {
        Entry entry = TakeEntry(row);
        std::string name = level.record + entry.name;
        for (Made& made : std::span(components).subspan(level.firstComponent, level.componentCount)) {
            Field list = FieldOf(made, name);
            if (!list.type || !list.type->records) continue;
            level.record = fmt::format("{}.{}.", name, list.type->records->count(list.value));
            list.type->records->append(list.value);
            for (auto& [field, value] : entry.fields)
                if (!SetField(made, level.record + field, value)) Refuse("{} has no field {}", entry.name, field);
            return level;
        }
        Refuse("there is no list {}", entry.name);
    }

    /// Creates an object, or continues an existing one.
    Level ReadObject(std::string_view row, SceneObject& above, SceneObject* made, bool isFile) {
        std::size_t firstComponent = components.size();
        Entry entry = TakeEntry(row);
        if (isFile) where.object = entry.name.empty() && made ? made->Name() : entry.name;
        if (!made) {
            made = &above.MakeObject(entry.name);
            if (&above == &parent) {
                made->_isBeingMade = true;
                tops.push_back(made);
            }
            made->Join(above);
        }
        SceneObject* inside = made;
        while (!row.empty()) {
            Entry next = TakeEntry(row);
            if (next.name.contains('/') || IsPart(next.name)) inside = &ReadPart(*made, next);
            else ReadComponent(*made, next);
        }
        for (auto& [field, value] : entry.fields)
            if (!SetOwn(*made, field, value)) Refuse("an object has no {}={}", field, value);
        return {made, inside, firstComponent, components.size() - firstComponent};
    }

    /// Inside of a part, its own name is that of a component.
    bool IsPart(const std::string& name) const {
        return parts.contains(name) && !std::ranges::count(partsInside, name);
    }

    /// A part of the look, or a template by its path. What is written below it goes into its "content", if it has one.
    SceneObject& ReadPart(SceneObject& made, const Entry& entry) {
        if (std::ranges::count(partsInside, entry.name)) Refuse("{} is made of itself", entry.name);
        std::size_t before = components.size();
        partsInside.push_back(entry.name);
        if (entry.name.contains('/')) {
            Template model = templates.emplace_back(entry.name);
            Where outer = std::exchange(where, {model.File()});
            Read(model.Text(), &made, true);
            where = outer;
        } else {
            Read(parts.at(entry.name), &made, false);
        }
        partsInside.pop_back();
        for (auto& [field, value] : entry.fields)
            if (!SetWithin(std::span(components).subspan(before), made, field, value))
                Refuse("{} has no field {}", entry.name, field);
        auto* content = made.Child("content");  // before that of a part inside of it
        if (!content) content = made.Below("content");
        return content ? *content : made;
    }

    void ReadComponent(SceneObject& on, const Entry& entry) {
        Component& component = on.Make(ComponentClass::Named(entry.name));
        components.push_back({where, component, {}});
        for (auto& [field, value] : entry.fields)
            if (!SetField(components.back(), field, value)) Refuse("{} has no field {}", entry.name, field);
    }

    static bool SetOwn(SceneObject& object, std::string_view field, std::string_view value) {
        if (field == "active") return ReadText(object._isActive, value);
        if (field == "tag") return object._tag = value, Layers::HasTag(value);
        if (field == "layer") {
            object.ForEachBelow([&](SceneObject& each) { each._layer = Layers::Named(value); });
            return object._layer >= 0;
        }
        if (!object._place.Read(field, value)) return false;
        object.Settle();
        return true;
    }

    static Field FieldOf(const Made& made, std::string_view name) {
        return FindField(made.component._class->members, name,
                         [&](auto& member) { return member.field(made.component); });
    }

    bool SetField(Made& made, std::string_view field, const std::string& value) {
        if (field == "enabled" && ReadText(made.component._isEnabled, value)) return true;
        Field found = FieldOf(made, field);
        if (!found.type || found.type->records) return false;
        if (found.type->read && !found.type->read(found.value, value))
            Refuse("{}.{} cannot be \"{}\"", made.component._class->name, field, value);
        made.fields.emplace_back(field, value);
        return true;
    }

    /// A field of a part is looked up in its object first, then in the objects below.
    /// "icon.color" is that of the icon.
    bool SetWithin(std::span<Made> within, SceneObject& object, std::string_view field, const std::string& value) {
        for (Made& made : within)
            if (&made.component.Owner() == &object && SetField(made, field, value)) return true;
        if (SetOwn(object, field, value)) return true;
        for (SceneObject* child : object.Children())
            if (SetWithin(within, *child, field, value)) return true;
        auto dot = field.find('.');
        auto* child = dot == field.npos ? nullptr : object.Below(field.substr(0, dot));
        return child && SetWithin(within, *child, field.substr(dot + 1), value);
    }

    /// A name that is given is looked for below the object, then below each one above it.
    SceneObject* Nearest(SceneObject& from, std::string_view path) const {
        if (path == "self") return &from;
        for (SceneObject* scope = &from; scope != &parent; scope = scope->_parent) {
            if (SceneObject* found = scope->Below(path)) return found;
            if (scope->_name == path) return scope;
        }
        return Find(tops, path);
    }

    /// Points the references at their objects, now that all are there.
    void Link() {
        for (Made& made : components) {
            where = made.where;
            for (const Member& member : made.component._class->members)
                if (member.type && !member.type->read)
                    Link(made, member.name, {member.type, member.field(made.component)});
        }
    }
    void Link(const Made& made, const std::string& name, const Field& field) {
        if (field.type->records) return LinkRecords(made, name, *field.type->records, field.value);
        auto given = std::ranges::find(made.fields | std::views::reverse, name, [](auto& each) { return each.first; });
        if (given == made.fields.rend()) {
            if (field.type->point) PointByOwnName(made, name, field);
        } else if (field.type->bind) {
            if (!field.type->bind(field.value, made.component.Owner(), given->second))
                Refuse("{}.{}: nobody above has a method {}", made.component._class->name, name, given->second);
        } else if (given->second != "none") {
            for (auto path : std::views::split(given->second, field.type->isList ? ',' : '\n'))
                PointAt(made, name, field, std::string_view(path));
        }
    }
    void LinkRecords(const Made& made, const std::string& name, const RecordList& records, void* list) {
        for (std::size_t i = 0; i < records.count(list); ++i)
            for (const RecordList::Field& field : records.fields())
                if (!field.type->read)
                    Link(made, fmt::format("{}.{}.{}", name, i, field.name),
                         {field.type, field.of(records.at(list, i))});
    }

    /// A reference that is not given takes the object below that bears its name, a list that object's children.
    static void PointByOwnName(const Made& made, const std::string& name, const Field& field) {
        std::string path = name;
        std::ranges::replace(path, '.', '/');
        SceneObject* target = made.component.Owner().Below(path);
        if (target && field.type->isList) return PointAtChildren(field, *target);
        bool isFound = target && field.type->point(field.value, *target);
        if (!isFound && !field.type->isOptional) RefusePath(made, name, path);
    }
    /// In a list, "lamps/*" are those children of the lamps that fit.
    void PointAt(const Made& made, const std::string& name, const Field& field, std::string_view path) const {
        bool meansChildren = field.type->isList && path.ends_with("/*");
        SceneObject* target = Nearest(made.component.Owner(), path.substr(0, path.size() - (meansChildren ? 2 : 0)));
        if (target && meansChildren) return PointAtChildren(field, *target);
        if (!target || !field.type->point(field.value, *target)) RefusePath(made, name, path);
    }
    static void PointAtChildren(const Field& field, const SceneObject& target) {
        for (SceneObject* child : target.Children()) field.type->point(field.value, *child);
    }
    [[noreturn]] static void RefusePath(const Made& made, std::string_view name, std::string_view path) {
        Refuse("{}.{} finds nobody fitting at \"{}\"", made.component._class->name, name, path);
    }
};

SceneObject& SceneObject::Load(std::string_view text, std::string_view file, const Prepare& prepare) {
    Loading loading{*this, {file}};
    bool isWhole = false;
    Finally leaveNothingHalfMade([&] {
        for (SceneObject* top : loading.tops)
            if (!isWhole) top->DestroyNow();
    });
    try {
        loading.Read(text, nullptr, true);
        loading.Link();
    } catch (const std::exception& failure) {
        auto& [name, line, object] = loading.where;
        Refuse("{}{}line {}: {}: {}", name, name.empty() ? "" : ", ", line, object, failure.what());
    }
    for (SceneObject* top : loading.tops) top->TellInjected();
    if (prepare) prepare(*loading.tops.front());
    isWhole = true;
    if (_parent || !_context->IsInstalling())  // else its container wakes them when it starts
        for (SceneObject* top : loading.tops) top->Finish();
    return *loading.tops.front();
}

}  // namespace engine
