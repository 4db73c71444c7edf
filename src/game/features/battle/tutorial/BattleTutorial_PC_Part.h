#pragma once
#include "engine/Engine.h"

class BattleTutorial;
class StretchImageByText;
namespace ui {
class Sprite;
}

/// Runs the battle tutorial's lessons for keyboard and mouse, and shows pictures of the keys behind a message's text.
class BattleTutorial_PC_Part : public engine::Component {
public:
    std::string KeyFire() const { return "tutorialMessageKey_9"; }

    virtual engine::Routine Lessons() = 0;
    virtual engine::Routine MoveLesson();

protected:
    void OnStart() override;

    /// Also takes the key pictures away, and gives the frame its designed length back.
    virtual engine::Routine HideTutorMessage();
    void SetBtnsSprite(ui::Sprite& sprite, std::string_view imageName);
    void SetBtnsSprite(std::string_view imageName) { SetBtnsSprite(*_spr, imageName); }

    engine::Ref<BattleTutorial> _battleTutorial;
    engine::Ref<ui::Sprite> _spr;     // is placed behind the text
    engine::Ref<ui::Sprite> _sprAlt;  // stays where the scene has it

private:
    void Align(std::string_view message);

    engine::OptionalRef<StretchImageByText> _imageStretcher;
    float _sprXPadding = 20;
    float _defaultAddToTextLength = 0;
};
