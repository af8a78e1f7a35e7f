/*
 * Places the guide markers of a surgery step, shows those of the current helper type and brings
 * them back after a spell without correct touches. The set... methods only move markers and store
 * how many are in use; apart from the screw effects, nothing appears until showHelper reads those
 * counts, so placement belongs before activeHelper. A correct touch hides the guide, and OnUpdate
 * then counts up to showAgainTime. Tutorial hands follow the same showing and hiding, but also
 * depend on what the profile says was used before.
 */
#include "game/surgery/hud/wound_helpers_logic.h"

#include "engine/ui/rect_transform.h"
#include "game/app_core/util/game_log.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/profile_manager.h"
#include "game/surgery/flow/patient_framing.h"

namespace game {
namespace {

using Marker = Ref<RectTransform>;

constexpr float kScrewEffectSeconds = 1;

// Signed degrees from the x axis: acos gives 0 to 180, and a negative y turns the sign, so (0, -2)
// gives -90. The clamp keeps rounding from pushing acos out of its domain, and a vector of no
// length counts as upright, which avoids a division by zero.
float AngleOf(Vec2 vector) {
  const float length = glm::length(vector);
  if (length <= 1e-5f) return 90;
  const float angle = std::acos(Clamp(vector.x / length, -1.0f, 1.0f)) * kRadToDeg;
  return vector.y < 0 ? -angle : angle;
}

// How many of the points have a marker.
size_t Fitting(const std::vector<Marker>& markers, size_t points) {
  if (points > markers.size())
    GameLog::LogErrorFormat("{0} points to guide to, but {1} markers", points, markers.size());
  return std::min(points, markers.size());
}

// Those beyond `count` are always hidden, so that none is left behind when the count falls.
void ShowFirst(const std::vector<Marker>& markers, size_t count, bool show) {
  for (size_t i = 0; i < markers.size(); ++i) markers[i]->SetActive(show && i < count);
}

}  // namespace

void WoundHelpersLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, cutLine, cutRightBorder, cutLeftBorder, antisepticArea, tumor, stitches, polyps, drag, dragDirection,
         deformDirection, screwEffects, dot, stitchesNormalCut, showAgainTime, _tutorialObjects);
}

void WoundHelpersLogic::OnUpdate() {
  // Follows the zoom every frame, since the window or the patient's scale may change after the
  // markers were placed.
  object->scale = {Zoom(), Zoom(), 1};
  if (_waitTimer) *_waitTimer -= Time().delta;
  if (_waitTimer && *_waitTimer <= 0) {
    _waitTimer.reset();
    ShowFirst(screwEffects, 0, false);
  }
  // The clock runs only while a guide is hidden; showHelper clears _hidden and so stops it.
  if (_currentHelperType == HelperType::None || !_hidden) return;
  _showAgainTimer += Time().delta;
  if (_showAgainTimer < showAgainTime) return;
  // Unlike activeHelper, this lets the tutorial hand come up with the markers.
  showHelper(_currentHelperType, true, false);
  _showAgainTimer = 0;
}

// Showing and hiding

void WoundHelpersLogic::activeHelper(HelperType type) {
  deactiveHelper();
  // None is the last value of the enum, so anything beyond it is brought down to None.
  _currentHelperType = std::min(type, HelperType::None);
  showHelper(_currentHelperType, true, true);
}

void WoundHelpersLogic::deactiveHelper() {
  // Hiding must come before the type is cleared, because showHelper does nothing while the current
  // type is None.
  showHelper(_currentHelperType, false, true);
  _currentHelperType = HelperType::None;
}

