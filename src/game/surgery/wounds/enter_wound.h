#pragma once

#include "game/surgery/wounds/wound_base.h"

namespace engine {
class LineRenderer;
class MeshRenderer;
}  // namespace engine

namespace game {

// A straight wound in the skin, which is disinfected, cut and stitched in the order that its template lists.
// The mesh marks its start yellow, its end red, its right wall green and its left wall blue.
class EnterWound : public WoundBase {
 public:
  NAMED_MEMBER_ENUM(EnterWoundState, Antiseptic, Cut, Stitch, RemoveGlass, None);

  struct StatePartDef {
    void Describe(Fields& fields) {
      FIELDS(fields, state, message, correctToolMessage, wrongToolMessage, mistakeMessage, inactivityMessage);
    }

    EnterWoundState state = EnterWoundState::None;
    SpecialMessages message{}, correctToolMessage{}, wrongToolMessage{}, mistakeMessage{}, inactivityMessage{};
  };

  struct EnterWoundVfxEventConfig : VfxEventConfig {
    void Describe(Fields& fields) {
      VfxEventConfig::Describe(fields);
      FIELDS(fields, eventToShowVFX);
    }

    EnterWoundState eventToShowVFX = EnterWoundState::None;
  };

  // A stretch of the wound between two stitches, measured from its start.
  struct StitchPoint {
    float pointPos = 0;
    float length = 0;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void OnCameraFinishedMovement() override;
  void onEndQte() override;
  void onTouchDropped() override;
  SpecialMessages getMistakeMessage() override { return _currentWoundStateDef.mistakeMessage; }
  SpecialMessages getWrongToolMessage() override { return _currentWoundStateDef.wrongToolMessage; }
  SpecialMessages getCorrectToolMessage(OperationToolEntries) override {
    return _currentWoundStateDef.correctToolMessage;
  }

  EnterWoundState CurrentState() const { return _currentWoundStateDef.state; }
  // The world point this far along the wound from its start, and this far towards its right wall.
  Vec3 PointOnWound(float along, float across = 0) const;
  float Length() const { return _woundTotalLength; }
  const std::vector<StitchPoint>& StitchSegments() const { return _stitchPoints; }
  bool IsClosed(const StitchPoint& segment) const { return segment.length <= stitchCloseDistance; }

 protected:
  void internalEnable() override;
  void internalDisable() override;
  void pressInMesh(Vec3 point, const RaycastHit& hit) override;
  virtual void startState(const StatePartDef& stateDef);
  virtual void endState(const StatePartDef& stateDef);

  void changeToNextState();
  bool HasPreviousState() const { return _currentStateIndex > 0; }
  // The whole wound gapes from this frame on.
  void OpenAtOnce();

  // The widest opening is twice the length divided by this.
  float cutFactor = 4;
  float _internalCutFactor = 4;
  float _internalSkinElasticity = 10;

 private:
  struct WoundVertex {
    int vertexNumber = 0;
    float distanceStart = 0;
    // How far it has opened.
    float currentDelta = 0;
    Vec3 initialPosition{0};
  };
  using Wall = std::vector<WoundVertex>;

  // One end of the stitch being drawn.
  struct StitchEnd {
    Vec2 screen{0};
    Vec2 texel{0};
  };

  // None outside the list.
  EnterWoundState StateAt(int index) const;
  void PrepareTextures();
  void MeasureWound();
  Wall FindWall(Color marker) const;
  Vec3 ClosestOnWound(Vec3 point) const;
  Vec2 ScreenPointOf(Vec3 meshPoint) const;
  void SetVfxForCurrentState(EnterWoundState state);
  void ShowGuide();
  void ShowToolEffect(Vec3 localPosition);

  void StartAntiseptic();
  void antisepticPress(Vec3 point, const RaycastHit& hit);
  Vec2i AntisepticCellAt(Vec3 point) const;

  void cutPress(Vec3 point, const RaycastHit& hit);
  void updateCut(float dt);
  void updateCutWallPoints(Wall& wall, float sign, float dt);
  // How far the walls want to be open at this distance along the cut.
  float getcenterDelta(float position);

  void StartStitch();
  void stitchPress(Vec3 point, const RaycastHit& hit);
  void updateStitch();
  void tryStitch();
  // Where along the wound the drawn stitch lies; none if it is no proper stitch.
  std::optional<float> PlaceOfStitch() const;
  // The segment that holds this place; none exactly at a stitch or at an end.
  std::optional<size_t> SegmentAt(float position) const;
  void PaintStitch();
  void FailStitch();
  float StitchProgress() const;
  void checkCloseWound();

  int materialNumber = 0;
  Ref<MeshRenderer> _meshRenderer;
  std::vector<StatePartDef> woundStatesDef;
  float skinElasticity = 10;
  float distanceToCut = 0.1f;
  float distanceForAntiseptic = 0.15f;
  float antisepticNeededCompletition = 0.9f;
  float stitchCloseDistance = 0.1f;
  float maxStitchDist = 0.1f;
  float helperLineWidth = 0.005f;
  int antisepticMatrixSizeX = 4;
  int antisepticMatrixSizeY = 2;
  // These two are in texture pixels.
  int minStitchUVSideLength = 6;
  int stitchlineWidth = 2;
  PicturePtr cutWoundTexture, cutBrushTexture, bodyAntisepticTexture, antisepticBrushTexture, stitchWoundTexture;
  PicturePtr cutWoundOpenTexture, cutHealedTexture;
  std::vector<EnterWoundVfxEventConfig> VfxsForStates;

  StatePartDef _currentWoundStateDef;
  int _currentStateIndex = 0;

  PaintedSurface _skin;
  // The healed skin, which gets the stitches too.
  PaintedSurface _healed;
  ImagePixels _cutBrush, _cutWound, _antisepticBrush, _antiseptic, _stitchWound;

  // In the mesh's space.
  Vec3 _woundStartPos{0}, _woundEndPos{0};
  Vec3 _woundDirection{0}, _woundHorizontaldirection{0};
  float _woundTotalLength = 0;
  Wall _pointsRightWall, _pointsLeftWall;

  Vec3 _cutStartPos{0};
  Vec3 _woundCurrentCutPosition{0};
  float _woundCurrentLength = 0;
  bool _woundStartOpen = false;
  // 1 from the start, -1 from the end, 0 before the cut has begun.
  int _cutDirection = 0;

  CoverageGrid _antisepticCheckMatrix;

  Ref<LineRenderer> _stitchLine;
  StitchEnd _stitchStart, _stitchEnd;
  bool _stitchDragingLine = false;
  bool _stitchDragFail = false;
  bool _stitchIsPressing = false;
  bool _stitchWoundClosed = false;
  int _stitchCount = 0;
  std::vector<StitchPoint> _stitchPoints;
};

}  // namespace game
