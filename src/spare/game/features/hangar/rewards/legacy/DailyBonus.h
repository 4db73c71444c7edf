#pragma once
#include "engine/interface/Element.h"
#include "game/ui/pages/GUIPager.h"

class BonusFrame;
class GameData;
class ProfileInfo;
namespace ui {
class ScrollArea;
class TextMesh;
}  // namespace ui

/// The older page "DailyBonus": the options' table of daily money as a row of frames. A hangar has either this page or
/// the calendar.
class DailyBonus : public engine::Component, public IQueueablePage {
public:
    static inline engine::Ref<DailyBonus> Instance;

    /// Queues the page once, from the second launch on.
    void ShowDailyBonusPage();
    /// Fills the row, and begins to scroll to the current day.
    void BeforeActivation() override;
    void Activated() override {}
    void CheckInstance();

private:
    BonusFrame& FrameAt(std::size_t index);
    void MeasureScrollArea();

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::SceneObject> _dailyBonusWrapper;
    engine::Template _bonusFramePrefab;
    engine::OptionalRef<ui::TextMesh> _header;
    ui::Color _headerFirstStringColor{1, 1, 1, 1}, _headerPlayEverydayColor{1, 1, 1, 1},
        _headerGameNameColor{1, 1, 1, 1}, _headerToGetBonusColor{1, 1, 1, 1};
    float _distanceBetweenItems = 0, _framesOffset = 0;
    engine::Ref<ui::ScrollArea> _scrollArea;

    float _deltaSize = 0;  // where the row scrolls to
    std::vector<engine::Ref<BonusFrame>> _bonusFrames;
};
