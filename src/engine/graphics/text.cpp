/*
 * Measures laid-out text and finds the font size at which it fits a box. MeasureText and
 * FitTextSize both end in Measure, which hashes the text, the width and the style fields that
 * shape the layout, and lays the text out only when the cache has no answer. StripRichText needs
 * just the parser.
 */
#include "engine/graphics/text.h"

#include "engine/base/slot.h"
#include "engine/graphics/image_cache.h"
#include "engine/graphics/rasterizer.h"

namespace engine {
namespace {

// Measurements in two generations: when the young one is full it becomes the old, so whatever is in use stays.
class MetricsCache {
 public:
  template <class Measure>
  TextMetrics Get(std::uint64_t key, Measure measure) {
    if (const auto found = _young.find(key); found != _young.end()) return found->second;
    const auto found = _old.find(key);
    const TextMetrics metrics = found != _old.end() ? found->second : measure();
    // A hit in the old generation was copied above, before this line drops that generation, and is
    // then stored among the young.
    if (_young.size() >= kGeneration) _old = std::exchange(_young, {});
    return _young[key] = metrics;
  }

 private:
  static constexpr std::size_t kGeneration = 8192;

  std::unordered_map<std::uint64_t, TextMetrics> _young;
  std::unordered_map<std::uint64_t, TextMetrics> _old;
};

TextMetrics Measure(std::string_view text, const TextStyle& style, float wrapWidth) {
  // A new style field that affects the layout must join this key, or texts differing only in it
  // share one measurement.
  const std::uint64_t key = HashOf(text, style.font, style.size, style.bold, style.italic, style.richText,
                                   style.lineSpacing, style.letterSpacing, style.maxLines, wrapWidth);
  return Slot<MetricsCache>().Get(
      key, [&] { return rasterizer::LayOutText(RichText::Parse(text, style.richText), style, wrapWidth); });
}

}  // namespace

TextMetrics MeasureText(std::string_view text, const TextStyle& style, float wrapWidth) {
  // Most labels fit on their line, and one measurement then serves every width.
  const TextMetrics unwrapped = Measure(text, style, 0);
  if (!(wrapWidth > 0) || unwrapped.size.x <= wrapWidth + kWrapSlack) return unwrapped;
  return Measure(text, style, wrapWidth);
}

float FitTextSize(std::string_view text, const TextStyle& style, Vec2 box, bool wrap, float minSize) {
  TextStyle trial = style;
  trial.maxLines = 0;
  // The style's own size is tried first, then whole ones: 20.5 goes to 20, then 19.
  for (; trial.size > minSize; trial.size = std::ceil(trial.size) - 1) {
    const TextMetrics metrics = MeasureText(text, trial, wrap ? std::max(box.x, 1.0f) : 0);
    const bool fitsBox = metrics.size.x <= box.x + kWrapSlack && metrics.size.y <= box.y + kWrapSlack;
    if (fitsBox && !metrics.breaksWord && (style.maxLines == 0 || metrics.lines <= style.maxLines)) return trial.size;
  }
  // A style already smaller than `minSize` never enters the loop and keeps its size.
  return std::min(minSize, style.size);
}

std::string StripRichText(std::string_view text) { return RichText::Parse(text).text; }

}  // namespace engine
