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

/// A word, or all between two quotes. "10,20" is one word; only a comma before a blank ends one.
std::string TakeWord(std::string_view& row) {
    bool isQuoted = Skip(row, '"');
    auto end = row.find_first_of(isQuoted ? "\"" : " =:");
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
    /// Where it reads, for what it refuses. Inside of a part, that is where the part is used.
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
    SceneObject& parent;
    Where where;
    std::vector<SceneObject*> tops = {};
    std::vector<Made> components = {};
    std::vector<Template> templates = {};       // that it has read
    std::vector<std::string> partsInside = {};  // of which it reads now

    /// The text of a part or a template goes on with the object that names it.
    void Read(std::string_view text, SceneObject* part, bool isFile) {
        std::vector<std::pair<std::size_t, SceneObject*>> above;  // with their indentation
        for (bool isFirst = true; !text.empty();) {
            auto row = TakeRow(text);
            where.line += isFile;
            if (IsBlank(row)) continue;
            auto indentation = row.find_first_not_of(' ');
            while (!above.empty() && above.back().first >= indentation) above.pop_back();
            SceneObject* made = std::exchange(isFirst, false) ? part : nullptr;
            if (part && !made && above.empty()) Refuse("a template has one uppermost object");
            above.emplace_back(indentation,
                               &ReadObject(row, above.empty() ? parent : *above.back().second, made, isFile));
        }
        if (tops.empty()) Refuse("there is no object");
    }

    /// Makes an object, or goes on with one. Returns where those below it belong.
    SceneObject& ReadObject(std::string_view row, SceneObject& above, SceneObject* made, bool isFile) {
        Entry entry = TakeEntry(row);
        if (isFile) where.object = entry.name;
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
        return *inside;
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
        auto* content = made.Below("content");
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

    bool SetField(Made& made, std::string_view field, const std::string& value) {
        if (field == "enabled" && ReadText(made.component._isEnabled, value)) return true;
        const Member* member = made.component._class->Find(field);
        if (!member || !member->type) return false;
        if (member->type->read && !member->type->read(member->field(made.component), value))
            Refuse("{}.{} cannot be \"{}\"", made.component._class->name, field, value);
        made.fields.emplace_back(field, value);
        return true;
    }

    /// A field of a part is that of the first who has one so named: its object, then those below.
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
                if (member.type && !member.type->read) Link(made, member);
        }
    }
    void Link(const Made& made, const Member& member) {
        auto given =
            std::ranges::find(made.fields | std::views::reverse, member.name, [](auto& field) { return field.first; });
        bool isGiven = given != made.fields.rend();
        std::string path = isGiven ? given->second : member.name;
        void* field = member.field(made.component);
        if (member.type->bind) {
            if (isGiven && !member.type->bind(field, made.component.Owner(), path))
                Refuse("{}.{}: nobody above has a method {}", made.component._class->name, member.name, path);
            return;
        }
        if (isGiven && path == "none") return;
        if (!isGiven) std::ranges::replace(path, '.', '/');
        SceneObject* target = isGiven ? Nearest(made.component.Owner(), path) : made.component.Owner().Below(path);
        if (!target && !isGiven && member.type->isOptional) return;
        if (!target || !member.type->point(field, *target))
            Refuse("{}.{} finds nobody fitting at \"{}\"", made.component._class->name, member.name, path);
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
