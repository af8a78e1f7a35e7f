#pragma once

#include "game/content_data/rows/surgery_enums.h"
#include "game/surgery/surgery_types.h"

namespace engine {
class RectTransform;
}

namespace game {

// Draws the guides of the present step over the wound. They hide while the player works and return after a pause.
// Points are HUD positions: from the centre of the screen (see OperationStage::WorldToHud). The guides are scaled as
// the patient is, so they keep their places on it when the window changes its shape.
class WoundHelpersLogic : public Component {
 public:
  NAMED_MEMBER_ENUM(HelperType, Cut, Antiseptic, Stitch, Polyp, Tumor, Drag, DragDirection, DeformDirection, Dot, None);
  using Points = std::vector<Vec2>;

  // The hands that show a newcomer one kind of gesture.
  struct WoundTutorialObject {
    void Describe(Fields& fields) { FIELDS(fields, helperType, helperTransforms); }

    HelperType helperType = HelperType::None;
    std::vector<Ref<Object>> helperTransforms;
  };

  void Describe(Fields& fields) override;

  void activeHelper(HelperType type);
  void deactiveHelper();
  void showHelper(HelperType type, bool show, bool dontShowTutorial);
  // Given true after a wrong tool was picked, it brings the markers back as a hint.
  void hideHelper(bool hide);
  void touchCorrectAction();
  // Shows the hand of the current guide.
  void showTutorial();
  void ShowTutorial(HelperType type, bool show);
  void ShowDragTutorial(bool show);

  // Places the cut line, the antiseptic area and the stitches of a straight wound.
  void setCutPosition(Vec2 start, Vec2 end, float antisepticAreaWidth, int stitchHelpers);
  void setStitchPositions(const Points& points, int stitchHelpers);
  void setPolypsPositions(const Points& points);
  void setDragPositions(const Points& points);
  void setDotPositions(const Points& points);
  void setDragDirections(const Points& starts, const Points& ends);
  void setDeformDirections(const Points& starts, const Points& ends);
  void setTumorPosition(float x, float y);
  void setAndShowScrewEffects(const Points& points);

  HelperType CurrentHelperType() const { return _currentHelperType; }

  // How much the block itself is enlarged.
  float patientScale = 1;
  FactureState DragState = FactureState::None;
  OperationTypes operationType = OperationTypes::Max;

 protected:
  void OnUpdate() override;

 private:
  using Markers = std::vector<Ref<RectTransform>>;

  float Zoom() const;
  void Place(const Ref<RectTransform>& marker, Vec2 position, Vec2 direction) const;
  // Answers how many of the points have a marker.
  size_t PlaceAll(const Markers& markers, const Points& points) const;
  size_t StitchCount(int stitchHelpers) const;
  void ShowHand(HelperType type, size_t index, bool show);

  Ref<RectTransform> cutLine, cutRightBorder, cutLeftBorder, antisepticArea, tumor;
  Markers stitches, polyps, drag, dragDirection, deformDirection, screwEffects, dot;
  int stitchesNormalCut = 3;
  float showAgainTime = 3;
  std::vector<WoundTutorialObject> _tutorialObjects;

  HelperType _currentHelperType = HelperType::None;
  float _showAgainTimer = 0;
  bool _hidden = true;
  size_t _activePolyps = 0, _activeDrags = 0, _activeStitches = 0, _activeDots = 0;
  // Until the screw effects go.
  std::optional<float> _waitTimer;
};

}  // namespace game
