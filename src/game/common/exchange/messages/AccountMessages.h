#pragma once

namespace Novaru::Global::Messages {

/// The device now plays another account, whose profile is about to be read. Whoever keeps something of a player for
/// the whole run drops it; an open hangar is reloaded afterwards.
struct AccountChangedMessage {};

}  // namespace Novaru::Global::Messages
