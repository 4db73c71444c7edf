#include "game/features/hangar/shops/ShopButtons.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/ui/pages/GUIPager.h"

using Novaru::Global::Messages::VoiceRequiredMessage;

COMPONENT(ShopButtons);

void ShopButtons::AddButtons() {
    Listen<&ShopButtons::OnVehicleShopEnter>("btnShopWindow");
    Listen<&ShopButtons::OnArmoryEnter>("btnArmory");
    Listen<&ShopButtons::OnPatternShopClick>("btnPattern");
    Listen<&ShopButtons::OnWeaponShopClick>("btnWeapon");
    PlayOnClick({"btnEngine", "btnTracks", "btnCannon", "btnReloader", "btnArmor"}, Sound::TabSelectSound);
}

void ShopButtons::OnVehicleShopEnter() {
    EnterShop(Sound::SoldierSelect, "VehicleShopWindow", VoiceEventKey::VehicleShopEnter);
}

void ShopButtons::OnArmoryEnter() { EnterShop(Sound::CheckBox, "Armory", VoiceEventKey::ModuleShopEnter); }

void ShopButtons::OnPatternShopClick() {
    EnterShop(Sound::PatternSelect, "PatternShop", VoiceEventKey::PatternShopEnter);
}

void ShopButtons::OnWeaponShopClick() { EnterShop(Sound::DecalSelect, "DecalShop", VoiceEventKey::DecalShopEnter); }

void ShopButtons::EnterShop(Sound sound, std::string_view page, VoiceEventKey voice) {
    Play(sound);
    GUIPager::SetActivePage(page);
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{int(voice)});
}
