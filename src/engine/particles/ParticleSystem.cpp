#include "engine/particles/ParticleSystem.h"

#include "engine/graphics/effects/Sketch.h"

COMPONENT(engine::ParticleSystem, _burst, _rate, _duration, _delay, _loops, _playsOnWake, _follows, _cone, _radius,
          _life, _speed, _size, _endSize, _gravity, _drag, _spin, _colors, _shape, _corners, _streakSeconds,
          startColor);

namespace engine {

namespace {

constexpr std::size_t MOST_PARTICLES = 2000;
constexpr float HIGHEST_RATE = 2000, SHORTEST_ROUND = .01f;
constexpr double SWEEP_SECONDS = .5;
constexpr float STAR_NOTCH = .4f;  // the inner radius, as a share of the outer one

/// Asks each system at and below the object that is switched on, until one answers true. That includes those which are
/// only about to wake, since an object wakes before its children.
bool AnySystem(const SceneObject& object, const auto& ask) {
    if (!object.IsActive()) return false;
    for (Component* component : object.Components()) {
        auto* system = dynamic_cast<ParticleSystem*>(component);
        if (system && system->IsEnabled() && ask(*system)) return true;
    }
    return std::ranges::any_of(object.Children(), [&](SceneObject* child) { return AnySystem(*child, ask); });
}

bool IsSwitchedOn(const SceneObject& object) {
    return object.IsActive() && (!object.Parent() || IsSwitchedOn(*object.Parent()));
}

/// Evenly spread over the directions that are at most so many degrees off the z axis.
glm::vec3 RandomDirection(float degrees) {
    Random& random = Random::Current();
    const float along = random.Range(std::cos(glm::radians(Clamp(degrees, 0, 180))), 1.f);
    const float across = std::sqrt(std::max(0.f, 1 - along * along)), turn = glm::radians(random.Range(0.f, 360.f));
    return {across * std::cos(turn), across * std::sin(turn), along};
}

}  // namespace

void ParticleSystem::Play() {
    if (!IsSwitchedOn(Owner())) return;
    AnySystem(Owner(), [](ParticleSystem& system) { return system.Restart(), false; });
}

void ParticleSystem::Stop() {
    AnySystem(Owner(), [](ParticleSystem& system) { return system._phase = Phase::Idle, false; });
}

bool ParticleSystem::IsPlaying() const {
    return AnySystem(Owner(),
                     [](ParticleSystem& system) { return system._phase != Phase::Idle || system.IsShowing(); });
}

int ParticleSystem::Count() const {
    const double now = Time().scaled;
    return int(std::ranges::count_if(_particles, [&](const Particle& each) { return now < each.birth + each.life; }));
}

void ParticleSystem::OnEnabled() {
    FadingEffect::OnEnabled();
    if (_playsOnWake && _phase == Phase::Idle) _phase = Phase::Woken;
}

void ParticleSystem::OnDisabled() {
    _phase = Phase::Idle;
    FadingEffect::OnDisabled();
}

void ParticleSystem::ForgetShapes() {
    _particles.clear();
    _extent = {};
}

// ---- sending

/// An earlier Play of this frame gets its particles now, while the object still stands where that caller put it.
void ParticleSystem::Restart() {
    if (_phase == Phase::Played && IsWorking()) Emit();
    _phase = Phase::Played;
}

void ParticleSystem::Emit() {
    if (_phase == Phase::Idle) return;
    const double now = Time().scaled;
    if (now >= _nextSweep) DropDead();
    if (std::exchange(_phase, Phase::Sending) != Phase::Sending) {
        _start = now + std::max(0.f, _delay);
        _sentUntil = -INFINITY;
    }
    if (now < _start) return;
    SendDue(std::exchange(_sentUntil, now) - _start, now - _start);
    if (!_loops && (_rate <= 0 || now >= _start + _duration)) _phase = Phase::Idle;
}

/// Sends what is due after `from` and up to `to`, both in seconds since the start.
void ParticleSystem::SendDue(double from, double to) {
    const double round = std::max(SHORTEST_ROUND, _duration);
    const auto firstAfter = [from](double interval) { return from < 0 ? 0 : ToInt<std::int64_t>(from / interval) + 1; };
    const std::int64_t lastRound = _loops ? ToInt<std::int64_t>(to / round) : 0;
    for (auto each = firstAfter(round); each <= lastRound; ++each)
        for (int i = 0; i < std::min(_burst, int(MOST_PARTICLES)); ++i) Send(_start + double(each) * round);

    if (!(_rate > 0)) return;
    const double interval = 1. / std::min(_rate, HIGHEST_RATE);
    for (auto each = firstAfter(interval); each <= ToInt<std::int64_t>(to / interval); ++each)
        if (_loops || double(each) * interval < round) Send(_start + double(each) * interval);
}

void ParticleSystem::Send(double birth) {
    if (_particles.size() >= MOST_PARTICLES) return;
    Random& random = Random::Current();
    const glm::vec3 direction = RandomDirection(_cone);
    Particle particle{.birth = birth,
                      .life = _life.Draw(),
                      .size = _size.Draw(),
                      .degrees = random.Range(0.f, 360.f),
                      .spin = random.Range(-_spin, _spin),
                      .origin = direction * random.Range(0.f, _radius),
                      .velocity = direction * _speed.Draw(),
                      .tint = startColor};
    if (!_follows) {
        particle.origin = Owner().ToWorld(particle.origin);
        particle.velocity = Owner().WorldRotation() * particle.velocity;
    }
    if (!IsFinite(Flight(particle, particle.life) + Fall(particle.life))) return;
    _particles.push_back(particle);
    IncludeInExtent(particle);
    ShowUntil(birth + particle.life);
}

void ParticleSystem::DropDead() {
    const double now = Time().scaled;
    _nextSweep = now + SWEEP_SECONDS;
    std::erase_if(_particles, [&](const Particle& each) { return now >= each.birth + each.life; });
    _extent = {};
    for (const Particle& particle : _particles) IncludeInExtent(particle);
}

void ParticleSystem::IncludeInExtent(const Particle& particle) {
    _extent.Include(particle.origin);
    _extent.Include(Flight(particle, particle.life));
}

// ---- drawing

/// Where the particle would be without gravity. Drag takes its speed exponentially.
glm::vec3 ParticleSystem::Flight(const Particle& particle, float age) const {
    return particle.origin + particle.velocity * (_drag > 0 ? -std::expm1(-_drag * age) / _drag : age);
}

glm::vec3 ParticleSystem::PlaceAt(const Particle& particle, float age) const {
    const glm::vec3 flown = Flight(particle, age);
    return (_follows ? Owner().ToWorld(flown) : flown) + Fall(age);
}

Extent ParticleSystem::WorldExtent() const {
    if (!IsShowing() || _extent.IsEmpty()) return {};
    const Extent flights = _follows ? _extent.Transformed(Owner().ToWorld()) : _extent;
    const glm::vec3 fall = Fall(_life.most), margin(_size.most * std::max(1.f, _endSize) / 2);
    return {flights.min + glm::min(fall, 0.f) - margin, flights.max + glm::max(fall, 0.f) + margin};
}

void ParticleSystem::Draw(Sketch& sketch) const {
    const int corners = Clamp(_corners, 3, 16);
    for (const Particle& particle : _particles) {
        const float age = std::max(0.f, float(Time().scaled - particle.birth));
        if (age >= particle.life) continue;
        const float share = age / particle.life;
        const float size = particle.size * Lerp(1.f, std::max(0.f, _endSize), share * (2 - share));
        const float degrees = particle.degrees + particle.spin * age;
        const glm::vec3 place = PlaceAt(particle, age);
        const glm::vec4 color = _colors.At(share) * particle.tint;
        switch (_shape) {
            case ParticleShape::Disc: sketch.AddDisc(place, size / 2, corners, degrees, color); break;
            case ParticleShape::Star:
                sketch.AddStar(place, size / 2, size / 2 * STAR_NOTCH, corners, degrees, color);
                break;
            case ParticleShape::Streak: {
                const float headAge = Clamp(_streakSeconds, age, particle.life);  // whole from its first frame on
                sketch.AddStreak({PlaceAt(particle, std::max(0.f, headAge - _streakSeconds)), size, color},
                                 {PlaceAt(particle, headAge), size * .4f, color});
            }
        }
    }
}

}  // namespace engine
