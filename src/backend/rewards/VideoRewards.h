#pragma once
#include <cstdint>

#include "engine/data/Json.h"

/// What a player gets for watching a video. The limits are the "videos" of `tasks.json`.
namespace backend {

class Call;

/// The profile's "Ads": the videos that the hangar may offer.
engine::Json VideoOffers(const Call& call, const engine::Json& profile);
/// Tells the client the offers anew, since they depend on the installed unit's module and on the last delivery.
void TellVideoOffers(Call& call);

/// Notes what a battle has paid, so that a video can pay it again.
void NoteIncomeForVideo(Call& call, std::int64_t experience, std::int64_t silver);
/// Pays the last battle's experience and silver a second time, or refuses.
void PayBattleAgain(Call& call);
/// Delivers the installed unit's module at once if it is due soon, or refuses.
void DeliverModuleForVideo(Call& call);

}  // namespace backend
