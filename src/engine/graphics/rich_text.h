#pragma once

#include "engine/base/geometry.h"

namespace engine {

// A text with its tags taken out and turned into runs.
struct RichText {
  // A stretch of bytes that look alike; what is absent comes from the text's style.
  struct Run {
    std::size_t begin = 0;
    std::size_t end = 0;
    std::optional<Color> color;
    std::optional<float> size;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    bool strike = false;
  };

  // Tags nest; a closing tag that closes nothing is dropped, and what is no tag stays text. Bytes that are not UTF-8
  // become replacement characters.
  static RichText Parse(std::string_view source, bool readTags = true);

  std::string text;
  std::vector<Run> runs;  // in order, covering the whole text
};

}  // namespace engine