void WoundHelpersLogic::showHelper(HelperType type, bool show, bool dontShowTutorial) {
  if (_currentHelperType == HelperType::None) return;
  switch (type) {
    case HelperType::Cut:
      for (const Marker& marker : {cutLine, cutRightBorder, cutLeftBorder}) marker->SetActive(show);
      break;
    case HelperType::Antiseptic: antisepticArea->SetActive(show); break;
    case HelperType::Stitch: ShowFirst(stitches, _activeStitches, show); break;
    case HelperType::Polyp: ShowFirst(polyps, _activePolyps, show); break;
    case HelperType::Tumor: tumor->SetActive(show); break;
    // Arrows are shown together with the drag markers. Drag, DragDirection and DeformDirection
    // share _activeDrags, so whichever was placed last sets the count for all three.
    case HelperType::DragDirection: ShowFirst(dragDirection, _activeDrags, show); [[fallthrough]];
    case HelperType::Drag: ShowFirst(drag, _activeDrags, show); break;
    case HelperType::DeformDirection: ShowFirst(deformDirection, _activeDrags, show); break;
    case HelperType::Dot: ShowFirst(dot, _activeDots, show); break;
    case HelperType::None: break;
  }
  // The drag hands depend on DragState as well as on the type, so they have their own method.
  if (type == HelperType::Drag) {
    ShowDragTutorial(show && !dontShowTutorial);
  } else {
    ShowTutorial(type, show && !dontShowTutorial);
  }
  _hidden = !show;
}

void WoundHelpersLogic::hideHelper(bool hide) {
  if (hide) showHelper(_currentHelperType, true, true);
}

void WoundHelpersLogic::touchCorrectAction() {
  if (!_hidden) showHelper(_currentHelperType, false, false);
  // Reset on each correct touch, so the guide returns showAgainTime seconds after the last one,
  // not after the first.
  _showAgainTimer = 0;
}

// The hands

void WoundHelpersLogic::showTutorial() {
  if (_currentHelperType == HelperType::Drag) return ShowDragTutorial(true);
  if (_currentHelperType != HelperType::None) ShowTutorial(_currentHelperType, true);
}

void WoundHelpersLogic::ShowTutorial(HelperType type, bool show) {
  // Only showing is refused for a tool already used; hiding must still go through.
  if (show && Profile().IsToolAlreadyUsed(static_cast<int>(type), operationType)) return;
  // Relies on the enum's order: the types after Tumor get no hand here, and Drag has its own path.
  if (type > HelperType::Tumor) return;
  ShowHand(type, 0, show);
  MissionManager::Instance()->RegisterToolUsage(static_cast<int>(type));
}

void WoundHelpersLogic::ShowDragTutorial(bool show) {
  using enum FactureState;
  // Whatever the state has become since, a hand that is up must be able to go.
  if (!show) {
    for (const size_t hand : {0, 1}) ShowHand(HelperType::Drag, hand, false);
  }
  if (DragState == WaitTray || DragState == WaitScrews || DragState == None) return;
  if (Profile().IsDragToolAlreadyUsed(static_cast<int>(DragState), operationType)) return;
  MissionManager::Instance()->RegisterDragToolUsage(static_cast<int>(DragState));
  // Hand 0 belongs to RemoveBones, hand 1 to the other states that get this far.
  ShowHand(HelperType::Drag, DragState == RemoveBones ? 0 : 1, show);
}

// A type without an entry, or with too few hands, is passed over silently.
void WoundHelpersLogic::ShowHand(HelperType type, size_t index, bool show) {
  const auto entry = std::ranges::find(_tutorialObjects, type, &WoundTutorialObject::helperType);
  if (entry != _tutorialObjects.end() && index < entry->helperTransforms.size())
    entry->helperTransforms[index]->SetActive(show);
}

// Placement

float WoundHelpersLogic::Zoom() const { return PatientFraming::Height() / Screen::kReferenceHeight * patientScale; }

// Dividing by the zoom cancels the scale that OnUpdate gives the whole object: at a zoom of 2, a
// position of 300 is stored as 150 and drawn at 300. Angles need no such correction, as both axes
// scale alike.
void WoundHelpersLogic::Place(const Marker& marker, Vec2 position, Vec2 direction) const {
  marker->SetAnchoredPosition(position / Zoom());
  marker->object->SetAngles({0, 0, AngleOf(direction)});
}

// Callers keep the returned count, as it says how many markers showHelper may show.
size_t WoundHelpersLogic::PlaceAll(const Markers& markers, const Points& points) const {
  const size_t count = Fitting(markers, points.size());
  for (size_t i = 0; i < count; ++i) markers[i]->SetAnchoredPosition(points[i] / Zoom());
  return count;
}

