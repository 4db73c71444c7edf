#pragma once

#include "engine/sound/AudioSource.h"
#include "engine/tweens/Tween.h"
#include "game/features/battle/hud/BonusData.h"
#include "game/state/catalogue/bonuses/BonusType.h"

class GameData;
namespace ui {
class TextMesh;
}  // namespace ui

/// The notice of what the own unit has just earned: a pick-up, a kill, an assist or a streak of kills. A new notice
/// replaces the one that shows. Also the warning of a player who has left the map.
class Notifier : public engine::Component {
public:
    using BonusType = Novaru::Core::Enums::BonusType;

    struct Notice {
        BonusType type{};
        std::string description;
        int amount = 0;
    };

    /// The current instance; null outside a battle.
    static inline engine::Ref<Notifier> Instance;

    static void ShowBonus(BonusType type, int amount);
    /// Ignores a type that is no streak of kills.
    static void ShowBonus_Extrakill(BonusType type);
    static void ShowBonus_OnMySideAtk(const std::string& victimName);
    static void ShowBonus_OnMySideAssistAtk(const std::string& victimName);

    void ShowOutOfMapNotify();
    void StopOutOfMapNotify();

    /// The notice that shows, or showed last.
    const Notice& LastNotice() const { return _notice; }

protected:
    void OnInjected() override { Instance = this; }
    void OnWake() override;

private:
    const BonusData* FindEntry(BonusType type) const;
    ui::Sprite& IconOf(const BonusData& entry) const { return entry.icon ? *entry.icon : *_bottomSprite; }
    void ShowVictim(BonusType type, const std::string& victimName);
    void Show(const BonusData& entry, Notice notice);
    void SetLabelValue(int amount);
    void BonusAnimation(const BonusData& entry, BonusType type);
    void SetBonusVisible(bool isVisible);
    void Disappear() { SetBonusVisible(false); }
    void HideAdditionalBonusObjects();
    void OnWindowChangeVisibility(bool isShown);

    engine::Inject<GameData> _gameData;
    engine::Ref<engine::SceneObject> _bonusNotify;
    engine::Ref<ui::TextMesh> _topText, _bottomText, _outOfMapNotify;
    engine::Ref<ui::Sprite> _bottomSprite;
    engine::OptionalRef<engine::SceneObject> _bgSprite;
    std::vector<BonusData> _bonusesData;
    engine::AudioClipPointer _bonusGetSound;

    Notice _notice;
    engine::Tween _unfolding;
    engine::Routine _outOfMapRoutine;
};
