#pragma once
#include "engine/Engine.h"
#include "game/common/collections/CachedValue.h"

namespace ui {
class Font;
class TextInput;
class TextMesh;
}  // namespace ui

/// Keeps a label in the player's language. The target is the label or the input hint on the agent's own object,
/// otherwise the first label below it.
class LabelLocalizationAgent : public engine::Component {
public:
    /// The letter case that the text is converted to.
    NAMED_ENUM_MEMBER(Formatting, int, None, FirstUppercase, AllUppercase, AllLowercase)

    /// Gives the child at this path an agent, unless it has one.
    static void LocalizeTranformChild(engine::SceneObject* parent, std::string_view path, std::string key = {});

    /// The key of the text; defaults to the object's name.
    const std::string& Key() const { return _key.empty() ? Name() : _key; }
    void SetKey(std::string key);
    /// Sets the text that replaces the placeholder "%%0".
    void SetParameter(std::string parameter);
    /// Switches automatic localization on or off; while it is off, the label is not changed.
    void SetAutoLocalizationState(bool isOn) { _enabledAutoLoc = isOn; }
    void LocalizeLabel();

protected:
    void OnWake() override;
    void OnDestroyed() override;
    virtual std::string GetLocalizedString() const;
    const ui::Font* GetFont() const;

private:
    static std::string DeleteParameters(std::string_view text);
    void FindLabel();
    engine::Flow RegisterWhenLoaded();
    std::string LookUp() const;

    std::string _key;
    bool _ignoreParameters = false;
    Formatting _formating = Formatting::None;
    bool _isUpperCase = false;
    bool _enabledAutoLoc = true;

    std::optional<std::string> _parameter;
    CachedValue<std::string> _cachedParameter;
    engine::Ref<ui::TextMesh> _textMesh;
    engine::Ref<ui::TextInput> _textInput;
    bool _isInited = false;
};