// Zero asks for the default number and a negative value for none. With a default of 3 and 5
// markers, 0 gives 3, -1 gives 0 and 8 gives 5.
size_t WoundHelpersLogic::StitchCount(int stitchHelpers) const {
  return std::min<size_t>(std::max(stitchHelpers == 0 ? stitchesNormalCut : stitchHelpers, 0), stitches.size());
}

void WoundHelpersLogic::setCutPosition(Vec2 start, Vec2 end, float antisepticAreaWidth, int stitchHelpers) {
  const Vec2 along = end - start;
  const Vec2 middle = (start + end) / 2.0f;
  const float length = glm::length(along);
  cutLine->SetWidth(length / Zoom());
  Place(cutLine, middle, along);
  Place(cutRightBorder, start, along);
  Place(cutLeftBorder, end, along);
  // A cut 200 long with a width of 40 gets an area of 240 by 80, so it reaches 20 past each end
  // and 40 to each side.
  antisepticArea->SetSize(Vec2(length + antisepticAreaWidth, 2 * antisepticAreaWidth) / Zoom());
  Place(antisepticArea, middle, along);
  setStitchPositions({start, end}, stitchHelpers);
}

// Spreads the stitches evenly along a line of several segments, leaving the same gap before the
// first and after the last. Through (0,0), (100,0) and (100,100), three stitches lie 50, 100 and
// 150 along the way: at (50,0), (100,0) and (100,50). Fewer than two points give no stitches.
void WoundHelpersLogic::setStitchPositions(const Points& points, int stitchHelpers) {
  _activeStitches = points.size() < 2 ? 0 : StitchCount(stitchHelpers);
  float total = 0;
  for (size_t i = 1; i < points.size(); ++i) total += glm::distance(points[i - 1], points[i]);

  for (size_t i = 0; i < _activeStitches; ++i) {
    float distance = total * static_cast<float>(i + 1) / static_cast<float>(_activeStitches + 1);
    size_t segment = 0;
    // The last segment is never left, so a remainder from rounding can't lead past the end of the
    // points.
    while (segment + 2 < points.size() && distance > glm::distance(points[segment], points[segment + 1])) {
      distance -= glm::distance(points[segment], points[segment + 1]);
      ++segment;
    }
    const Vec2 along = points[segment + 1] - points[segment];
    Place(stitches[i], points[segment] + DirectionOf(along) * distance, along);
  }
}

void WoundHelpersLogic::setPolypsPositions(const Points& points) { _activePolyps = PlaceAll(polyps, points); }

void WoundHelpersLogic::setDragPositions(const Points& points) { _activeDrags = PlaceAll(drag, points); }

void WoundHelpersLogic::setDotPositions(const Points& points) { _activeDots = PlaceAll(dot, points); }

void WoundHelpersLogic::setDragDirections(const Points& starts, const Points& ends) {
  _activeDrags = Fitting(dragDirection, std::min(starts.size(), ends.size()));
  for (size_t i = 0; i < _activeDrags; ++i) {
    dragDirection[i]->SetWidth(glm::distance(starts[i], ends[i]) / Zoom());
    // An arrow is centred between its ends and stretched to their distance, whereas a deform arrow
    // sits at its start and keeps its width.
    Place(dragDirection[i], (starts[i] + ends[i]) / 2.0f, ends[i] - starts[i]);
  }
}

void WoundHelpersLogic::setDeformDirections(const Points& starts, const Points& ends) {
  _activeDrags = Fitting(deformDirection, std::min(starts.size(), ends.size()));
  for (size_t i = 0; i < _activeDrags; ++i) Place(deformDirection[i], starts[i], ends[i] - starts[i]);
}

void WoundHelpersLogic::setTumorPosition(float x, float y) { tumor->SetAnchoredPosition(Vec2(x, y) / Zoom()); }

void WoundHelpersLogic::setAndShowScrewEffects(const Points& points) {
  ShowFirst(screwEffects, PlaceAll(screwEffects, points), true);
  // Each call starts the time anew; OnUpdate hides the effects when it runs out, whatever helper
  // is current.
  _waitTimer = kScrewEffectSeconds;
}

}  // namespace game
