#pragma once

#include "engine/graphics/material.h"
#include "game/surgery/painting/painted_surface.h"

namespace game {

// How far the treatment of a painted area has come.
NAMED_ENUM(PaintTextureState, Start, Burn, Heal, Clean);

// The images of a painted area, one for each state. Any may be missing.
struct PaintTextures {
  void Describe(Fields& fields) { FIELDS(fields, start, burn, heal, clean, imagePartForUse); }

  // Reads the images' pixels.
  void calculateHelpers();
  void resetPaintAlphas() { std::ranges::fill(PaintAlphas, 0.0f); }
  const ImagePixels& PixelsOf(PaintTextureState state) const;

  PicturePtr start, burn, heal, clean;
  // The centred share of the image, in each direction, in which coverage counts.
  float imagePartForUse = 1;

  ImagePixels StartPixels, BurnPixels, HealPixels, CleanPixels;
  std::vector<float> PaintAlphas;
};

// Counts the distinct cells of a grid that were touched.
class CoverageGrid {
 public:
  CoverageGrid() = default;
  explicit CoverageGrid(Vec2i size);

  // Whether the cell is inside the grid and was not marked yet.
  bool Mark(Vec2i cell);
  void Clear();
  float Fraction() const;
  Vec2i Size() const { return _size; }

 private:
  Vec2i _size{0};
  std::vector<bool> _cells;
  int _marked = 0;
};

// One area of a wound that is treated by painting over it.
struct PaintTextureConfig {
  // `texture` is the one that is painted. The longer of its sides gets the large division.
  PaintTextureConfig(PaintTextureState state, const PaintTextures& images, TexturePtr texture, int shortDivision,
                     int largeDivision, float neededFraction);

  // The cell under a texture coordinate; none in the margin.
  std::optional<Vec2i> CellAt(Vec2 uv) const;
  float healFraction() const { return ptCheckMatrix.Fraction(); }
  void resetMatrix() { ptCheckMatrix.Clear(); }

  PaintTextureState ptState;
  // A copy, since painting writes into its pixels.
  PaintTextures polypTextures;
  TexturePtr textureBase;
  float healFractionNeeded;
  CoverageGrid ptCheckMatrix;
};

}  // namespace game
