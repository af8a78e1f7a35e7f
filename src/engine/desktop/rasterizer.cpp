#include "engine/graphics/rasterizer.h"

#include <SDL_image.h>
#include <librsvg/rsvg.h>
#include <pango/pangocairo.h>

#include "engine/base/log.h"
#include "engine/base/slot.h"
#include "engine/base/text.h"
#include "engine/desktop/owned.h"

namespace engine::rasterizer {
namespace {

using Layout = Owned<PangoLayout, g_object_unref>;

constexpr float kLargestFont = 1000;

struct SpareBuffer {
  std::vector<Pixel> pixels;
};

Bitmap TransparentBitmap(int width, int height) {
  Bitmap bitmap;
  bitmap.width = width;
  bitmap.height = height;
  bitmap.pixels = std::exchange(Slot<SpareBuffer>().pixels, {});
  const size_t count = static_cast<size_t>(width) * height;
  // One that is too small is freed before the larger one is made.
  if (bitmap.pixels.capacity() < count) bitmap.pixels = std::vector<Pixel>();
  bitmap.pixels.assign(count, {});
  return bitmap;
}

// A transparent pixel takes a neighbour's colour, or filtering would blend black into every edge.
void BleedColours(Bitmap& bitmap) {
  for (int y = 0; y < bitmap.height; ++y) {
    Pixel* row = &bitmap.At(0, y);
    const Pixel* above = y > 0 ? row - bitmap.width : row;
    const Pixel* below = y + 1 < bitmap.height ? row + bitmap.width : row;
    for (int x = 0; x < bitmap.width; ++x) {
      if (row[x].a > 0) continue;
      const Pixel* next = below[x].a > 0                             ? &below[x]
                          : above[x].a > 0                           ? &above[x]
                          : x + 1 < bitmap.width && row[x + 1].a > 0 ? &row[x + 1]
                          : x > 0 && row[x - 1].a > 0                ? &row[x - 1]
                                                                     : nullptr;
      if (next) row[x] = {next->r, next->g, next->b, 0};
    }
  }
}

// Runs `paint` on a transparent surface, and gives the result with straight alpha.
template <class Paint>
Bitmap Painted(int width, int height, Paint paint) {
  if (width <= 0 || height <= 0) return {};
  Bitmap bitmap = TransparentBitmap(width, height);
  const Owned<cairo_surface_t, cairo_surface_destroy> surface(cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(bitmap.pixels.data()), CAIRO_FORMAT_ARGB32, width, height, PitchOf(bitmap)));
  const Owned<cairo_t, cairo_destroy> cairo(cairo_create(surface.get()));
  if (cairo_status(cairo.get()) != CAIRO_STATUS_SUCCESS) return {};
  paint(cairo.get());
  cairo_surface_finish(surface.get());

