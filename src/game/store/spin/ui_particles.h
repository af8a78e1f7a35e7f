#pragma once

#include "engine/animation/curve.h"
#include "engine/graphics/picture.h"
#include "game/prelude.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

// Bursts of pictures on the interface. Each range is a smallest and a largest value; the curves run over a life.
class UIParticles : public Component {
 public:
  void Describe(Fields& fields) override;
  // Without pictures, the scene's own are used.
  void Explode(const std::vector<PicturePtr>& sprites, Vec2 position = Vec2(0));
  void Spawn(const std::vector<PicturePtr>& sprites, Vec2 position);
  // Stopping keeps the particles' objects for the next burst; clearing destroys them.
  void Stop();
  void Clear();

 private:
  struct Particle {
    Ref<Image> image;
    // Negative while it waits.
    float time = 0;
    float liveTime = 0;
    Vec2 source{0}, target{0};
    float startRotation = 0, endRotation = 0;
  };

  void OnUpdate() override;
  void Draw(const Particle& particle) const;
  void Retire(const Particle& particle);

  Curve _alphaOverTime, _positionOverTime, _rotationOverTime, _scaleOverTime;
  Vec2 _size{32}, _delay{0}, _liveTime{1}, _distance{100}, _startDirectionAngle{0, 360}, _startRotation{0},
      _endRotation{0};
  int _singleExplosionParticles = 10;
  std::vector<PicturePtr> _sprites;
  std::vector<Particle> _particles;
  std::vector<Ref<Image>> _pool;
};

}  // namespace game
