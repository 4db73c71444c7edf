#include "game/features/hangar/wheel/disc/WheelOfFortunePresenter.h"

#include "game/features/hangar/wheel/WheelOfFortuneData.h"

using engine::Json;
using Presenter = WheelOfFortunePresenter;

namespace {

constexpr float PREPARE_SPIN_TIME = 0.7f, PREPARE_SPIN_SPEED = -0.5f;
constexpr float SPIN_MIN_TIME = 5, SPIN_MAX_TIME = 10;
constexpr float ANGLE_FOR_STOP = 250, ARRIVAL_TOLERANCE = 0.1f;

float IntoCircle(float degrees) { return glm::mod(degrees, float(Presenter::FULL_CIRCLE_VALUE)); }

JsonPrefs Describe(const Json& sector, int angle) {
    const std::string type = sector["type"].StringOr("");
    const Json& reward = sector[type == "cam" ? "camouflage" : type];
    return JsonPrefs(Json::Object({{"backColor", sector["backColor"]},
                                   {"type", type},
                                   {"value", reward.IsObject() ? reward : Json::Object()},
                                   {"angle", angle}}));
}

}  // namespace

Presenter::WheelOfFortunePresenter() {
    if (!WheelOfFortuneData::Instance) {
        engine::LogWarning("[WheelOfFortunePresenter] WheelOfFortuneData.Instance is null in constructor");
        return;
    }
    try {
        GetSectorsInfo();
        WheelOfFortuneData::Instance->SubscribeToChangeWheelState(engine::On<&Presenter::OnWheelStateChanged>(this));
    } catch (const std::exception& failure) {
        engine::LogError("[WheelOfFortunePresenter] Error in constructor: {}", failure.what());
    }
}

const std::vector<JsonPrefs>& Presenter::GetSectorsInfo() {
    const auto& sectors = WheelOfFortuneData::Instance->GetSectorsInfo().Items();
    const int count = int(sectors.size());
    _actualSectorsList.clear();
    for (int index = 0; index < count; ++index)
        _actualSectorsList.push_back(Describe(sectors[index], index * (FULL_CIRCLE_VALUE / count)));
    return _actualSectorsList;
}

void Presenter::SubscribeToChangeRotation(const engine::Callback<const glm::quat&>& listener) {
    _rotationChangedEvent.AddOnce(listener);
    listener(CurrentRotation());
}

void Presenter::OnWheelStateChanged(WheelState state) {
    if (state == WheelState::Spin) {
        _targetAngle.reset();
        Spin(&Presenter::PrepareToSpin);
    } else if (state == WheelState::StoppingInSector) {
        _targetAngle = _actualSectorsList.at(WheelOfFortuneData::Instance->GetTargetSector() - 1).ValueInt("angle");
        if (!IsTurning()) Spin(&Presenter::JumpToSector);  // the answer came after the spin was given up
    } else if (state == WheelState::WaitingNextAttempt) {
        EndSpin();  // the roll has failed
    }
}

void Presenter::Spin(Stage firstStage) {
    _spinStream.End();  // the wheel may still be turning after a failed roll
    BeginStage(firstStage);
    _spinStream = engine::EveryFrame().Subscribe(engine::On<&Presenter::OnFrame>(this));
}

void Presenter::OnFrame() {
    _timer += float(engine::Time().delta);
    (this->*_spinStageAction)();
}

void Presenter::BeginStage(Stage stage) {
    _timer = 0;
    _spinStageAction = stage;
}

void Presenter::EndSpin() {
    _spinStream.End();
    BeginStage(nullptr);
}

// ---- the stages

void Presenter::PrepareToSpin() {
    if (_timer < PREPARE_SPIN_TIME) Turn(PREPARE_SPIN_SPEED);
    else BeginStage(&Presenter::Spinning);
}

void Presenter::Spinning() {
    const bool wasBeforeBraking = _targetAngle && RemainingAngle() >= ANGLE_FOR_STOP;
    Turn(SPIN_SPEED);
    if (_timer > SPIN_MAX_TIME && !_targetAngle) {
        EndSpin();
        WheelOfFortuneData::Instance->TellOfTrouble("lblRequestUnanswered");
    } else if (_timer > SPIN_MIN_TIME && wasBeforeBraking && RemainingAngle() < ANGLE_FOR_STOP) {
        _startStoppingAngle = RemainingAngle();
        BeginStage(&Presenter::StoppingInSector);
    }
}

void Presenter::StoppingInSector() {
    const float remaining = RemainingAngle();
    if (remaining < ARRIVAL_TOLERANCE || remaining > FULL_CIRCLE_VALUE - ARRIVAL_TOLERANCE) JumpToSector();
    else Turn(SPIN_SPEED * remaining / _startStoppingAngle);
}

void Presenter::JumpToSector() {
    TurnBy(RemainingAngle());
    EndSpin();
    WheelOfFortuneData::Instance->FinishSpin();
}

float Presenter::RemainingAngle() const { return IntoCircle(_angle - float(_targetAngle.value())); }

void Presenter::Turn(float speed) {
    _speed = speed;
    TurnBy(speed * float(engine::Time().delta / engine::Clock::PHYSICS_STEP));
}

void Presenter::TurnBy(float degrees) {
    _angle = IntoCircle(_angle - degrees);
    _rotationChangedEvent.Raise(CurrentRotation());
}
