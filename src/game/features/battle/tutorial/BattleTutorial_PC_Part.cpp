/*
 * Shows a lesson's message through the shared tutorial, then sets a key picture past the end of
 * its text and widens the frame to hold it. Hiding the message undoes both. The designed length is
 * read on start, so no picture may be set before that.
 */
#include "game/features/battle/tutorial/BattleTutorial_PC_Part.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/ui/sizing/StretchImageByText.h"

COMPONENT(BattleTutorial_PC_Part, _imageStretcher, _sprXPadding, _battleTutorial, _spr, _sprAlt);

void BattleTutorial_PC_Part::OnStart() {
    if (_imageStretcher) _defaultAddToTextLength = _imageStretcher->AddToTextLength();
}

engine::Routine BattleTutorial_PC_Part::MoveLesson() {
    BattleTutorial::SetCurrentBattleLesson(BattleTutorial::BattleLessons::move);
    co_await _battleTutorial->ShowTutorMessage(_battleTutorial->KeyMove(), VoiceEventKey::TankMoveLessonButtons);
    SetBtnsSprite("arrowBtns");
    BattleTutorial::SwitchMoveJoystickOn();
    co_await _battleTutorial->CheckIfMoveLessonIsDone();
    co_await HideTutorMessage();
}

engine::Routine BattleTutorial_PC_Part::HideTutorMessage() {
    co_await _battleTutorial->HideTutorMessage();
    _spr->Owner().SetActive(false);
    _sprAlt->Owner().SetActive(false);
    // The widening adds up from call to call, so without this each lesson's frame would start from
    // the length the last one left.
    if (_imageStretcher) _imageStretcher->SetAddToTextLength(_defaultAddToTextLength);
}

void BattleTutorial_PC_Part::SetBtnsSprite(ui::Sprite& sprite, std::string_view imageName) {
    sprite.Owner().SetActive(true);
    sprite.SetImage(imageName);
    Align(_battleTutorial->LblTutorMessage().Text());
}

/// Each call widens the frame by half a picture.
void BattleTutorial_PC_Part::Align(std::string_view message) {
    if (!_imageStretcher) return;
    const float halfPicture = _spr->Owner().Size().x / 2;
    // For a text 300 wide, a picture 100 wide and a padding of 20, the picture is placed at 300 +
    // 50 + 20 = 370.
    _spr->Owner().SetPosition(
        {_battleTutorial->LblTutorMessage().Measure(message).x + halfPicture + _sprXPadding, 0, 0});
    _imageStretcher->SetAddToTextLength(_imageStretcher->AddToTextLength() + halfPicture + _sprXPadding / 2);
    _imageStretcher->StretchImage();
}
