/*
 * Emits, moves and draws particles as flat quads that face the camera. Once a frame
 * SimulateParticles steps the systems on the roster, which they join when enabled and leave when
 * disabled. Simulate ages and moves the living particles, then AdvanceEmission decides how many
 * new ones Emit adds; Draw turns what is left into triangles. PathEmitter keeps all of this and
 * changes only where a particle is shown, by overriding PlaceOf.
 */
#include "engine/graphics/particle_system.h"

#include "engine/graphics/roster.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Particles have their own random numbers, so that a change of looks never changes how a game plays out.
struct ParticleSeeds {
  Random random{1};
};

// The built-in shapes, in white.
struct ShapePictures {
  ShapePictures() {
    for (
        const std::string_view shape :
        {R"(<circle r="15"/>)", R"(<rect x="-13" y="-9" width="26" height="18" rx="3"/>)",
         R"(<path d="M0-16Q2-2 16 0Q2 2 0 16Q-2 2-16 0Q-2-2 0-16"/>)",
         R"(<circle r="14" fill="none" stroke="#fff" stroke-width="2.5"/>)",
         R"svg(<radialGradient id="g"><stop stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>)svg"
         R"svg(</radialGradient><circle r="16" fill="url(#g)"/>)svg"}) {
      pictures.push_back(Picture::FromSvg(fmt::format(R"(<svg viewBox="-16 -16 32 32" fill="#fff">{}</svg>)", shape)));
    }
  }

  std::vector<PicturePtr> pictures;  // by ParticleShape
};

Vec2 Heading(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

// Rises from 0 to 1 over the length and then stays: 0.1 of 0.2 gives 0.5. A length of 0 counts as
// already complete, so a fade of 0 means no fade.
float Ramp(float value, float length) { return length > 0 ? std::min(value / length, 1.0f) : 1; }

}  // namespace

void ParticleSystem::Describe(Fields& fields) {
  Renderer::Describe(fields);
  FIELDS(fields, playOnEnable, loop, delay, duration, burst, rate, maxParticles, area, radius, worldSpace);
  FIELDS(fields, lifetime, speed, direction, spread, gravity, drag, angle, spin);
  FIELDS(fields, pictures, shape, colors, startSize, endScale, fadeIn, fadeOut, blend);
  METHODS(fields, Play, Stop, Clear, Emit);
}

void ParticleSystem::OnEnable() {
  Roster<ParticleSystem>::Join(this);
  // Seeded before emission starts, so that every particle draws from the new sequence.
  _random.Seed(Slot<ParticleSeeds>().random.NextBits());
  if (playOnEnable) StartEmitting();
}

void ParticleSystem::OnDisable() {
  Roster<ParticleSystem>::Leave(this);
  _emitting = false;
  _particles.clear();
}

void ParticleSystem::Play() {
  for (const Ref<ParticleSystem>& system : GetComponentsInChildren<ParticleSystem>()) system->StartEmitting();
}

// Living particles stay and age out; Clear does the reverse, removing them while emission goes on.
void ParticleSystem::Stop() {
  for (const Ref<ParticleSystem>& system : GetComponentsInChildren<ParticleSystem>()) system->_emitting = false;
}

void ParticleSystem::Clear() {
  for (const Ref<ParticleSystem>& system : GetComponentsInChildren<ParticleSystem>()) system->_particles.clear();
}

bool ParticleSystem::IsAlive() const {
  auto lives = [](const ParticleSystem& system) { return system._emitting || !system._particles.empty(); };
  return lives(*this) ||
         std::ranges::any_of(GetComponentsInChildren<ParticleSystem>(), lives, &Ref<ParticleSystem>::operator*);
}

void ParticleSystem::StartEmitting() {
  // A system that is already emitting is not restarted, so calling Play again neither repeats the
  // burst nor resets the clock.
  if (_emitting || !IsActiveAndEnabled()) return;
  _emitting = _burstDue = true;
  // Negative time is the delay: nothing is emitted until the clock reaches 0.
  _time = -delay;
  _owed = 0;
}

void ParticleSystem::Emit(int count) {
  if (!IsActiveAndEnabled()) return;
  const Vec3 origin = object->WorldPosition();
  // What does not fit under maxParticles is dropped, not postponed: with 90 alive and a limit of
  // 100, a request for 20 adds 10. A negative remainder adds none.
  for (count = std::min(count, maxParticles - ParticleCount()); count > 0; --count) {
    const Vec2 inBox = Vec2{Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f})} * area;
    // The square root spreads particles evenly over the disc's area; a plain random radius would
    // crowd them at the centre. A draw of 0.25 lands at half the radius.
    const float reach = radius * std::sqrt(_random.Value());
    const Vec2 heading = Heading(direction + spread * Pick({-0.5f, 0.5f}));
    _particles.push_back(
        {.origin = origin,
         .position = inBox + Heading(Pick({0, 360})) * reach,
         .velocity = heading * Pick(speed),
         .lifetime = Pick(lifetime),
         .size = Pick(startSize),
         .angle = Pick(angle),
         .spin = Pick(spin),
         .picture = _random.Range(0, static_cast<int>(pictures.size())),
         .color = colors.empty() ? Color::White() : colors[_random.Range(0, static_cast<int>(colors.size()))]});
  }
}

void ParticleSystem::Simulate(float seconds) {
  // Exponential slowing does not depend on the frame rate: two steps of half the time multiply to
  // the same factor as one whole step.
  const float slowing = std::exp(-drag * seconds);
  for (Particle& particle : _particles) {
    particle.age += seconds;
    particle.velocity = particle.velocity * slowing + gravity * seconds;
    particle.position += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
  }
  // The dead go before emission, which frees their places under maxParticles. New particles come
  // last and so are first moved in the next step.
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
  if (_emitting) AdvanceEmission(seconds);
}

void ParticleSystem::AdvanceEmission(float seconds) {
  _time += seconds;
  if (_time < 0) return;
  if (_burstDue) Emit(burst);
  _burstDue = false;
  // Carries fractions from frame to frame, so that low rates still emit. At rate 10 and steps of
  // 0.25 s, 2.5 are owed, 2 are emitted and 0.5 is kept; the next step owes 3.
  _owed += rate * seconds;
  if (_owed >= 1) Emit(static_cast<int>(_owed));
  _owed -= std::floor(_owed);
  if (_time < duration) return;
  // With loop, the next step starts a new round with its burst, but without the delay, as the
  // clock goes back to 0 and not to -delay. Otherwise emission ends here.
  _emitting = _burstDue = loop;
  _time = 0;
}

Vec3 ParticleSystem::PlaceOf(const Particle& particle, const Mat4& localToWorld) const {
  // The fourth component of 0 makes the matrix turn and scale the offset without moving it. With
  // worldSpace the particle stays around the point where it was emitted; otherwise it follows the
  // object.
  return (worldSpace ? particle.origin : Vec3(localToWorld[3])) + Vec3(localToWorld * Vec4(particle.position, 0, 0));
}

void ParticleSystem::Draw(DrawList& list) {
  if (_particles.empty()) return;
  const Mat4 localToWorld = object->WorldMatrix();
  // The length of the matrix's y axis stands for the object's whole scale, so uneven scaling does
  // not distort the particles.
  const float scale = glm::length(Vec3(localToWorld[1]));
  const DrawList::ViewAxes view = list.Axes();
  list.SetTransform(Mat4(1));
  // One draw for each picture, so particles with a later picture cover those with an earlier one,
  // whatever their age. Without pictures the loop still runs once, for the built-in shape.
  for (int index = 0; index < std::max(static_cast<int>(pictures.size()), 1); ++index) {
    const PicturePtr& picture =
        pictures.empty() ? Slot<ShapePictures>().pictures.at(static_cast<int>(shape)) : pictures[index];
    if (!picture) continue;
    // Scales the longer side to 1, so that size means the longer side: 64 by 32 becomes 1 by 0.5.
    const Vec2 proportions = picture->Size() / std::max(picture->Size().x, picture->Size().y);
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    for (const Particle& particle : _particles) {
      if (particle.picture != index) continue;
      const float progress = Ramp(particle.age, particle.lifetime);
      const Vec2 size = proportions * (scale * particle.size * glm::mix(1.0f, endScale, progress));
      // Both fades are fractions of the lifetime. With fadeOut 0.25, a particle at progress 0.9
      // keeps 0.1 / 0.25 = 0.4 of its alpha.
      const Color color =
          particle.color.WithAlpha(particle.color.a * Ramp(progress, fadeIn) * Ramp(1 - progress, fadeOut));
      const Vec2 turn = Heading(particle.angle);
      const Vec3 right = (view.right * turn.x + view.up * turn.y) * size.x;
      const Vec3 up = (view.up * turn.x - view.right * turn.y) * size.y;
      const Vec3 middle = PlaceOf(particle, localToWorld);
      // The offset is the vertex count before this particle's four corners are added, so the
      // indices must be pushed first.
      for (const int corner : kQuadIndices) indices.push_back(static_cast<int>(vertices.size()) + corner);
      for (const Vec2& uv : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)}) {
        vertices.push_back({middle + right * (uv.x - 0.5f) + up * (uv.y - 0.5f), uv, color});
      }
    }
    if (!indices.empty()) list.DrawTriangles(vertices, indices, picture.get(), blend);
  }
}

void PathEmitter::Describe(Fields& fields) {
  ParticleSystem::Describe(fields);
  FIELDS(fields, clearOnStop);
}

// Acts on this emitter alone, whereas Play and Stop reach through GetComponentsInChildren.
void PathEmitter::SetEmitting(bool emitting) {
  if (emitting) return StartEmitting();
  _emitting = false;
  if (clearOnStop) _particles.clear();
}

void PathEmitter::OnDisable() {
  ParticleSystem::OnDisable();
  // The path does not outlast a disable; until one is set again, particles are placed as in the
  // base class.
  _path.reset();
}

Vec3 PathEmitter::PlaceOf(const Particle& particle, const Mat4& localToWorld) const {
  if (!_path) return ParticleSystem::PlaceOf(particle, localToWorld);
  // Squared, so that the particles are seen to scatter before they are drawn away.
  const float progress = Ramp(particle.age, particle.lifetime);
  const float t = progress * progress;
  const float s = 1 - t;
  const auto& [a, b, c, d] = *_path;
  const Vec3 scatter = localToWorld * Vec4(particle.position, 0, 0);
  // A cubic Bézier curve from a to d, with b and c pulling it aside. Halfway through life t is
  // 0.25, so a and b still weigh about 0.42 each and d under 0.02. The scatter shrinks with s, and
  // all particles meet at d.
  return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t) + scatter * s;
}

void SimulateParticles() {
  const float seconds = Time().delta;
  for (const Ref<ParticleSystem>& system : Roster<ParticleSystem>::All()) system->Simulate(seconds);
}

}  // namespace engine
