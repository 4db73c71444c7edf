#include "game/features/hangar/playermenus/ChatMenuBehaviour.h"

#include "../lobby/InHangar.h"
#include "game/ui/menus/ContextMenu.h"
#include "support/Squads.h"

using namespace testing;
using backend::Fault;

namespace {
struct ChatMenu : InHangar {
    ChatMenu() {
        Veteran().Take("--until menu");
        Hangar().GuiCamera()->Owner().Load(R"(
chat
  messages size=400,900: ScrollArea vertical=true
    content
  top size=400,80 at=0,400: TouchItem
  bottom size=400,80 at=0,-400: TouchItem
  chatMenu: Hangar/ChatMenu scrollArea=messages)");
    }
    /// Opens the menu on a player, and gives its visible items.
    std::vector<std::string> Open(int playerId, std::string_view row = "top") {
        Menu().ShowContextMenu(*Find(row).Get<ui::TouchItem>(), {.Id = playerId, .NickName = "Ann", .Score = 9000000});
        std::vector<std::string> names;
        for (const ContextMenuItem* item : Menu().Owner().GetAllBelow<ContextMenuItem>()) names.push_back(item->Name());
        return names;
    }
    static ChatMenuBehaviour& Menu() { return *ChatMenuBehaviour::Instance; }
    static ui::Rect Bounds() { return ui::RectOf(Menu().ContextMenu().Background().Owner()); }
};
}  // namespace

TEST_F(ChatMenu, OffersWhatThePrivilegeAllowsBesideTheRow) {
    EXPECT_THAT(Open(1), ElementsAre("ProfileInfoButton"));
    EXPECT_THAT(Open(5), ElementsAre("ProfileInfoButton", "AddRemoveFriends", "ChatComplaint", "Blacklist"));
    EXPECT_EQ(glm::vec2(Bounds().min.x, Bounds().max.y), glm::vec2(255, 440));
    Open(5, "bottom");
    EXPECT_EQ(Bounds().min.y, -440);

    Profile().SetPlayerPrivilege(1);
    EXPECT_THAT(Open(1), Not(Contains("ChatBan")));
    EXPECT_THAT(Open(5), Contains("ChatBan"));
    server.Script("/player/chatBan", Fault::Answer(R"({"status": 1})"));
    Take("--click ChatBan --click btnYes");
    EXPECT_EQ(server.Received("/player/chatBan").at(0).Field("playerId"), "5");
    EXPECT_THAT(Read(), Contains(HasSubstr("Ann is banned from the chat for 1 h")));
}

TEST_F(ChatMenu, BlacklistsAfterAsking) {
    server.Script("/chat/blacklist/add", Fault::Answer(R"({"status": 1})"));
    Open(5);
    Take("--click Blacklist --click btnNo");
    EXPECT_EQ(server.Count("/chat/blacklist/add"), 0);
    Open(5);
    Take("--click Blacklist --click btnYes --click okButton");
    EXPECT_THAT(Open(5), ElementsAre("ProfileInfoButton", "ChatComplaint"));
}

TEST_F(ChatMenu, LetsACaptainInviteAPlayerOnce) {
    Guest member(*this), other(*this);
    Squads::Found(*this);
    Squads::Enlist(*this, member);
    EXPECT_THAT(Open(int(member.playerId)), Not(Contains("InviteToPlatoon")));
    Open(int(other.playerId));
    Take("--click InviteToPlatoon --click okButton");
    EXPECT_EQ(server.Received("/platoons/player/add").at(0).Field("playerId"), other.userId);
    EXPECT_THAT(Open(int(other.playerId)), Not(Contains("InviteToPlatoon")));
    Run(10);
    EXPECT_THAT(Open(int(other.playerId)), Contains("InviteToPlatoon"));
}
