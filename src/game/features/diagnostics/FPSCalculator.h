#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

/// Shows the frame rate, its average and its lowest value, in colours that say whether they will do.
class FPSCalculator : public engine::Component {
public:
    /// Starts the display. Whoever wants to see it also shows the wrapper.
    void InitFpsCalculations();
    /// From now on the scene's interface goes and comes every ten seconds, which shows what it costs.
    void TurnCameraOff();

protected:
    void OnWake() override { _wrapper->SetActive(false); }
    void OnFrame() override { ++_frameCount; }

private:
    void StartCountMin();
    void Calc();
    double TakeIntoAverage(double value);
    double Rounded(double value) const;
    void DrawValue(ui::TextMesh& label, std::string_view header, double value) const;
    void TurnCamera();

    engine::Ref<engine::SceneObject> _wrapper;
    float _normalFPSThreshold = 30, _lowFPSThreshold = 25;
    float _refreshInterval = 1;  // seconds
    int _roundDigits = 2;
    int _minCountingCooldown = 10;  // seconds
    int _averageCountnterval = 20;  // refreshes
    engine::OptionalRef<ui::TextMesh> _mainTextMesh, _averageTextMesh, _minTextMesh;

    bool _shouldDrawAvr = false, _shouldDrawMin = false;
    double _lastCalcTime = 0;
    int _frameCount = 0;
    bool _firstCounting = true;  // the later slots are still empty
    std::size_t _currentIndex = 0;
    std::vector<double> _forAverageFps;
    double _minFrameRate = std::numeric_limits<double>::max();
};
