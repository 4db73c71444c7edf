#pragma once
#include "engine/Engine.h"
#include "engine/interface/EditKey.h"
#include "engine/interface/Hand.h"
#include "engine/interface/Rect.h"

namespace ui {

class Canvas;
class TouchItem;

/// An object of the interface that can be seen now.
struct Seen {
    engine::SceneObject* object;
    Rect clip;                       // in the world: what lies beyond is cut off
    float alpha;                     // with that of all objects above
    std::pair<int, float> nearness;  // its sorting order, and its depth from the back
};

/// The interface on the screen, with its input from fingers, mouse and keyboard. Its units make every screen at least
/// 1920 wide and 1080 high, the origin is in the middle.
class Interface : public engine::Service {
public:
    /// The screen that all is laid out for.
    static constexpr glm::vec2 NATIVE_SIZE{1920, 1080};

    const glm::vec2& Size() const { return _size; }
    /// The screen in the world.
    Rect Extents() const { return Rect::Around({0, 0}, _size); }
    /// The new size of the window or device in pixels. What keeps to the screen's edges has moved when it returns.
    void SetPixels(const glm::vec2& pixels);
    engine::Event<> onResize;

    /// From the back to the front: by canvas, depth and place in the tree.
    const std::vector<Seen>& WhatIsSeen();
    /// The uppermost item at a point.
    TouchItem* Find(const glm::vec2& point);

    /// The mouse is a finger, too. Of several fingers only the first counts, unless they are allowed.
    /// On a slow machine, the press may have been noted some frames ago.
    void Press(int finger, const glm::vec2& point, const PressTime& press = Hand::Note());
    void Move(int finger, const glm::vec2& point);
    void Release(int finger);
    void Hover(const glm::vec2& point);
    /// Whether the player means the item with a press: the rule of docs/scenes.md. A key aims at no point.
    bool IsMeant(const TouchItem& item, const PressTime& press, const std::optional<glm::vec2>& point) const;
    /// By which clicks at one place may lie apart.
    static constexpr float SAME_PLACE = 50;
    /// Turned away from the player is positive. False: nothing of the interface lies at the point.
    bool Wheel(const glm::vec2& point, float notches);
    void AllowSeveralFingers(bool allow) { _hasSeveralFingers = allow; }
    /// Whether keys go to a text field: it was pressed last, and nothing covers it.
    bool IsTyping();
    /// Where the text field lies that was tapped and takes the keys. It calls an on-screen keyboard, while one that got
    /// the focus in another way does not.
    std::optional<Rect> TappedField();
    /// How often that field was tapped. A further tap brings back a keyboard that the player has put away.
    int FieldTaps() const { return _fieldTaps; }
    void Type(std::string_view text);
    void Edit(EditKey key);
    void Submit();
    void ClearFocus() { Focus({}); }
    /// Switching it off releases what is pressed, without clicks; until it is switched on again it ignores all fingers.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return _isEnabled; }

private:
    friend class Canvas;
    struct Finger {
        int id;
        glm::vec2 start, last;
        engine::Ref<TouchItem> item;
        bool isDragging = false;
        void Leave(bool isClick);
    };
    Finger* Of(int id);
    void Focus(const engine::Ref<TouchItem>& item);
    void Collect(engine::SceneObject& object, Rect clip, float alpha);

    glm::vec2 _size = NATIVE_SIZE;
    bool _isEnabled = true, _hasSeveralFingers = false;
    std::vector<engine::Ref<Canvas>> _canvases;
    std::vector<Seen> _seen;
    std::uint64_t _seenAt = ~0ull;
    std::vector<Finger> _fingers;
    engine::Ref<TouchItem> _hovered, _focused;
    int _fieldTaps = 0;
    struct {
        double at = -Hand::REST;
        glm::vec2 point{0};
        engine::Ref<TouchItem> item;
    } _meant;  // the last press that was
};

/// What lies below it is on the screen, over the canvases of lower order. Its size is the screen's.
/// Disabled, it shows nothing, while all below it goes on working.
class Canvas final : public engine::Component {
public:
    int Order() const { return _order; }

protected:
    void OnInjected() override;

private:
    engine::Inject<Interface> _interface;
    int _order = 0;
};

}  // namespace ui
