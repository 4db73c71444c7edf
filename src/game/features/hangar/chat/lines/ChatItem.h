#pragma once

#include "engine/interface/Ui.h"
#include "game/common/identity/Player.h"

class Avatar;
class ChatPage;
class GameData;

/// A line of a chat page. Most lines are about a player: they show the name, level and picture, and open a menu.
class ChatItem : public engine::Component {
public:
    const NV::Models::Player& Player() const { return _player; }
    /// Shows the invite button while the local player can invite this line's player to their squad.
    void RefreshRequestInSquadButton();

protected:
    void OnEnabled() override { RefreshRequestInSquadButton(); }
    void Init(const NV::Models::Player& player);
    ChatPage& ParentChatPage() const;

    engine::OptionalRef<ui::TextMesh> _nameLabel;

private:
    void ShowMenu(ui::TouchItem::Sender clicked);
    void InviteToSquad();

    engine::Inject<GameData> _gameData;
    engine::OptionalRef<ui::TextMesh> _lblUserLevel;
    engine::OptionalRef<Avatar> _avatar;
    engine::OptionalRef<engine::SceneObject> _requestInSquad;
    float _maxNickMeshXBound = 313;
    NV::Models::Player _player;
};