  for (Pixel& pixel : bitmap.pixels) {
    const auto argb = std::bit_cast<std::uint32_t>(pixel);
    const std::uint32_t alpha = argb >> 24;
    if (alpha == 0) continue;
    auto part = [&](int shift) {
      const std::uint32_t value = argb >> shift & 0xff;
      return static_cast<std::uint8_t>(alpha == 255 ? value : std::min((value * 255 + alpha / 2) / alpha, 255u));
    };
    pixel = {part(16), part(8), part(0), static_cast<std::uint8_t>(alpha)};
  }
  BleedColours(bitmap);
  return bitmap;
}

// The longer side that the header of a PNG or JPEG file states. None if the bytes have no such header.
std::optional<std::uint32_t> LongerSideOf(std::string_view bytes) {
  const auto number = [bytes](size_t at, size_t length) {
    std::uint32_t value = 0;
    for (const unsigned char byte : bytes.substr(std::min(at, bytes.size()), length)) value = value << 8 | byte;
    return value;
  };
  if (bytes.starts_with("\x89PNG") && bytes.size() >= 24 && bytes.substr(12, 4) == "IHDR")
    return std::max(number(16, 4), number(20, 4));
  if (!bytes.starts_with("\xff\xd8")) return std::nullopt;
  // Each segment is 0xff, its kind and its length. The size is in the one that starts the frame.
  for (size_t at = 2; number(at, 1) == 0xff;) {
    const std::uint32_t kind = number(at + 1, 1);
    const bool startsFrame = kind >> 4 == 0xc && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    if (startsFrame) return std::max(number(at + 5, 2), number(at + 7, 2));
    // The decoder takes these to have no length, and would read on at another place than this loop.
    if (kind < 0xc0 || (kind >= 0xd0 && kind <= 0xda)) break;
    at += kind == 0xff ? 1 : 2 + number(at + 2, 2);
  }
  return std::nullopt;
}

// Unhinted and unrounded, so that a text has the same shape at every scale.
PangoContext* FontContext() {
  static PangoContext* const context = [] {
    PangoContext* made = pango_font_map_create_context(pango_cairo_font_map_get_default());
    const Owned<cairo_font_options_t, cairo_font_options_destroy> options(cairo_font_options_create());
    cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_antialias(options.get(), CAIRO_ANTIALIAS_GRAY);
    pango_cairo_context_set_font_options(made, options.get());
    pango_context_set_round_glyph_positions(made, false);
    pango_context_set_language(made, pango_language_from_string("en"));
    return made;
  }();
  return context;
}

int ToUnits(float points) { return pango_units_from_double(points); }

double ToPoints(int units) { return pango_units_to_double(units); }

int FontUnits(float size) { return ToUnits(size >= 1 ? std::min(size, kLargestFont) : 1); }

Owned<PangoAttrList, pango_attr_list_unref> AttributesOf(const RichText& text, const TextStyle& style) {
  Owned<PangoAttrList, pango_attr_list_unref> list(pango_attr_list_new());
  if (style.letterSpacing != 0)
    pango_attr_list_insert(list.get(), pango_attr_letter_spacing_new(ToUnits(style.letterSpacing)));
  if (style.lineSpacing != 1) pango_attr_list_insert(list.get(), pango_attr_line_height_new(style.lineSpacing));
  pango_attr_list_insert(list.get(), pango_attr_insert_hyphens_new(false));
  guint16 number = 0;
  for (const RichText::Run& run : text.runs) {
    auto add = [&](PangoAttribute* attribute) {
      attribute->start_index = run.begin;
      attribute->end_index = run.end;
      pango_attr_list_insert(list.get(), attribute);
    };
    // Only there to part the runs after shaping; they are painted one by one.
    add(pango_attr_foreground_new(++number, 0, 0));
    if (run.size) add(pango_attr_size_new_absolute(FontUnits(*run.size)));
    if (run.bold) add(pango_attr_weight_new(PANGO_WEIGHT_BOLD));
    if (run.italic) add(pango_attr_style_new(PANGO_STYLE_ITALIC));
  }
  return list;
}

Layout MakeLayout(const RichText& text, const TextStyle& style, float wrapWidth) {
  Layout layout(pango_layout_new(FontContext()));
  const Owned<PangoFontDescription, pango_font_description_free> font(pango_font_description_new());
  pango_font_description_set_family(font.get(), style.font.c_str());
  pango_font_description_set_absolute_size(font.get(), FontUnits(style.size));
  pango_font_description_set_weight(font.get(), style.bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_MEDIUM);
  pango_font_description_set_style(font.get(), style.italic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL);
  pango_layout_set_font_description(layout.get(), font.get());
  pango_layout_set_text(layout.get(), text.text.data(), static_cast<int>(text.text.size()));
  pango_layout_set_attributes(layout.get(), AttributesOf(text, style).get());

  constexpr PangoAlignment kAlignments[] = {PANGO_ALIGN_LEFT, PANGO_ALIGN_CENTER, PANGO_ALIGN_RIGHT};
  pango_layout_set_alignment(layout.get(), kAlignments[static_cast<int>(style.align)]);
  if (wrapWidth > 0) {
    pango_layout_set_width(layout.get(), ToUnits(wrapWidth + kWrapSlack));
    pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    if (style.maxLines > 0) {
      pango_layout_set_height(layout.get(), -style.maxLines);
      pango_layout_set_ellipsize(layout.get(), PANGO_ELLIPSIZE_END);
    }
  }
  return layout;
}

PangoRectangle ExtentOf(const Layout& layout) {
  PangoRectangle extent;
  pango_layout_get_extents(layout.get(), nullptr, &extent);
  return extent;
}

bool BreaksWord(const Layout& layout, std::string_view text) {
  int count = 0;
  const PangoLogAttr* characters = pango_layout_get_log_attrs_readonly(layout.get(), &count);
  for (const GSList* line = pango_layout_get_lines_readonly(layout.get())->next; line; line = line->next) {
    const auto start =
        static_cast<int>(Utf8Length(text.substr(0, static_cast<PangoLayoutLine*>(line->data)->start_index)));
    if (start < count && !characters[start].is_line_break) return true;
  }
  return false;
}

// Glyphs of one font and one look, and where they stand.
struct GlyphRun {
  PangoGlyphItem* glyphs;
  const RichText::Run* look;
  Color color;
  double x, baseline, width, lineTop, lineHeight;
  bool isEmoji;
};

std::vector<GlyphRun> VisibleRuns(const Layout& layout, const RichText& text, const TextStyle& style) {
  std::vector<GlyphRun> runs;
  const Owned<PangoLayoutIter, pango_layout_iter_free> iterator(pango_layout_get_iter(layout.get()));
  do {
    PangoGlyphItem* glyphs = pango_layout_iter_get_run_readonly(iterator.get());
    if (!glyphs || !glyphs->item->analysis.font) continue;
    const auto look =
        std::ranges::upper_bound(text.runs, static_cast<std::size_t>(glyphs->item->offset), {}, &RichText::Run::end);
    if (look == text.runs.end() || look->color.value_or(style.color).a <= 0) continue;
    PangoRectangle run, line;
    pango_layout_iter_get_run_extents(iterator.get(), nullptr, &run);
    pango_layout_iter_get_line_extents(iterator.get(), nullptr, &line);
    const Owned<PangoFontDescription, pango_font_description_free> font(
        pango_font_describe(glyphs->item->analysis.font));
    runs.push_back({glyphs, &*look, look->color.value_or(style.color), ToPoints(run.x),
                    ToPoints(pango_layout_iter_get_baseline(iterator.get())), ToPoints(run.width), ToPoints(line.y),
                    ToPoints(line.height), Contains(pango_font_description_get_family(font.get()), "Emoji")});
  } while (pango_layout_iter_next_run(iterator.get()));
  return runs;
}

void SetColor(cairo_t* cairo, Color color) { cairo_set_source_rgba(cairo, color.r, color.g, color.b, color.a); }

// Paints the glyphs grown by the outline's width, in one colour: the outline itself, or the shadow.
void PaintSilhouette(cairo_t* cairo, const GlyphRun& run, float outlineWidth, Vec2 offset, Color color) {
  if (run.isEmoji) return;
  cairo_push_group(cairo);
  SetColor(cairo, color.WithAlpha(1));
  cairo_move_to(cairo, run.x + offset.x, run.baseline - offset.y);
  pango_cairo_glyph_string_path(cairo, run.glyphs->item->analysis.font, run.glyphs->glyphs);
  cairo_fill_preserve(cairo);
  cairo_set_line_width(cairo, 2 * outlineWidth);
  cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
  cairo_stroke(cairo);
  cairo_pop_group_to_source(cairo);
  cairo_paint_with_alpha(cairo, color.a * run.color.a);
}

void PaintGlyphs(cairo_t* cairo, const GlyphRun& run, const TextStyle& style) {
  SetColor(cairo, run.color);
  if (style.gradientTo && !run.look->color) {
    // From the top of the capitals to the baseline, where the ink is.
    const Owned<cairo_pattern_t, cairo_pattern_destroy> gradient(
        cairo_pattern_create_linear(0, run.lineTop + run.lineHeight / 4, 0, run.baseline));
    for (const auto& [at, color] : {std::pair(0, run.color), std::pair(1, *style.gradientTo)}) {
      cairo_pattern_add_color_stop_rgba(gradient.get(), at, color.r, color.g, color.b, color.a);
    }
    cairo_set_source(cairo, gradient.get());
  }
  cairo_move_to(cairo, run.x, run.baseline);
  pango_cairo_show_glyph_string(cairo, run.glyphs->item->analysis.font, run.glyphs->glyphs);
  cairo_new_path(cairo);

  const double size = run.look->size.value_or(style.size);
  if (run.look->underline) cairo_rectangle(cairo, run.x, run.baseline + size * 0.1, run.width, size * 0.07);
  if (run.look->strike) cairo_rectangle(cairo, run.x, run.baseline - size * 0.36, run.width, size * 0.09);
  cairo_fill(cairo);
}

}  // namespace

