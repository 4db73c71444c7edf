#pragma once
#include "engine/particles/FadingEffect.h"
#include "engine/particles/ParticleValues.h"

namespace engine {

/// Discs and stars face the camera; a streak lies along its flight.
NAMED_ENUM(ParticleShape, int, Disc, Star, Streak)

/// Sends out sparks, smoke or dust along its object's z axis. A particle's place is a formula of its age, so it costs
/// nothing until it is drawn. `docs/effects.md` lists the fields.
class ParticleSystem : public FadingEffect {
public:
    /// Starts this system and those below it anew; earlier particles stay until they have faded. The first ones leave
    /// at the end of the frame, or when it is played again before that, so the caller may place it after this call.
    virtual void Play();
    /// This system and those below it send no more; particles on their way stay until they have faded.
    virtual void Stop();
    /// True until this system and those below it have stopped sending and their last particle is gone.
    bool IsPlaying() const;
    /// How many particles of this system alone are alive.
    int Count() const;

    Extent WorldExtent() const override;
    void Draw(Sketch& sketch) const override;

    ui::Color startColor;  // tints the particles that it sends from now on

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void Emit() override;
    void ForgetShapes() override;

private:
    enum class Phase { Idle, Woken, Played, Sending };
    struct Particle {
        double birth;
        float life, size, degrees, spin;
        glm::vec3 origin, velocity;  // in the world, or in its object's space if it follows
        glm::vec4 tint;
    };

    void Restart();
    void SendDue(double from, double to);
    void Send(double birth);
    void DropDead();
    void IncludeInExtent(const Particle& particle);
    glm::vec3 Flight(const Particle& particle, float age) const;
    glm::vec3 Fall(float age) const { return {0, -_gravity * age * age / 2, 0}; }
    glm::vec3 PlaceAt(const Particle& particle, float age) const;

    int _burst = 0;       // particles at the start of each round
    float _rate = 0;      // particles a second
    float _duration = 1;  // seconds of a round
    float _delay = 0;
    bool _loops = false, _playsOnWake = true, _follows = false;
    float _cone = 25, _radius = 0;
    Spread _life{1, 1}, _speed{1, 1}, _size{.1f, .1f};
    float _endSize = 1;  // as a share of the first
    float _gravity = 0, _drag = 0, _spin = 0;
    Gradient _colors;
    ParticleShape _shape = ParticleShape::Disc;
    int _corners = 6;
    float _streakSeconds = .04f;

    Phase _phase = Phase::Idle;
    double _start = 0, _sentUntil = 0, _nextSweep = 0;  // game time
    std::vector<Particle> _particles;
    Extent _extent;  // around their whole flights, in the space of their origins
};

}  // namespace engine
