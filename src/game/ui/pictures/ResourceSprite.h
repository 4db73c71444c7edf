#pragma once
#include "engine/interface/Anchor.h"
#include "engine/interface/Sprite.h"

/// A large picture from the resources, which is in memory only while this component is enabled.
class ResourceSprite : public engine::Component {
public:
    void Init();
    /// Loads and shows it inside the call. One that is missing is logged; a file that is no picture throws.
    void SetTexture(std::string name);
    void SetTexture(std::string name, float width, float height);
    /// Only a sliced sprite takes them.
    void SetTextureDimensions(float width, float height);
    /// None if the object that shall show the picture has no sprite.
    ui::Sprite* Sprite() const { return _sprFromTex ? _sprFromTex->Get<ui::Sprite>() : nullptr; }

protected:
    void OnInjected() override;
    void OnEnabled() override;
    void OnDisabled() override;
    /// In the resources, without an ending.
    virtual std::string PathOf(const std::string& name) const = 0;

    engine::OptionalRef<engine::SceneObject> _sprFromTex;  // none: its own object

private:
    engine::Routine Load();
    bool Show(ui::ImagePointer picture);

    std::string _texName;
    engine::OptionalRef<ui::Anchor> _controlledAnchor;
    engine::Routine _loading;
    bool _isInited = false, _textureNotCreatedYet = true;
};
