/*
 * Rates the device once, in Initialize, against the limits it was given; the recommendation is 0
 * before that, and 60 or -1 afterwards.
 */
#include "game/state/project/framerate/FpsLimiterProject.h"

#include "game/state/project/framerate/DevicePerformanceAnalyzer.h"

using namespace Novaru::ProjectLayer::FpsLimiter;

COMPONENT(FPSLimiterDataContainer, hangarLimitFPS_Mobile, hangarLimitFPS_PC, battleLimitFPS_Mobile, battleLimitFPS_PC,
          platformsDefaultFrameRate, noVerticalSync, everyBlankSync, cpuFrequencyThreshold, ramThreshold);

void FpsLimiterProject::Initialize() {
    _recommendedBattleFPS = DevicePerformanceAnalyzer(Limits()).GetRecommendedBattleFPS();
}
