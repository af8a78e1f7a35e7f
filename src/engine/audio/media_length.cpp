/*
 * Works out how long media lasts from the raw bytes, without decoding them. Numbers of several
 * bytes are cut out by Slice and read low byte first for Ogg, high byte first for MP4. Seconds
 * then divides a count of units by their rate, and gives none for a rate of zero.
 */
#include "engine/audio/media_length.h"

#include "engine/base/text.h"

namespace engine {
namespace {

// Like substr, but empty past the end.
std::string_view Slice(std::string_view bytes, uint64_t offset, uint64_t size = std::string_view::npos) {
  // The test is needed because substr throws for an offset beyond the end; a size that reaches too
  // far is merely cut short.
  return offset < bytes.size() ? bytes.substr(offset, size) : std::string_view();
}

uint64_t BigEndian(std::string_view bytes) {
  uint64_t value = 0;
  for (char byte : bytes) value = value << 8 | static_cast<uint8_t>(byte);
  return value;
}

uint64_t LittleEndian(std::string_view bytes) { return BigEndian(std::string(bytes.rbegin(), bytes.rend())); }

std::optional<double> Seconds(uint64_t units, uint64_t unitsPerSecond) {
  if (unitsPerSecond == 0) return std::nullopt;
  return static_cast<double>(units) / static_cast<double>(unitsPerSecond);
}

// The contents of the first box of a type; empty if there is none.
std::string_view FindBox(std::string_view boxes, std::string_view type) {
  while (boxes.size() >= 8) {
    uint64_t size = BigEndian(Slice(boxes, 0, 4));
    // A size of 1 says that the real one follows the type in 8 more bytes; 0 says that the box
    // runs to the end.
    const uint64_t header = size == 1 ? 16 : 8;
    if (size == 1) size = BigEndian(Slice(boxes, 8, 8));
    if (size == 0) size = boxes.size();
    // A size includes its own header, so a smaller one would wrap below zero in the subtraction.
    if (size < header) break;
    if (Slice(boxes, 4, 4) == type) return Slice(boxes, header, size - header);
    boxes = Slice(boxes, size);
  }
  return {};
}

}  // namespace

// The last page tells how many samples there are.
std::optional<double> SoundLength(std::string_view bytes) {
  const size_t header = bytes.find("\x01vorbis");
  if (!bytes.starts_with("OggS") || header == std::string_view::npos) return std::nullopt;
  // For example, 441000 samples at 44100 a second last 10 seconds.
  return Seconds(LittleEndian(Slice(bytes, bytes.rfind("OggS") + 6, 8)), LittleEndian(Slice(bytes, header + 12, 4)));
}

// A comment stands behind its length.
std::vector<double> SoundMovements(std::string_view bytes) {
  constexpr std::string_view kComment = "MOVEMENTS=";
  constexpr size_t kHeaders = 4096;
  const size_t comment = Slice(bytes, 0, kHeaders).find(kComment);
  if (comment == std::string_view::npos || comment < 4) return {};
  // This length counts the name too, so the comment is cut out whole before the name is dropped.
  const uint64_t size = LittleEndian(Slice(bytes, comment - 4, 4));
  std::vector<double> movements;
  for (const std::string& second : Split(Slice(Slice(bytes, comment, size), kComment.size()), ' '))
    movements.push_back(ParseDouble(second).value_or(0));
  return movements;
}

std::optional<double> VideoLength(std::string_view bytes) {
  const std::string_view header = FindBox(FindBox(bytes, "moov"), "mvhd");
  if (header.size() < 32) return std::nullopt;
  const bool wide = header[0] == 1;
  return wide ? Seconds(BigEndian(Slice(header, 24, 8)), BigEndian(Slice(header, 20, 4)))
              : Seconds(BigEndian(Slice(header, 16, 4)), BigEndian(Slice(header, 12, 4)));
}

}  // namespace engine
