#pragma once

#include "game/app_core/input/camera_definitions.h"
#include "game/content_data/rows/surgery_enums.h"
#include "game/content_data/vfx/vfx_id.h"
#include "game/surgery/actions/interactive_mesh_base.h"
#include "game/surgery/wounds/painted_area.h"

namespace engine {
class Animator;
}

namespace game {

class TrayController;

NAMED_ENUM(WoundSize, Small, Big);

// What every kind of wound shares: the dent under the finger, the reminder, painted areas, the tray with the pieces
// carried to it, and the efficiency ratings.
class WoundBase : public InteractiveMeshBase {
 public:
  // Something that the forceps can carry.
  struct ScatterPiece {
    Ref<Object> partTransform;
    Ref<MeshFilter> partMeshFilter;
    Ref<MeshCollider> partCollider;
    Vec3 originalPos{0};
    Quat originalRotation = kNoRotation;
    bool fixedPart = false;
    bool pieceOnTray = false;
    bool breakFromBody = false;
    // For a piece that is pulled out along its axis, in world units.
    Vec3 removeDirection{0, 1, 0};
    float removalDistance = 0;
    float fullRemovalDistance = 0;
    Vec3 bottonPos{0};
    Vec3 topPos{0};
  };

  struct VfxEventConfig {
    void Describe(Fields& fields) { FIELDS(fields, vfxToShow, shownOnStateHealed, shownOnStateMistake); }

    VFXId vfxToShow = VFXId::Unassigned;
    bool shownOnStateHealed = false;
    bool shownOnStateMistake = false;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void onRelease() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;

  // The entering camera move has ended: the first step begins.
  virtual void OnCameraFinishedMovement() {}
  // A quick-time event has ended and steps remain: the instruction is repeated.
  virtual void onEndQte() {}
  void showToolTutorial();

  // Whether a world point is seen in the tray's drop zone, along the top of the screen.
  bool checkIfOnTray(Vec3 worldPoint) const;
  // One efficiency entry: 1 for a measure up to the par value.
  static float EfficiencyOf(float parValue, float measure);

  std::vector<CameraDefinitions> cameras;

 protected:
  void OnStart() override;
  void internalEnable() override;
  void internalDisable() override;
  // `point` is in the mesh's space.
  virtual void pressInMesh(Vec3 point, const RaycastHit& hit);

  // A block without a camera move arrives before the wound has started. True then, and the arrival is repeated later.
  bool PostponeArrival();
  // Whether the tool in hand is this one. Another tool is a mistake at the finger; none is not.
  bool HasToolInHand(OperationToolEntries needed);
  void isWorkingInWound();
  void cancelWorkingInWound() { _workingInWound = false; }
  // Report the last progress step first: it may start a quick-time event, after which the stage ends the block.
  void woundReady();

  // Makes SubmeshAt answer for the triangles of this sub-mesh.
  void getSubmeshTriangleInfo(int submesh);
  std::optional<int> SubmeshAt(const RaycastHit& hit) const;

  // Whether this touch completes the area's coverage.
  bool checkCompletition(PaintTextureConfig& config, Vec2 uv);
  // Brushes the area towards the image of a state.
  void BrushArea(PaintTextureConfig& config, Vec2 uv, const ImagePixels& brush, PaintTextureState towards);
  // Puts the area in a state, with that state's whole image and no coverage.
  void AdvanceArea(PaintTextureConfig& config, PaintTextureState state);

  void calculateCutEfficiency(WoundSize size, float seconds);
  void calculateAntisepticCutEfficiency(WoundSize size, float seconds);
  void calculateStitchEfficiency(WoundSize size, int stitches);
  void calculateLaserEfficiency(WoundSize size, float seconds);
  void calculateAntisepticWoundEfficiency(WoundSize size, float seconds);
  void calculateRepelCutEfficiency(float seconds);
  void calculatePincerToTrayEfficiency(float seconds);
  void calculatePincerFromTrayEfficiency(float seconds);
  void StartEfficiencyClock();
  float EfficiencyClock() const;

  void placeTray();
  Vec3 TrayPosition() const;
  void SlideTrayIn() { SlideTray("EnterTray"); }
  void SlideTrayOut() { SlideTray("ExitTray"); }
  void HighlightTray(bool on);
  // The object leaves with the tray from now on.
  void AttachToTray(const Ref<Object>& carried);

  static ScatterPiece createScatterPiece(const Ref<Object>& piece);
  std::optional<RaycastHit> RaycastAt(Vec2 fingerPos) const;
  // The world point under the finger at the drag depth.
  Vec3 DragPointAt(Vec2 fingerPos) const;
  // Brings a piece to this distance from the camera, which becomes the drag depth, without moving it on the screen.
  void LiftPiece(ScatterPiece& piece, float depth);
  void BringBackOnScreen(ScatterPiece& piece);
  void KeepWithinWidth(ScatterPiece& piece);
  void DropOnTray(ScatterPiece& piece);
  Vec2 HudPositionOf(const Ref<Object>& seen) const;

  bool useDepression = true;
  float downDepressionVelocity = 0.1f;
  float upDepressionVelocity = 0.1f;
  // Half the depth of a dent at its centre.
  float depressionDepth = 0.1f;
  float depressionRadious = 0.1f;
  Template trayPrefab;
  float trayScale = 1;
  float trayCameraDistance = 1;
  WoundSize woundSize = WoundSize::Big;

  // The direction of a dent, in the mesh's space.
  static constexpr Vec3 _upDir{0, 0, -1};
  float _depressionDepthMultiplier = 1;
  Ref<Camera> _mainCamera;
  Ref<TrayController> _trayContainerObj;
  Ref<Object> _trayObjTransform;
  // The held piece's distance from the camera, and the finger's last point there.
  float _dragCheckDistance = 0;
  Vec3 _lastDragPos{0};
  // Seconds spent pressing.
  float _efficiencyTimer = 0;
  SpecialMessages _inactivityMessage = SpecialMessages::None;
  VFXId _healedVfxToShowOnCurrentState = VFXId::Unassigned;
  VFXId _mistakeVfxToShowOnCurrentState = VFXId::Unassigned;

 private:
  void updateDepression(float dt);
  void updateInactivityTime(float dt);
  void AddEfficiency(EfficiencyTypes type, float measure);
  void SlideTray(const std::string& trigger);

  std::vector<float> _verticesDepression;
  bool _isDepressing = false;
  Vec3 _depressionPoint{0};
  Ref<Animator> _trayAnimator;
  OrderedMap<int, int> triangleSubmesh;
  float _efficiencyStartTime = 0;
  float _inactivityTime = 0;
  bool _workingInWound = false;
  bool _arrivalPostponed = false;
};

}  // namespace game
