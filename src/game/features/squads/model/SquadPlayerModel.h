#pragma once
#include "engine/Engine.h"

/// One player of a squad. Two records are the same player if their ids are equal.
class SquadPlayerModel {
public:
    template <class Property> using PropertyChanged = engine::Event<Property>;

    SquadPlayerModel(int id, std::string nickName) : ID(id), _nickName(std::move(nickName)) {}
    bool operator==(const SquadPlayerModel& other) const { return ID == other.ID; }

    /// Another player's nickname may hold anything: no server has checked it.
    const std::string& NickName() const { return _nickName; }
    void SetNickName(std::string nickName) { Change(_nickName, std::move(nickName), NickNameChangedEvent); }
    bool IsReady() const { return _isReady; }
    void SetIsReady(bool isReady) { Change(_isReady, isReady, ReadinessChangedEvent); }

    int ID;  // the game server's player id
    PropertyChanged<std::string> NickNameChangedEvent;
    PropertyChanged<bool> ReadinessChangedEvent;

protected:
    /// Stores the value and raises the event, unless the field has that value already.
    template <class Property> static void Change(Property& field, Property value, PropertyChanged<Property>& event) {
        if (field == value) return;
        field = std::move(value);
        event.Raise(field);
    }

private:
    std::string _nickName;
    bool _isReady = false;
};
