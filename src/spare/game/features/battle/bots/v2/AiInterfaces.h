/*
 * Declares what passes between a bot's mind and the game: the controls it commands, the events it
 * is told of, and read-only views of participants and bonuses. A container receives its controls
 * through LinkSystems and gives them up in Deactivate. The structs that bundle the interfaces hold
 * plain pointers and delete nothing, so the objects behind them must live as long as they are
 * used.
 */
#pragma once

#include <glm/vec3.hpp>
#include <stdexcept>
#include <vector>

/// The outline of a second, layered design for bots. Its logic is not written, and no battle uses it.
namespace BotsV2 {

// Thrown by default bodies of virtual methods, so that a call to an unwritten step stops there
// instead of passing unnoticed. As a logic_error, it is also caught by handlers for
// std::exception.
struct NotImplemented : std::logic_error {
    NotImplemented() : std::logic_error("The method or operation is not implemented.") {}
};

// ---- what an AI commands

struct IAimControl {
    virtual ~IAimControl() = default;
    virtual void Aim() = 0;
};

struct IConsumableControl {
    virtual ~IConsumableControl() = default;
    virtual void Grenade() = 0;
    virtual void Landmine() = 0;
    virtual void Medkit() = 0;
};

struct IFireControl {
    virtual ~IFireControl() = default;
    virtual void OpenFire() = 0;
    virtual void CeaseFire() = 0;
};

struct IMoveControl {
    virtual ~IMoveControl() = default;
    virtual void Move() = 0;
    virtual void Stop() = 0;
};

/// The four controls of one soldier, who owns them.
struct Controls {
    // All four pointers are null in a fresh Controls, which is also what AiSet holds after
    // Deactivate. Code that commands through them must allow for that.
    IAimControl* aimControl = nullptr;
    IConsumableControl* consumableControl = nullptr;
    IFireControl* fireControl = nullptr;
    IMoveControl* moveControl = nullptr;
};

struct IAiContainer {
    virtual ~IAiContainer() = default;
    virtual void LinkSystems(const Controls& controls) = 0;
    virtual void Deactivate() = 0;
};

// ---- what an AI is told, and what it sees

struct IAiCommonEventsHandler {
    virtual ~IAiCommonEventsHandler() = default;
    virtual void LowHealth() = 0;
    virtual void LowAmmo() = 0;
    virtual void IncomingFire() = 0;
    virtual void ParticipantLeftGame() = 0;
    virtual void ParticipantKilled() = 0;
};

struct IVisible {
    virtual ~IVisible() = default;
    // The points are returned by value, so they are a snapshot that does not follow the object
    // when it moves.
    virtual std::vector<glm::vec3> EdgeScanPoints() const = 0;
};

struct IParticipantData {
    virtual ~IParticipantData() = default;
    virtual int Id() const = 0;
    virtual int Team() const = 0;
    virtual bool IsAlive() const = 0;
    virtual int Hp() const = 0;
};

struct IBonusData {
    virtual ~IBonusData() = default;
    virtual bool IsTaken() const = 0;
};

// Joins the facts about a participant with what can be seen of him. Copies of this struct point to
// the same two objects.
struct Participant {
    const IParticipantData* Data = nullptr;
    const IVisible* Presentation = nullptr;
};

struct Bonus {
    const IBonusData* bonusData = nullptr;
    const IVisible* presentaion = nullptr;
};

// The list belongs to the caller, but the pointers in it do not, and must not be used after the
// participants are gone.
struct IParticipantProvider {
    virtual ~IParticipantProvider() = default;
    virtual std::vector<Participant> Participants() const = 0;
};

/// Sees nothing.
struct SightModule {
    void LongScan() {}
    void ShortScan() {}
    // As the answer is fixed and neither scan touches the lists, targets and bonuses hold only
    // what other code puts there.
    bool IsVisible(const IVisible&) const { return false; }

    std::vector<Participant> targets;
    std::vector<Bonus> bonuses;
};

}  // namespace BotsV2
