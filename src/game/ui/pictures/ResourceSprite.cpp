/*
 * Ties a named picture to the enabled state of its component. Enabling starts an asynchronous
 * load, disabling stops it and puts a shared white square in the picture's place, and setting a
 * name loads synchronously. Both ways of loading end in `Show`, which clears the flag that says a
 * load is still due.
 */
#include "game/ui/pictures/ResourceSprite.h"

#include "engine/interface/look/Pictures.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/ui/buttons/RuntimeTools.h"

COMPONENT(ResourceSprite, _texName, _sprFromTex, _controlledAnchor);

using Novaru::Helpers::RuntimeTools::RuntimeTools;

static const ui::ImagePointer& WhiteSquare() {
    static const ui::ImagePointer white = ui::LoadPicture("Common/white");
    return white;
}

void ResourceSprite::OnInjected() {
    if (!_sprFromTex) _sprFromTex = &Owner();
}

void ResourceSprite::Init() {
    if (std::exchange(_isInited, true)) return;
    if (_controlledAnchor) _controlledAnchor->Update();
    if (!Sprite()) Novaru::Core::Analysis::Log::Error(RuntimeTools::GetFullPathOnScene(&Owner()), true);
}

void ResourceSprite::OnEnabled() {
    Init();
    // The flag is already clear if `SetTexture` succeeded while the component was disabled; the
    // picture then only has to be made visible.
    if (!_textureNotCreatedYet) return _sprFromTex->SetActive(true);
    if (!_texName.empty()) _loading = Load();
}

void ResourceSprite::OnDisabled() {
    _loading.Stop();
    // Makes the next enabling load the picture again, since the sprite gives it up below.
    _textureNotCreatedYet = true;
    if (auto* sprite = Sprite(); sprite && sprite->Image()) sprite->SetImage(WhiteSquare());
}

engine::Routine ResourceSprite::Load() { Show(co_await ui::LoadPictureAsync(PathOf(_texName))); }

void ResourceSprite::SetTexture(std::string name) {
    Init();
    // Without this, a pending load could finish later and replace the picture set here.
    _loading.Stop();
    if (!_textureNotCreatedYet && name == _texName) return _sprFromTex->SetActive(true);
    _texName = std::move(name);
    // Stays set if the load fails, so that the same name is tried again by the next call or
    // enabling.
    _textureNotCreatedYet = true;
    if (!Show(ui::LoadPicture(PathOf(_texName)))) DT::LogError("{0}", Name());
}

bool ResourceSprite::Show(ui::ImagePointer picture) {
    if (!picture) {
        DT::LogError("SpriteFromRes. Cant find texture {0}", "Assets/Resources/" + PathOf(_texName));
        return false;
    }
    _textureNotCreatedYet = false;
    if (auto* sprite = Sprite()) sprite->SetImage(std::move(picture));
    _sprFromTex->SetActive(true);
    return true;
}

void ResourceSprite::SetTexture(std::string name, float width, float height) {
    SetTexture(std::move(name));
    SetTextureDimensions(width, height);
}

void ResourceSprite::SetTextureDimensions(float width, float height) {
    Init();
    if (auto* sprite = Sprite(); sprite && sprite->IsSliced()) _sprFromTex->SetSize({width, height});
}
