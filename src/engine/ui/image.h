#pragma once

#include "engine/graphics/picture.h"
#include "engine/ui/graphic.h"

namespace engine {

// How a picture meets its rectangle: whole and undistorted, cropped to cover it, stretched, or with its border kept.
NAMED_ENUM(ImageFit, Contain, Cover, Stretch, Slice);
// The side that a partly filled image starts from, or the way it turns from the top.
NAMED_ENUM(FillMethod, Left, Right, Bottom, Top, Clockwise, Anticlockwise);

// Shows a picture, tinted by its colour. Without one it shows a rounded box, if its scene gave it a colour.
class Image : public Graphic {
 public:
  void Describe(Fields& fields) override;
  Extent MeasureWidth() override;
  Extent MeasureHeight(float width) override;

  const PicturePtr& GetPicture() const { return _picture; }
  void SetPicture(PicturePtr picture);
  // Gives the rectangle the picture's own size.
  void SetNativeSize();
  // Whether nothing behind its rectangle shows through.
  bool IsOpaque() const;

  ImageFit fit = ImageFit::Contain;
  float fillAmount = 1;
  FillMethod fillMethod = FillMethod::Left;
  bool flipX = false;
  Vec4 radius{0};  // Top left, top right, bottom right, bottom left.

  // The box.
  std::optional<Color> gradient;  // The colour at the bottom, or at the right.
  bool horizontalGradient = false;
  float border = 0;
  Color borderColor;
  float shadow = 0;  // How far it blurs.
  Color shadowColor{0.05f, 0.13f, 0.2f, 0.28f};
  float lip = 0;  // A darker edge along the bottom, as a button has.

 protected:
  void PaintContent(DrawList& list, const Rect& rect) override;

 private:
  void PaintPicture(DrawList& list, const Rect& rect) const;
  void PaintBox(DrawList& list, Rect rect) const;

  PicturePtr _picture;
};

}  // namespace engine
