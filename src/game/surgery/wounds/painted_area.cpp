/*
 * Keeps the pixels of a painted area's images and measures how much of the area has been covered.
 * CellAt turns a texture coordinate into a grid cell, Mark counts the cell when it is new, and
 * Fraction gives the marked share.
 */
#include "game/surgery/wounds/painted_area.h"

#include "engine/base/numbers.h"

namespace game {

void PaintTextures::calculateHelpers() {
  StartPixels = ImagePixels(start);
  BurnPixels = ImagePixels(burn);
  HealPixels = ImagePixels(heal);
  CleanPixels = ImagePixels(clean);
  PaintAlphas.assign(StartPixels.pixels.size(), 0);
}

const ImagePixels& PaintTextures::PixelsOf(PaintTextureState state) const {
  // The order must match PaintTextureState, whose value is the index.
  const std::array images{&StartPixels, &BurnPixels, &HealPixels, &CleanPixels};
  return *images.at(static_cast<size_t>(state));
}

CoverageGrid::CoverageGrid(Vec2i size) : _size(glm::max(size, 1)), _cells(_size.x * _size.y) {}

bool CoverageGrid::Mark(Vec2i cell) {
  if (cell.x < 0 || cell.y < 0 || cell.x >= _size.x || cell.y >= _size.y) return false;
  const int index = cell.y * _size.x + cell.x;
  if (_cells[index]) return false;
  _cells[index] = true;
  ++_marked;
  return true;
}

void CoverageGrid::Clear() {
  _cells.assign(_cells.size(), false);
  _marked = 0;
}

float CoverageGrid::Fraction() const {
  return _cells.empty() ? 0 : static_cast<float>(_marked) / static_cast<float>(_cells.size());
}

// The grid reads its size from textureBase, as texture is already moved from, so textureBase must
// stay declared before ptCheckMatrix. A 512 by 256 texture with divisions 4 and 8 gets 8 by 4
// cells.
PaintTextureConfig::PaintTextureConfig(PaintTextureState state, const PaintTextures& images, TexturePtr texture,
                                       int shortDivision, int largeDivision, float neededFraction)
    : ptState(state),
      polypTextures(images),
      textureBase(std::move(texture)),
      healFractionNeeded(neededFraction),
      ptCheckMatrix(textureBase->Width() > textureBase->Height() ? Vec2i(largeDivision, shortDivision)
                                                                 : Vec2i(shortDivision, largeDivision)) {
  polypTextures.calculateHelpers();
}

std::optional<Vec2i> PaintTextureConfig::CellAt(Vec2 uv) const {
  const float part = polypTextures.imagePartForUse;
  const Vec2 inside = uv - (1 - part) * 0.5f;
  if (inside.x < 0 || inside.y < 0 || inside.x > part || inside.y > part) return std::nullopt;
  // With a part of 0.8 and 10 cells, a coordinate of 0.54 lies 0.44 inside, which gives 5.5 and so
  // cell 5. The far edge gives cell 10, which Mark refuses.
  const Vec2 cell = inside / (part / Vec2(ptCheckMatrix.Size()));
  return Vec2i(TruncateToInt(cell.x), TruncateToInt(cell.y));
}

}  // namespace game