Bitmap DrawSvg(std::string_view document, int width, int height) {
  GError* error = nullptr;
  const Owned<RsvgHandle, g_object_unref> svg(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(document.data()), document.size(), &error));
  Bitmap bitmap;
  if (svg) {
    const RsvgRectangle viewport{0, 0, static_cast<double>(width), static_cast<double>(height)};
    bitmap = Painted(width, height,
                     [&](cairo_t* cairo) { rsvg_handle_render_document(svg.get(), cairo, &viewport, &error); });
  }
  if (const Owned<GError, g_error_free> failure{error})
    LogError(fmt::format("A drawing cannot be shown: {}", failure->message));
  return bitmap;
}

void ReuseBuffer(Bitmap bitmap) {
  std::vector<Pixel>& spare = Slot<SpareBuffer>().pixels;
  if (bitmap.pixels.capacity() > spare.capacity()) spare = std::move(bitmap.pixels);
}

void LimitBuffer(size_t mostPixels) {
  if (Slot<SpareBuffer>().pixels.capacity() > mostPixels) Slot<SpareBuffer>() = {};
}

Bitmap DecodeImage(std::string_view bytes) {
  const std::optional<std::uint32_t> side = LongerSideOf(bytes);
  if (!side) return {};
  if (*side > kLargestSide) {
    LogError(fmt::format("A picture is refused: it has a side of {} pixels", *side));
    return {};
  }
  // By name, since the library would otherwise try its decoders in turn, and might find one for what the header hides.
  const Owned<SDL_RWops, SDL_RWclose> stream(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())));
  const Surface decoded(bytes.starts_with("\x89PNG") ? IMG_LoadPNG_RW(stream.get()) : IMG_LoadJPG_RW(stream.get()));
  const Surface converted(decoded ? SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
  if (!converted) return {};
  Bitmap bitmap(converted->w, converted->h);
  SDL_ConvertPixels(bitmap.width, bitmap.height, SDL_PIXELFORMAT_RGBA32, converted->pixels, converted->pitch,
                    SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(), PitchOf(bitmap));
  BleedColours(bitmap);
  return bitmap;
}

