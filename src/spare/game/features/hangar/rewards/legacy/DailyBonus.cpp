/*
 * Queues the daily bonus page and fills its row of frames from the table in the game data. Before
 * the page shows, BeforeActivation walks the table in order of days, creates or reuses one frame
 * per entry, and works out how far the current day lies from the start. The row must be complete
 * and measured before that distance can become a fraction of its length for the scroll area to
 * glide to.
 */
#include "game/features/hangar/rewards/legacy/DailyBonus.h"

#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/rewards/BonusHeader.h"
#include "game/features/hangar/rewards/legacy/BonusFrame.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(DailyBonus, _dailyBonusWrapper, _bonusFramePrefab, _header, _headerFirstStringColor, _headerPlayEverydayColor,
          _headerGameNameColor, _headerToGetBonusColor, _distanceBetweenItems, _framesOffset, _scrollArea);

static constexpr std::string_view PAGE = "DailyBonus";
static constexpr float SCROLL_SECONDS = 1.5f;

void DailyBonus::CheckInstance() {
    Novaru::Core::Analysis::Log::Error("private void CheckInstance()");
    if (!Instance) Instance = this;
}

void DailyBonus::ShowDailyBonusPage() {
    if (_profileInfo->launchesCount <= 1 || _gameData->dailyBonusesDict.empty()) return;
    if (GUIPager::ActivePageName() != PAGE && !GUIPager::QueueContainsPage(PAGE))
        GUIPager::EnqueuePage(PAGE, {.AddToHistory = false});
}

void DailyBonus::BeforeActivation() {
    if (_header)
        _header->SetText(BonusHeader(_headerFirstStringColor, _headerPlayEverydayColor, _headerGameNameColor,
                                     _headerToGetBonusColor));

    const auto& table = _gameData->dailyBonusesDict;
    const int taken = _profileInfo->dailyBonusIndex;
    const std::int64_t lastDay = table.empty() ? 0 : std::prev(table.end())->first;
    int index = 0;
    for (const auto& [day, reward] : table) {
        BonusFrame& frame = FrameAt(std::size_t(index));
        const float width = frame.BgFrame().Size().x;
        // With three days taken, frames 200 wide at scale 1 and an offset of 10, the distance is
        // (200 + 2 * 10) * 3 = 660. With none taken the row need not move.
        if (index != 0 && index == taken)
            _deltaSize = (width * frame.BgFrame().Scale().x + 2 * _framesOffset) * float(index);
        if (index == lastDay - 1 && taken != 0) _deltaSize += width;
        // A day without a reward in the table is shown with a default price.
        frame.Setup(day, reward.value_or(BonusFrame::Price()), day == lastDay);
        ++index;
    }

    MeasureScrollArea();
    if (_deltaSize == 0) return;
    // GlideTo gets a share of the content's length, not a distance: 660 of 2200 becomes 0.3.
    _deltaSize /= _scrollArea->ContentLength();
    _scrollArea->GlideTo(_deltaSize, SCROLL_SECONDS);
}

BonusFrame& DailyBonus::FrameAt(std::size_t index) {
    // Adds a frame only at the very end of the list, so indices must be asked for in rising order
    // from 0. Later activations find the frames already there.
    if (index == _bonusFrames.size()) {
        engine::SceneObject& frame = _bonusFramePrefab.CopyTo(*_dailyBonusWrapper);
        frame.SetName(fmt::format("day_{:02}", index));
        frame.SetPosition({_distanceBetweenItems * float(index), 0, 0});
        _bonusFrames.emplace_back(frame.Get<BonusFrame>());
    }
    return *_bonusFrames[index];
}

void DailyBonus::MeasureScrollArea() {
    _scrollArea->SetContentLength(_scrollArea->MeasuredLength() + 2 * _framesOffset);
}
