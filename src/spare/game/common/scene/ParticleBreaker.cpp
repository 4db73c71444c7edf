#include "engine/particles/ParticleSystem.h"

/// Lets the particles on its object come in bursts.
class ParticleBreaker : public engine::Component {
protected:
    void OnWake() override;

private:
    engine::Routine Cycle(engine::Ref<engine::ParticleSystem> particles);
    float Vary(float seconds) const { return seconds * engine::Random::Current().Range(_randomizeRatio, 1.f); }

    float _workTime = 0;
    float _silenceTime = 0;
    float _randomizeRatio = 1;  // the share of its time that a phase lasts at least
};

COMPONENT(ParticleBreaker, _workTime, _silenceTime, _randomizeRatio);

void ParticleBreaker::OnWake() {
    if (auto* particles = Owner().Get<engine::ParticleSystem>()) Cycle(particles);
    else engine::LogInfo("ParticleBreaker: {} has no particle system", Owner().FullPath());
}

engine::Routine ParticleBreaker::Cycle(engine::Ref<engine::ParticleSystem> particles) {
    while (true) {
        co_await engine::Seconds(Vary(_workTime));
        particles->Stop();
        co_await engine::Seconds(Vary(_silenceTime));
        particles->Play();
    }
}