bool WritePng(const Bitmap& bitmap, const std::filesystem::path& file) {
  const Surface surface = SurfaceOver(const_cast<Bitmap&>(bitmap));
  return surface && IMG_SavePNG(surface.get(), file.c_str()) == 0;
}

TextMetrics LayOutText(const RichText& text, const TextStyle& style, float wrapWidth) {
  const Layout layout = MakeLayout(text, style, wrapWidth);
  const PangoRectangle extent = ExtentOf(layout);
  PangoRectangle ink;
  pango_layout_get_extents(layout.get(), &ink, nullptr);
  const Vec2 inkCorner(ToPoints(ink.x - extent.x), ToPoints(extent.y + extent.height - ink.y - ink.height));
  return {.size = Vec2(ToPoints(extent.width), ToPoints(extent.height)),
          .ink = Rect::FromCorners(inkCorner, inkCorner + Vec2(ToPoints(ink.width), ToPoints(ink.height))),
          .lines = pango_layout_get_line_count(layout.get()),
          .breaksWord = wrapWidth > 0 && BreaksWord(layout, text.text)};
}

Bitmap DrawText(const RichText& text, const TextStyle& style, float wrapWidth, float margin, int width, int height) {
  const Layout layout = MakeLayout(text, style, wrapWidth);
  const PangoRectangle extent = ExtentOf(layout);
  const std::vector<GlyphRun> runs = VisibleRuns(layout, text, style);
  if (runs.empty() || extent.width <= 0 || extent.height <= 0) return {};
  return Painted(width, height, [&](cairo_t* cairo) {
    cairo_scale(cairo, width / (ToPoints(extent.width) + 2 * margin), height / (ToPoints(extent.height) + 2 * margin));
    cairo_translate(cairo, margin - ToPoints(extent.x), margin - ToPoints(extent.y));
    if (style.shadowOffset != Vec2(0)) {
      for (const GlyphRun& run : runs)
        PaintSilhouette(cairo, run, style.outlineWidth, style.shadowOffset, style.shadowColor);
    }
    if (style.outlineWidth > 0) {
      for (const GlyphRun& run : runs) PaintSilhouette(cairo, run, style.outlineWidth, Vec2(0), style.outlineColor);
    }
    for (const GlyphRun& run : runs) PaintGlyphs(cairo, run, style);
  });
}

}  // namespace engine::rasterizer

// The font library links its tables by offsets, which the leak checker cannot follow, and the message bus library,
// which SDL loads, sometimes keeps a block.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus-1\n"; }
