/*
 * Throws short-lived pictures outwards from a point and animates them by curves. Explode spawns a
 * burst, each particle borrowing an image from a pool, and OnUpdate ages and draws them until
 * their life ends. A finished particle gives its image back to the pool, so an image belongs
 * either to one living particle or to the pool.
 */
#include "game/store/spin/ui_particles.h"

#include "engine/ui/widgets.h"
#include "game/app_core/util/extensions.h"

namespace game {

namespace {

float Within(Vec2 range) { return Slot<Random>().Range(range.x, range.y); }

}  // namespace

void UIParticles::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _alphaOverTime, _positionOverTime, _rotationOverTime, _scaleOverTime, _size, _delay, _liveTime,
         _distance, _startDirectionAngle, _startRotation, _endRotation, _singleExplosionParticles, _sprites);
}

void UIParticles::Explode(const std::vector<PicturePtr>& sprites, Vec2 position) {
  for (int i = 0; i < _singleExplosionParticles; ++i) Spawn(sprites, position);
}

void UIParticles::Spawn(const std::vector<PicturePtr>& sprites, Vec2 position) {
  // New objects are made just when the pool has run dry, so later bursts reuse those of earlier
  // ones.
  if (_pool.empty()) {
    const Ref<Object> holder = Object::Create("p", object);
    holder->AddComponent<RectTransform>()->SetAnchors(Vec2(0.5f), Vec2(0.5f));
    _pool.push_back(holder->AddComponent<Image>());
    // Keeps the flying pictures from catching clicks meant for the interface below.
    _pool.back()->raycastTarget = false;
  }
  // The delay is stored as negative time: with a delay of 0.5, the particle waits half a second
  // before its life starts at 0.
  Particle particle{.image = _pool.back(), .time = -Within(_delay), .liveTime = Within(_liveTime), .source = position};
  _pool.pop_back();
  const float angle = Within(_startDirectionAngle) * kDegToRad;
  particle.target = position + Within(_distance) * Vec2(std::cos(angle), std::sin(angle));
  particle.startRotation = Within(_startRotation);
  particle.endRotation = Within(_endRotation);
  particle.image->SetPicture(MyExtensions::GetRandom(sprites.empty() ? _sprites : sprites));
  particle.image->GetRect()->SetSize(Vec2(Within(_size)));
  // Draw skips a waiting particle, so without this a reused image would show before its delay is
  // over.
  particle.image->color = Color::White().WithAlpha(0);
  Draw(particle);
  _particles.push_back(particle);
}

void UIParticles::Stop() {
  // The list is emptied before its images go back, so a stopped particle can't be retired again by
  // OnUpdate.
  for (const Particle& particle : std::exchange(_particles, {})) Retire(particle);
}

void UIParticles::Clear() {
  // Living particles must return their images first, or those objects would escape the destruction
  // below.
  Stop();
  for (const Ref<Image>& image : std::exchange(_pool, {})) Destroy(image->object);
}

void UIParticles::OnUpdate() {
  for (Particle& particle : _particles) {
    particle.time += Time().smoothDelta;
    if (particle.time < particle.liveTime) {
      Draw(particle);
    } else {
      Retire(particle);
    }
  }
  // This test has to match the one in the loop above. A retired particle that stayed would put its
  // image into the pool twice; one removed without being retired would lose it.
  std::erase_if(_particles, [](const Particle& particle) { return particle.time >= particle.liveTime; });
}

void UIParticles::Draw(const Particle& particle) const {
  if (particle.time < 0) return;
  // The comparison also covers a life of zero, which goes straight to 1 without a division.
  const float progress = particle.time < particle.liveTime ? particle.time / particle.liveTime : 1;
  Image& image = *particle.image;
  // Unclamped, so a curve that rises above 1 carries the picture past its target.
  image.GetRect()->SetAnchoredPosition(
      LerpUnclamped(particle.source, particle.target, _positionOverTime.Evaluate(progress)));
  image.object->SetAngles(
      {0, 0, particle.startRotation * (1 - _rotationOverTime.Evaluate(progress)) + particle.endRotation});
  image.object->scale = Vec3(_scaleOverTime.Evaluate(progress));
  image.color.a = _alphaOverTime.Evaluate(progress);
}

void UIParticles::Retire(const Particle& particle) {
  // Finished images are hidden by their alpha alone and their objects stay active for reuse.
  particle.image->color.a = 0;
  _pool.push_back(particle.image);
}

}  // namespace game
