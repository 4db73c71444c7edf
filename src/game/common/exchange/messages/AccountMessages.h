#pragma once

namespace Novaru::Global::Messages {

/// The device has switched to another account, whose profile is about to be loaded. Services that keep a player's data
/// for the whole run discard it; an open hangar is reloaded afterwards.
struct AccountChangedMessage {};

}  // namespace Novaru::Global::Messages
