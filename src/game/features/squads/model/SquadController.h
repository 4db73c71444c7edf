#pragma once
#include "game/features/squads/model/SquadModel.h"
#include "game/features/squads/model/SquadTerms.h"
#include "game/features/squads/model/SquadView.h"

/// Holds the local player's squad, and mirrors it onto a view if there is one. It knows no network.
template <class PlayerModel> class SquadController : public engine::Service {
public:
    using Player = std::shared_ptr<PlayerModel>;
    using Model = SquadModel<PlayerModel>;
    using View = SquadView<PlayerModel>;

    explicit SquadController(Player myPlayer) : _myPlayer(std::move(myPlayer)) {}

    /// The same record in every squad.
    const Player& MyPlayer() const { return _myPlayer; }
    /// Reads as none outside a squad.
    engine::Ref<Model> Squad() const { return _squad.AsRef(); }
    bool InSquad() const { return bool(_squad); }
    bool IsCaptain() const { return InSquad() && _squad->Captain() && *_squad->Captain() == *_myPlayer; }

    virtual void KickPlayer(int id) { _squad->RemovePlayer(id); }

    virtual void CreateSquad() {
        engine::Owned<Model> squad = CreateNewSquadModel();
        squad->AddPlayer(_myPlayer);
        squad->SetCaptain(_myPlayer->ID);
        SquadController::JoinSquad(std::move(squad));
    }

    /// The model already holds its captain and MyPlayer.
    virtual void JoinSquad(engine::Owned<Model> squad) {
        _squad = std::move(squad);
        LinkSquad(*_squad);
        RecalculateViewValidState();
    }

    virtual void LeaveSquad() {
        _squad = nullptr;
        if (_squadView) _squadView->Reset();
    }

    virtual void LeaveSquadWithReason(LeaveReasons reason) {
        LeaveSquad();
        OnLeaveWithReasonEvent.Raise(reason);
    }

    virtual void StartBattle(BattleStart battle) { OnBattleStarted.Raise(battle); }
    virtual void OnBattleEnded() {}

    void SetSquadView(engine::Ref<View> view) {
        _squadView = view;
        RecalculateViewValidState();
    }

    engine::Event<LeaveReasons> OnLeaveWithReasonEvent;
    engine::Event<BattleStart> OnBattleStarted;

protected:
    virtual engine::Owned<Model> CreateNewSquadModel() { return engine::MakeOwned<Model>(); }

    /// Each change goes to the view that is set when it happens, even if there was none when the squad began.
    virtual void LinkSquad(Model& squad) {
        const auto forward = [this](void (View::*method)(const Player&)) {
            return engine::On(this, [this, method](const Player& player) {
                if (_squadView) std::invoke(method, *_squadView, player);
            });
        };
        squad.OnAddPlayer.Add(forward(&View::OnAddPlayer));
        squad.OnRemovePlayer.Add(forward(&View::OnRemovePlayer));
        squad.OnPlayerUpdated.Add(forward(&View::OnPlayerUpdate));
        squad.OnCaptainChanged.Add(forward(&View::OnCaptainChanged));
    }

    virtual void RecalculateViewValidState() {
        if (!_squadView) return;
        _squadView->Reset();
        if (!_squad) return;
        for (const Player& player : _squad->Players()) _squadView->OnAddPlayer(player);
        _squadView->OnCaptainChanged(_squad->Captain());
    }

private:
    Player _myPlayer;
    engine::Owned<Model> _squad;
    engine::Ref<View> _squadView;
};
