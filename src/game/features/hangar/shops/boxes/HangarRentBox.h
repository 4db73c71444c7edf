#pragma once
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"

class BonusStatsLabel;
class Bodykit;
class ProgressBar;

/// The box with the button that rents a pattern or a decal.
class HangarRentBox : public HangarBuyingBox {
public:
    /// A rent of so many hours or more is unlimited.
    static constexpr std::int64_t INFINITE_TIME = 9999;

    /// Shows for how long the item is rented, and whether it is for VIP players.
    virtual void SetBonusStatusText(const Bodykit& bodykit);

private:
    engine::OptionalRef<ui::TextMesh> _lblBonusLifetime;
};

/// The box of the rented item that is in use: its gains, and what is left of the rent.
class HangarRentingBox : public HangarRentBox {
public:
    /// Shows the item's gains.
    void SetBonusStatusText(const Bodykit& bodykit) override;
    float Progress() const;
    void SetProgress(float progress);
    /// An unlimited rent shows no time; 0 seconds or less keep the last text.
    void SetRemain(std::int64_t seconds);

private:
    engine::OptionalRef<BonusStatsLabel> _bonusStatsLabel;
    engine::Ref<ProgressBar> _progressBar;
    engine::Ref<ui::TextMesh> _lblTimeRemain;
    float _progress = 0;
};

/// The box of a rented item that is not in use.
class HangarRentedBox : public HangarRentingBox {};
