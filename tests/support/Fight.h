#pragma once

#include "game/features/battle/hud/IEPanel.h"
#include "game/features/battle/hud/Notifier.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/BattleStatistics.h"
#include "realtime/objects/NetworkView.h"
#include "support/Battle.h"

/// Notes what the battle asks of the notices and the effect panel.
struct HudRecord : engine::Service, Notifier, IEPanel {
    void ShowBonus(BonusType type, int amount) override {
        notices.push_back(fmt::format("{} {}", engine::NameOf(type), amount));
    }
    void ShowBonus_Extrakill(BonusType type) override { notices.emplace_back(engine::NameOf(type)); }
    void ShowBonus_OnMySideAtk(const std::string& victim) override { notices.push_back("kill " + victim); }
    void ShowBonus_OnMySideAssistAtk(const std::string& victim) override { notices.push_back("assist " + victim); }
    void AddCell(int uiId, const std::string&) override { cells[uiId] = 0; }
    void RemoveCell(int uiId) override { cells.erase(uiId); }
    void SetTimer(int uiId, int seconds) override {
        if (cells.contains(uiId)) cells[uiId] = seconds;
    }
    void RemoveAllItemsCells() override { cells.clear(); }

    std::vector<std::string> notices;
    std::map<int, int> cells;  // seconds left by UI id
};

/// A running battle in which the guests hit the player, and die, as their own games would report it.
class Fight : public Battle {
public:
    explicit Fight(Mode mode = Mode::Deathmatch) : Battle(mode) {
        Notifier::Instance = &hud;
        IEPanel::Instance = &hud;
    }

    GameRules& Rules() { return Get<GameData>().rules; }
    static std::int64_t Statistic(std::string_view name) { return (*BattleStatistics::BattleStats)[name]; }
    static int ViewOf(const Guest& guest) { return UnitOf(guest).NetworkView()->ViewId(); }

    void Hit(Guest& attacker, int damage, ShellType type = ShellType::Usual) {
        SendFrom(attacker, EventId::ShellHit,
                 EventInfo_IIIIV(Me().PlayerId(), damage, attacker.ActorNumber(), int(type)));
    }
    void KillMe(Guest& attacker) { Hit(attacker, Me().MaxArmor()); }
    void Die(Guest& victim, int killerId) {
        victim.client.LocalPlayer().SetCustomProperties({{"hl", 0}});
        victim.Call(ViewOf(victim), "Death", {victim.ActorNumber()});
        SendFrom(victim, EventId::TankKilled, EventInfo_II(victim.ActorNumber(), killerId));
    }
    void Revive(Guest& guest, glm::vec3 position = {}) {
        guest.Call(ViewOf(guest), "Respawn", {position, glm::quat(1, 0, 0, 0), true, false, guest.ActorNumber()});
        Run(0.2);
    }

    /// A property of the player's, as the guest has got it. Throws if there is none of that type.
    template <class T = int> T SeenBy(const Guest& guest, const std::string& key) {
        for (const auto& player : guest.client.CurrentRoom()->Players())
            if (player->ActorNumber() == Me().PlayerId())
                if (const T* value = realtime::Find<T>(player->CustomProperties(), key)) return *value;
        throw std::runtime_error("the guest has not got " + key);
    }

    HudRecord& hud = services.Create<HudRecord>();
};
