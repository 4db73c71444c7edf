#pragma once
#include "engine/Engine.h"

namespace ui {
class TextMesh;
}

/// Shows the current, average and lowest frame rate, coloured by how good they are.
class FPSCalculator : public engine::Component {
public:
    /// Starts measuring and updating the labels. The caller must also show the wrapper object.
    void InitFpsCalculations();
    /// Starts toggling the scene's interface every ten seconds, to reveal its rendering cost.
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
    bool _firstCounting = true;  // the averaging buffer is not full yet
    std::size_t _currentIndex = 0;
    std::vector<double> _forAverageFps;
    double _minFrameRate = std::numeric_limits<double>::max();
};
