#pragma once

#include "engine/base/random.h"
#include "engine/graphics/draw_list.h"
#include "engine/graphics/renderer.h"

namespace engine {

NAMED_ENUM(ParticleShape, Dot, Square, Star, Ring, Glow);

// Emits small pictures or shapes in the x-y plane of its object. Lengths are in local units and times in seconds; a
// pair is a range from which each particle takes its own value. Particles live and die in headless runs too.
class ParticleSystem : public Renderer {
 public:
  void Describe(Fields& fields) override;
  void Draw(DrawList& list) override;

  // These three also reach the systems below. Play starts the emission over unless it is under way; Stop ends it and
  // lets the particles live out their time; Clear removes them.
  void Play();
  void Stop();
  void Clear();
  // Adds particles now, emitting or not.
  void Emit(int count);

  // Whether this system or one below it is emitting or has particles.
  bool IsAlive() const;
  int ParticleCount() const { return static_cast<int>(_particles.size()); }

  // Called once a frame by the engine.
  void Simulate(float seconds);

  // Emission.
  bool playOnEnable = true;
  bool loop = false;
  float delay = 0;
  float duration = 1;
  int burst = 0;   // at the start of each pass
  float rate = 0;  // a second
  int maxParticles = 300;
  Vec2 area{0};      // particles start anywhere in a box of this size,
  float radius = 0;  // and in a disc of this radius
  // Particles stay behind when the object moves; otherwise they move with it.
  bool worldSpace = false;

  // Motion.
  Vec2 lifetime{1};
  Vec2 speed{0};
  float direction = 90;  // degrees from +x; up by default
  float spread = 360;    // degrees around the direction
  Vec2 gravity{0};
  float drag = 0;  // at 1, a third of the speed is left after a second
  Vec2 angle{0};
  Vec2 spin{0};  // degrees a second

  // Looks. Each particle takes one of the pictures (or else the shape) and one of the colours.
  std::vector<PicturePtr> pictures;
  ParticleShape shape = ParticleShape::Dot;
  std::vector<Color> colors;
  Vec2 startSize{0.2f};
  float endScale = 1;
  float fadeIn = 0;  // shares of the lifetime
  float fadeOut = 0.3f;
  BlendMode blend = BlendMode::Normal;

 protected:
  struct Particle {
    Vec3 origin{0};  // where the object was at its birth, in the world
    Vec2 position{0};
    Vec2 velocity{0};
    float age = 0;
    float lifetime = 1;
    float size = 1;
    float angle = 0;
    float spin = 0;
    int picture = 0;
    Color color;
  };

  void OnEnable() override;
  void OnDisable() override;
  // The particle's place in the world, given the object's present transform.
  virtual Vec3 PlaceOf(const Particle& particle, const Mat4& localToWorld) const;
  void StartEmitting();

  std::vector<Particle> _particles;
  bool _emitting = false;

 private:
  void AdvanceEmission(float seconds);
  float Pick(Vec2 range) { return _random.Range(range.x, range.y); }

  Random _random{0};
  float _time = 0;
  float _owed = 0;
  bool _burstDue = false;
};

// A particle system whose particles scatter as usual and then travel a path, arriving as their lifetime ends.
class PathEmitter : public ParticleSystem {
 public:
  void Describe(Fields& fields) override;

  // The world points of a cubic curve from the first to the last. It may change every frame, and particles under way
  // follow. Without a path the particles stay around the object.
  void SetPath(const std::array<Vec3, 4>& points) { _path = points; }
  void SetEmitting(bool emitting);

  // Switching the emission off also removes the particles under way.
  bool clearOnStop = false;

 protected:
  void OnDisable() override;
  Vec3 PlaceOf(const Particle& particle, const Mat4& localToWorld) const override;

 private:
  std::optional<std::array<Vec3, 4>> _path;
};

// Moves the particles of every enabled system on by this frame's time.
void SimulateParticles();

}  // namespace engine
