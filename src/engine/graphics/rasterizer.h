#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/rich_text.h"
#include "engine/graphics/text.h"

// What graphics needs of the image and font libraries. The bodies are in engine/desktop; none needs a display.
namespace engine::rasterizer {

// Of a picture that comes as a file.
inline constexpr int kLargestSide = 4096;

// Draws an SVG document stretched over that many pixels. Empty, with a logged error, if it cannot be read.
Bitmap DrawSvg(std::string_view document, int width, int height);

// Hands back a bitmap that has served, so that the next drawing or text is made in its memory: touching fresh memory
// takes longer than simple drawing does. The largest is kept.
void ReuseBuffer(Bitmap bitmap);
// Frees what is kept, if it has room for more than that many pixels.
void LimitBuffer(size_t mostPixels);

// The pixels of a PNG or JPEG file's contents; empty if they are neither, or, with a logged error, too large.
Bitmap DecodeImage(std::string_view bytes);
bool WritePng(const Bitmap& bitmap, const std::filesystem::path& file);

TextMetrics LayOutText(const RichText& text, const TextStyle& style, float wrapWidth);

// Draws a text, with `margin` points around its measured box, stretched over that many pixels.
Bitmap DrawText(const RichText& text, const TextStyle& style, float wrapWidth, float margin, int width, int height);

}  // namespace engine::rasterizer
