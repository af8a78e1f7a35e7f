/*
 * Copies pictures and material textures into pixel arrays that painting code can read and write,
 * leaving the source textures untouched.
 */
#include "game/surgery/painting/painted_surface.h"

#include "engine/graphics/mesh_renderer.h"
#include "game/app_core/util/game_log.h"

namespace game {

ImagePixels::ImagePixels(const PicturePtr& picture) {
  // A missing picture leaves no pixels and a width of 0.
  if (!picture) return;
  const TexturePtr copy = Texture::CopyOf(*picture);
  pixels = copy->GetPixels();
  width = copy->Width();
}

bool PaintedSurface::TakeOver(const Ref<MeshFilter>& mesh, int materialNumber) {
  const Ref<MeshRenderer> renderer = mesh->GetComponent<MeshRenderer>();
  const MaterialPtr material = renderer ? renderer->GetMaterial(materialNumber) : nullptr;
  if (!material || !material->mainTexture) {
    GameLog::LogErrorFormat("{0} has no texture to paint in material {1}", mesh->object->name, materialNumber);
    return false;
  }
  texture = Texture::CopyOf(*material->mainTexture);
  // The material must point to the copy, or the mesh wouldn't show what is painted.
  material->mainTexture = texture;
  pixels = texture->GetPixels();
  // Starts at 0, so that the first brush of any strength counts. On failure above, the fields keep
  // their former values.
  paintAlphas.assign(pixels.size(), 0);
  width = texture->Width();
  return true;
}

}  // namespace game
