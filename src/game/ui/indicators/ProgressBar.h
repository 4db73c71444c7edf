#pragma once
#include "engine/interface/Sprite.h"

/// A bar that a filler fills by a fraction: a clipped filler is uncovered, a sliced or tiled one grows.
class ProgressBar : public engine::Component {
public:
    float Percentage() const { return _percentage; }
    /// From 0 to 1; what lies beyond counts as the end.
    void SetPercentage(float percentage);
    /// Once: empties the bar.
    virtual void Init();
    void Refill();

    float FillerWidth() const;
    float FillerEdge() const { return Filler().Owner().Position().x + FillerWidth(); }
    /// Without the filler's right cap.
    float FillerEdgeCorrected() const { return FillerEdge() - _rightGradientBorder * FillerScale(); }

    ui::Color BarColor() const { return Filler().Color(); }
    void SetBarColor(const ui::Color& color) { Filler().SetColor(color); }
    ui::Color BGColor() const { return _bg->Color(); }
    void SetBGColor(const ui::Color& color) { _bg->SetColor(color); }
    /// An empty name is ignored.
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
    float _fullSize = 0;                                      // 0: as long as its own object
    float _leftGradientBorder = 0, _rightGradientBorder = 0;  // the filler's caps, which are no progress
    bool _isVertical = false;
    float _percentage = 0;
    bool _isInited = false;
};
