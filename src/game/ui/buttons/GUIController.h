#pragma once
#include "engine/interface/controls/ScrollArea.h"

/// Routes clicks by the name of the clicked object: items below it say `click=ButtonClick`, features listen by name.
class GUIController : public engine::Component {
public:
    using Handler = engine::Callback<const std::string&>;
    using ItemHandler = engine::Callback<const std::string&, ui::TouchItem::Sender>;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Ref<GUIController> Instance;
    /// Half the size of the screen that the interface is laid out for.
    static inline float halfScreenWidth = 0;

    engine::Subscription ListenButtonClick(const std::string& name, const Handler& handler) {
        return _buttonClicks[name].Add(handler);
    }
    void RemoveButtonClickListener(const std::string& name, const Handler& handler);
    void ListenButtonClickUIItem(const std::string& name, const ItemHandler& handler);

    /// Scrolls the area for one frame towards `value` (0 to 1; add 2 to jump there). Returns the value to pass in the
    /// next frame, or -1 on arrival.
    static float ScrollPanel(ui::ScrollArea& area, float value);

    /// These return `current` if it is set; otherwise they look the path up below the parent and log a missing object.
    static engine::SceneObject* CheckReferentObject(const engine::SceneObject& parent, std::string_view path,
                                                    engine::Ref<engine::SceneObject> current);
    static Objects CheckReferentObject(const engine::SceneObject& parent, std::span<const std::string_view> paths,
                                       const Objects& current);
    template <std::derived_from<engine::Component> T>
    static T* CheckReferentObject(const engine::SceneObject& parent, std::string_view path, engine::Ref<T> current,
                                  bool verbose = true) {
        if (current) return current.Get();
        engine::SceneObject* child = Find(parent, path, verbose);
        T* component = child ? child->Get<T>() : nullptr;
        if (child && !component) LogMissingComponent(engine::NameOfType<T>(), path);
        return component;
    }

protected:
    void OnWake() override;
    void OnStart() override;

private:
    void ButtonClick(ui::TouchItem::Sender item);
    void ButtonClickUIItem(ui::TouchItem::Sender item);
    static engine::SceneObject* Find(const engine::SceneObject& parent, std::string_view path, bool verbose);
    static void LogMissingComponent(std::string_view type, std::string_view path);

    std::unordered_map<std::string, engine::Event<const std::string&>> _buttonClicks;
    std::unordered_map<std::string, engine::Event<const std::string&, ui::TouchItem::Sender>> _buttonClicksUIItem;
};
