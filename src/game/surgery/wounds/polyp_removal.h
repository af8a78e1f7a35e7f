#pragma once

#include "game/surgery/wounds/wound_base.h"

namespace engine {
class MeshRenderer;
}

namespace game {

// Growths that are each burnt with the laser and then healed with the applicator, in any order. Sub-mesh 0 is the
// surface, and every other one a polyp.
class PolypRemoval : public WoundBase {
 public:
  struct Polyp {
    int submesh = 0;
    PaintTextureConfig area;
    // In the mesh's space.
    Vec3 centre{0};
    // Seconds of pressing in its present treatment.
    float timer = 0;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void OnCameraFinishedMovement() override;
  SpecialMessages getMistakeMessage() override { return mistakeMessage; }
  SpecialMessages getWrongToolMessage() override { return wrongToolMessage; }
  SpecialMessages getCorrectToolMessage(OperationToolEntries buttonType) override;

  const std::vector<Polyp>& Polyps() const { return polypsConfig; }

 protected:
  void pressInMesh(Vec3 point, const RaycastHit& hit) override;

 private:
  void AddPolyp(int submesh);
  Vec3 CentreOf(int submesh) const;
  int CountIn(PaintTextureState state) const;
  void Treat(Polyp& polyp, Vec2 uv);
  void Burn(Polyp& polyp, Vec2 uv);
  void Heal(Polyp& polyp, Vec2 uv);
  void CompleteStep(Polyp& polyp, PaintTextureState state);
  void updatePolypHelperPositions();

  Ref<MeshRenderer> _meshRenderer;
  int matrixShortDivision = 2;
  int matrixLargeDivision = 4;
  float healFractionNeeded = 0.8f;
  PicturePtr burnBrushTexture, healBrushTexture;
  // The instruction that follows the first burn has been given.
  bool afertPusStageTutorialDone = false;
  std::vector<PaintTextures> polypTextures;
  SpecialMessages burnPolypMessage{}, laserCorrectToolMessage{}, antisepticCorrectToolMessage{};
  SpecialMessages wrongToolMessage{}, mistakeMessage{}, burnInactivityMessage{}, healInactivityMessage{};

  std::vector<Polyp> polypsConfig;
  ImagePixels _burnBrush, _healBrush;
};

}  // namespace game
