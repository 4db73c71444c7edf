#pragma once

#include "game/features/battle/hud/Notifier.h"
#include "game/features/battle/hud/effects/IECell.h"
#include "game/features/battle/hud/effects/IEPanel.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/BattleStatistics.h"
#include "realtime/objects/NetworkView.h"
#include "support/Battle.h"

/// Notes each notice that the HUD shows: "Gold 15", or without an amount its text, "Kill: Ann".
struct HudRecord : engine::Service {
    void OnNotifier(bool isShown) {
        if (!isShown) return;
        const auto& [type, description, amount] = Notifier::Instance->LastNotice();
        notices.push_back(amount > 0 ? fmt::format("{} {}", engine::NameOf(type), amount) : description);
    }

    std::vector<std::string> notices;
};

/// A running battle in which the guests hit the player, and die, as their own games would report it.
class Fight : public Battle {
public:
    explicit Fight(Mode mode = Mode::Deathmatch) : Battle(mode) {
        Dispatcher::Subscribe(EventId::OnNotifierChangeVisibility, engine::On<&HudRecord::OnNotifier>(&hud));
    }

    GameRules& Rules() { return Get<GameData>().rules; }
    static std::int64_t Statistic(std::string_view name) { return BattleStatistics::Counted(name); }
    /// The seconds that the cells of the effect panel show, by UI id.
    static std::map<int, int> EffectCells() {
        std::map<int, int> seconds;
        for (const auto& [uiId, cell] : IEPanel::Instance->CommonCells()) seconds[uiId] = cell->Timer();
        return seconds;
    }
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
