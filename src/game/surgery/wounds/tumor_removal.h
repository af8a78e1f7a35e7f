#pragma once

#include "game/surgery/wounds/wound_base.h"

namespace engine {
class MeshRenderer;
}

namespace game {

// A lump that is cut round, pulled off and laid on the tray; the tissue beneath is then burnt and healed. Sub-mesh 0 of
// the body is the skin, with the rim of its hole marked green, and sub-mesh 1 the tissue.
class TumorRemoval : public WoundBase {
 public:
  NAMED_MEMBER_ENUM(TumorState, RepelCut, Remove, PaintTexture, None);

  // A vertex of a rim, which draws back once it is cut free.
  struct RepelBorder {
    int vertex = 0;
    Vec3 initialPos{0};
    // In the world.
    Vec3 realPos{0};
    Vec3 repelDirection{0};
    float currentRepelRatio = 0;
    bool repeled = false;
  };
  using Rim = std::vector<RepelBorder>;

  struct TumorRemovalVfxEventConfig : VfxEventConfig {
    void Describe(Fields& fields) {
      VfxEventConfig::Describe(fields);
      FIELDS(fields, eventToShowVFX, tumorStateToShowVFX);
    }

    TumorState eventToShowVFX = TumorState::None;
    PaintTextureState tumorStateToShowVFX = PaintTextureState::Start;
  };

  void Describe(Fields& fields) override;
  void internalStart() override;
  void checkHit(Vec2 fingerPos, Ref<MeshFilter> meshFilter, const RaycastHit& hit) override;
  void OnCameraFinishedMovement() override;
  void onEndQte() override;
  void onScreenResized() override;
  SpecialMessages getMistakeMessage() override { return _messages.mistake; }
  SpecialMessages getWrongToolMessage() override { return _messages.wrongTool; }
  SpecialMessages getCorrectToolMessage(OperationToolEntries) override { return _messages.correctTool; }

  TumorState CurrentState() const { return _currentState; }
  PaintTextureState TissueState() const {
    return underTumorConfig ? underTumorConfig->ptState : PaintTextureState::Start;
  }
  const Rim& TumorRim() const { return _tumorRepelBorders; }

  Ref<MeshFilter> tumorMeshFilter;

 protected:
  void internalEnable() override;
  void internalDisable() override;
  void pressInMesh(Vec3 point, const RaycastHit& hit) override;

 private:
  struct StepMessages {
    SpecialMessages correctTool{}, wrongTool{}, mistake{}, inactivity{};
  };

  void changeToState(TumorState state);
  void startState(TumorState state);
  void endState(TumorState state);
  // Asks for a tool, with the messages that go with it.
  void AskFor(OperationToolEntries tool, const StepMessages& messages);
  void SetVfxForCurrentState();

  void cutPress(Vec3 worldPoint);
  // Cuts the vertices within reach free, and answers how many they were.
  int checkRepelBorders(Rim& rim, Vec3 worldPoint);
  // Answers how many vertices have just come to rest.
  int updateRepelBorders(Rim& rim, std::vector<Vec3>& vertices, float distance, float dt) const;
  void updateRepelMesh(float dt);
  void updateRepelTumor(float dt);

  void dragPress(Vec3 worldPoint);
  void updateDraging(float dt);
  void TearOff();
  void LayOnTray();
  Vec3 StretchToFinger() const;
  void updateDeformation(Vec3 stretch);
  void updateDragHelperPositions();
  void updateTumorHelperPosition();

  void Burn(const RaycastHit& hit);
  void Heal(const RaycastHit& hit);
  // Works on the tissue for a frame. True when that has brought it to the state.
  bool Treat(Vec2 uv, const ImagePixels& brush, PaintTextureState towards);
  void ShowDoneEffect(const RaycastHit& hit) const;

  Ref<MeshRenderer> _meshRenderer;
  Ref<MeshCollider> baseCollider, tumorCollider;
  int matrixShortDivision = 2;
  int matrixLargeDivision = 4;
  float healFractionNeeded = 0.8f;
  float distanceToCut = 0.15f;
  float tumorRepelDistance = 0.015f;
  float bodyRepelDistance = 0.1f;
  float skinElasticity = 10;
  PicturePtr burnBrushTexture, healBrushTexture;
  PaintTextures underTumorTexture;
  float dragElasticity = 10;
  float dragRadious = 0.1f;
  float dragBreakDistance = 0.1f;
  SpecialMessages pickTumorMessage{}, dropInTrayMessage{}, useLaserMessage{}, useAntisepticMessage{};
  StepMessages _cutMessages, _pickMessages, _burnMessages, _healMessages;
  std::vector<TumorRemovalVfxEventConfig> VfxsForStates;

  TumorState _currentState = TumorState::None;
  StepMessages _messages;
  MeshPtr _tumorMesh;
  // The tumour's shape once it is cut free, from which it stretches.
  std::vector<Vec3> _cloneTumorMeshVertices;
  std::optional<PaintTextureConfig> underTumorConfig;
  ImagePixels _burnBrush, _healBrush;

  Rim _tumorRepelBorders, _underTumorRepelBorders, _bodyRepelBorders;
  int _tumorRepelBordersCut = 0;
  int _tumorRepelBordersReady = 0;
  bool _startedRepelCut = false;

  Vec3 _lastDragPoint{0}, _dragDesiredPos{0}, _dragCurrentPos{0};
  // The grab point and the stretch, in the tumour's space.
  Vec3 _startDragRelativePoint{0}, _lastDragRelativeDir{0};
  bool _dragBreakFromBody = false;
  bool _isPressing = false;
  bool _isDraging = false;
};

}  // namespace game
