#pragma once
#include "engine/interface/Sprite.h"
#include "game/ui/indicators/IProgressBar.h"

/// A bar that displays a fraction: a clipped filler sprite is uncovered, a sliced or tiled one is stretched.
class ProgressBar : public engine::Component, public IProgressBar {
public:
    float Percentage() const final { return _percentage; }
    /// Sets the filled fraction, clamped to the range from 0 to 1.
    void SetPercentage(float percentage) final;
    /// Draws the bar's initial fill; later calls do nothing.
    virtual void Init();
    void Refill();

    float FillerWidth() const;
    float FillerEdge() const { return Filler().Owner().Position().x + FillerWidth(); }
    /// The position of the filler's edge, not counting its right cap.
    float FillerEdgeCorrected() const { return FillerEdge() - _rightGradientBorder * FillerScale(); }

    ui::Color BarColor() const { return Filler().Color(); }
    void SetBarColor(const ui::Color& color) { Filler().SetColor(color); }
    ui::Color BGColor() const { return _bg->Color(); }
    void SetBGColor(const ui::Color& color) { _bg->SetColor(color); }
    /// Changes the filler's image; an empty name is ignored.
    void SetBarSprite(std::string_view name);

protected:
    void OnStart() override { Init(); }
    void OnReshaped() override;

private:
    ui::Sprite& Filler() const;
    float FillerScale() const { return Filler().Owner().Scale().x; }
    void Uncover();
    void Grow();

    engine::OptionalRef<ui::Sprite> _bg, _fillerSliced, _fillerTiled, _fillerClipped;
    float _minFillerLength = 0;
    float _fullSize = 0;                                      // the full bar's length; 0 means the owner's
    float _leftGradientBorder = 0, _rightGradientBorder = 0;  // the filler's end caps, not counted as progress
    bool _isVertical = false;
    float _percentage = 0;
    bool _isInited = false;
};
