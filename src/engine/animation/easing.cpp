/*
 * Maps a fraction of time to a fraction of movement. The basic shapes are written as ease-ins, and
 * Out and InOut derive the other forms from them by mirroring. ApplyEase settles both ends itself,
 * so the shapes need not hit 0 and 1 exactly.
 */
#include "engine/animation/easing.h"

#include <numbers>

namespace engine {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float Sine(float t) { return 1 - std::cos(t * kPi / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
// Dips below 0 before rising: at 0.5 it gives 0.25 * (1.35 - 1.7), about -0.09.
float Back(float t) { return t * t * (2.7f * t - 1.7f); }

float Out(float (*in)(float), float t) { return 1 - in(1 - t); }
// Two half-size copies, the second mirrored: with Quad, 0.25 gives 0.125 and 0.75 gives 0.875.
float InOut(float (*in)(float), float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

// A fall and three hops, each half as long as the last, measured in the time of the fall.
float Bounce(float t) {
  // The fall takes 1 and the hops 1, 0.5 and 0.25, which makes 2.75.
  float time = t * 2.75f;
  if (time < 1) return time * time;
  time -= 1;
  float hop = 1;
  for (; time > hop && hop > 0.25f; hop /= 2) time -= hop;
  return 1 - time * (hop - time);
}

float Elastic(float t) { return 1 - std::exp(-7 * t) * std::cos(6.5f * kPi * t); }

}  // namespace

float ApplyEase(Ease ease, float t) {
  // Written as a negation so that NaN gives 0 as well.
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  switch (ease) {
    case Ease::Linear: return t;
    case Ease::Step: return 0;
    case Ease::InSine: return Sine(t);
    case Ease::OutSine: return Out(Sine, t);
    case Ease::InOutSine: return InOut(Sine, t);
    case Ease::InQuad: return Quad(t);
    case Ease::OutQuad: return Out(Quad, t);
    case Ease::InOutQuad: return InOut(Quad, t);
    case Ease::InCubic: return Cubic(t);
    case Ease::OutCubic: return Out(Cubic, t);
    case Ease::InOutCubic: return InOut(Cubic, t);
    case Ease::InBack: return Back(t);
    case Ease::OutBack: return Out(Back, t);
    case Ease::OutBounce: return Bounce(t);
    case Ease::OutElastic: return Elastic(t);
  }
  return t;
}

}  // namespace engine
