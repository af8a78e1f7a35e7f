#pragma once

#include "engine/base/geometry.h"

namespace engine {

class ContentCheck;

// One drawing, as a document that stands alone.
struct SvgDrawing {
  std::string document;
  Vec2 size{0};
  Vec4 border{0};
  Vec2i mostPixels{std::numeric_limits<int>::max()};
};

// Reads the SVG files of content/art, as Slot<SvgArt>(). A drawing is a whole file or one <symbol> of a sheet; it may
// take colours as var(--name, default) and place other drawings with <use href="folder/name?name=value">.
class SvgArt {
 public:
  SvgArt();
  ~SvgArt();

  // The drawing of that name, with everything it refers to put in; none if there is none, or if the name's variables
  // choose a part that does not exist. Faults in a file are logged.
  std::optional<SvgDrawing> Find(std::string_view name);
  // The same for a text that is in no file.
  std::optional<SvgDrawing> FromText(std::string_view text);
  // Reports each file that is malformed and each drawing that uses one that does not exist.
  static void CheckAll(ContentCheck& check);

 private:
  class Composer;
  class Files;

  std::unique_ptr<Files> _files;
};

}  // namespace engine
