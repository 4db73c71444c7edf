/*
 * Labels the tabs of the chat and sets their pictures. Each tab rebuilds its text in UpdateLabels
 * from the current localization and from what it has stored or the profile holds, so that method
 * can be called again whenever one of these changes. Names pass through Cut before they reach a
 * label.
 */
#include "game/features/hangar/chat/ChatTabs.h"

#include "game/common/identity/CutName.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/chat/ChatRecords.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/pictures/CountryFlags.h"

COMPONENT(AreaTab);
COMPONENT(CountryTab, _flags);
COMPONENT(ClanSprite, _icon, _background);
COMPONENT(ClanTab, indicator, _clanSprite);
COMPONENT(FriendsTab);

namespace {

constexpr std::string_view ANY_CLAN_SPRITE = "GameModeIcon_Team", ANY_CLAN_BG_SPRITE = "white";
constexpr std::string_view NO_CLAN_SPRITE = "WaitingIndicator", NO_CLAN_BG_SPRITE = "white";
constexpr std::size_t LONGEST_NAME = 16;  // in characters

void SetLabels(const std::vector<engine::Ref<ui::TextMesh>>& labels, const std::string& text) {
    for (const auto& label : labels) label->SetText(text);
}

std::string Cut(std::string_view name) { return CutName(name, LONGEST_NAME); }

}  // namespace

void AreaTab::UpdateLabels() {
    // The text key ends in the room kind's name: Region gives "lblStatsRegion".
    if (Room()) SetLabels(_labels, Localizer::Instance->GetText(fmt::format("lblStats{0}", Room()->Name())));
}

CountryTab& CountryTab::Create(NV::Models::ChatRoom room, const engine::SceneObject& model,
                               const NV::Models::Room& roomModel) {
    auto& tab = Tab::Create<CountryTab>(room, model);
    // The name can be stored only once Tab::Create has returned the tab, so the labels are set
    // after that; set earlier, they would lack the name.
    tab._roomName = Cut(roomModel.Name);
    tab.UpdateLabels();
    for (const auto& flag : tab._flags) flag->SetImage(CountryFlags::Of(roomModel.Code));
    return tab;
}

void CountryTab::UpdateLabels() {
    if (Room()) SetLabels(_labels, Localizer::Instance->GetText(fmt::format("lblStats{0}", Room()->Name()), _roomName));
}

void ClanSprite::SetClanSprite() {
    // Only the presence of a clan counts here. A clan with an empty name still gets the clan
    // picture, although ClanTab then shows the bare word.
    const bool hasClan = _profileInfo->Clan().has_value();
    _icon->SetImage(hasClan ? ANY_CLAN_SPRITE : NO_CLAN_SPRITE);
    _background->SetImage(hasClan ? ANY_CLAN_BG_SPRITE : NO_CLAN_BG_SPRITE);
}

void ClanTab::UpdateLabels() {
    const auto& clan = _profileInfo->Clan();
    const std::string word = Localizer::Instance->GetText("lblClan");
    SetLabels(_labels, clan && !clan->Name.empty() ? fmt::format("{0}: {1}", word, Cut(clan->Name)) : word);
    if (_clanSprite) _clanSprite->SetClanSprite();
}

void FriendsTab::OnInjected() {
    Tab::OnInjected();
    // The room is set here, not through a Create call as for CountryTab.
    SetRoom(NV::Models::ChatRoom::Friends);
    UpdateLabels();
}

void FriendsTab::ChangeLabelToFriendName(std::string name) {
    // Kept in the field, so that a later UpdateLabels still shows the friend's name.
    _friendName = std::move(name);
    UpdateLabels();
}

void FriendsTab::UpdateLabels() {
    SetLabels(_labels, _friendName.empty() ? Localizer::Instance->GetText("lblStatsFriends") : Cut(_friendName));
}
