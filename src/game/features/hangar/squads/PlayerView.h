#pragma once
#include "engine/interface/Ui.h"

class Avatar;
class PhotonPlayerModel;

/// One member's row in the squad window. A click on it opens the member's menu.
class PlayerView : public engine::Component {
public:
    const std::shared_ptr<PhotonPlayerModel>& GetPlayer() const { return _player; }
    void SetPlayer(std::shared_ptr<PhotonPlayerModel> player);
    void SetIsCaptain(bool isCaptain) { _captainIcon->SetActive(isCaptain); }

private:
    void SetReadiness(bool isReady);
    void ShowAvatar();
    void OnClick();

    engine::Ref<ui::TextMesh> _nickName, _score;
    engine::Ref<Avatar> _avatar;
    engine::Ref<engine::SceneObject> _readyIcon, _notReadyIcon, _captainIcon;
    engine::Ref<ui::TouchItem> _uIItem;
    std::shared_ptr<PhotonPlayerModel> _player;
};
