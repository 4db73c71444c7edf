#pragma once

namespace Novaru::Global::Messages {

/// A squad was formed.
struct SquadCreatedMessage {};

/// The player's squad is no more.
struct SquadDissolvedMessage {};

/// The player has left the squad.
struct LeaveSquadMessage {};

/// A player was invited into the squad.
struct SquadSendInviteMessage {};

/// The player has accepted an invitation into a squad.
struct AcceptSquadInviteMessage {};

}  // namespace Novaru::Global::Messages
