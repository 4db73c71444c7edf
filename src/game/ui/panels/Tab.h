#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/Services.h"

/// Identifies a tab by a value of the enumeration that the tabs' owner defines.
class TabKey {
public:
    template <engine::NamedEnum Enum> TabKey(Enum value)
        : _type(engine::IdOf<Enum>()), _value(std::int64_t(value)), _name(engine::NameOf(value)) {}
    /// The key as a value of `Enum`; throws if it belongs to another enumeration.
    template <engine::NamedEnum Enum> Enum As() const {
        if (_type != engine::IdOf<Enum>()) engine::ThrowMissing(engine::NameOfType<Enum>());
        return Enum(_value);
    }
    std::string_view Name() const { return _name; }
    bool operator==(const TabKey&) const = default;

private:
    engine::TypeId _type;
    std::int64_t _value;
    std::string_view _name;
};

/// One tab of a tab strip. A feature's tabs derive from it and set their labels, again after each change of language.
class Tab : public engine::Component {
public:
    /// Clones the template as its sibling, and gives the new tab the key and the key's name.
    template <std::derived_from<Tab> T = Tab> static T& Create(const TabKey& key, const engine::SceneObject& model) {
        return dynamic_cast<T&>(Copy(key, model));
    }
    const std::optional<TabKey>& Room() const { return _room; }
    void SetRoom(const TabKey& room) { _room = room; }
    /// The toggle that selects this tab.
    ui::Toggle& ToggleButton() const { return *engine::Ref<ui::Toggle>(Owner().Get<ui::Toggle>()); }
    virtual void UpdateLabels() {}

protected:
    void OnInjected() override;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    std::vector<engine::Ref<ui::TextMesh>> _labels;

private:
    static Tab& Copy(const TabKey& key, const engine::SceneObject& model);

    std::optional<TabKey> _room;
};
