#pragma once
#include "engine/interface/Anchor.h"
#include "engine/interface/Sprite.h"

/// A large picture from the resources, which is in memory only while this component is enabled.
class ResourceSprite : public engine::Component {
public:
    void Init();
    /// Loads the picture synchronously and shows it. A missing file is logged; a file that is no picture throws.
    void SetTexture(std::string name);
    void SetTexture(std::string name, float width, float height);
    /// Resizes the picture; only a sliced sprite is affected.
    void SetTextureDimensions(float width, float height);
    /// The sprite that shows the picture; null if the target object has none.
    ui::Sprite* Sprite() const { return _sprFromTex ? _sprFromTex->Get<ui::Sprite>() : nullptr; }

protected:
    void OnInjected() override;
    void OnEnabled() override;
    void OnDisabled() override;
    /// The resource path of the named picture, without a file extension.
    virtual std::string PathOf(const std::string& name) const = 0;

    engine::OptionalRef<engine::SceneObject> _sprFromTex;  // shows the picture; defaults to the owner

private:
    engine::Routine Load();
    bool Show(ui::ImagePointer picture);

    std::string _texName;
    engine::OptionalRef<ui::Anchor> _controlledAnchor;
    engine::Routine _loading;
    bool _isInited = false, _textureNotCreatedYet = true;
};
