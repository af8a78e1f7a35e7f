/*
 * Dims the scene around whatever a tutorial highlights, and places its arrows. The manager edits
 * the lists of names in the shared TutorialHighlightData and then raises one of its two events;
 * the elements listen and recolour themselves, so neither side knows the other. Starting or ending
 * a highlight also raises onRequestPause. Arrows are independent of the dimming, and showing the
 * world arrow hides the interface one and the reverse. Init has to run before a station can be
 * found by name.
 */
#include "game/time_management/tutorial/highlights.h"

#include "engine/graphics/screen.h"
#include "engine/ui/rect_transform.h"
#include "game/app_core/util/game_log.h"
#include "game/time_management/requests/ui_request.h"
#include "game/time_management/stations/incubator.h"

namespace game::nursery {

namespace {

using enum TutorialArrowDirection;

constexpr Color kDimmed{0.3f, 0.3f, 0.3f, 1};

TutorialHighlightData& Highlights() { return Slot<TutorialHighlightData>(); }

// Turns about z in degrees. FROM_RIGHT and NONE leave the arrow unrotated.
Quat GetArrowRotation(TutorialArrowDirection direction) {
  return FromEuler({0, 0,
                    direction == FROM_TOP      ? 90
                    : direction == FROM_LEFT   ? 180
                    : direction == FROM_BOTTOM ? 270
                                               : 0});
}

// The middle of the given side, in the anchor's units: FROM_TOP gives (0.5, 1), and NONE gives the
// centre.
Vec2 EdgeOf(TutorialArrowDirection direction) {
  return {direction == FROM_LEFT    ? 0
          : direction == FROM_RIGHT ? 1
                                    : 0.5f,
          direction == FROM_BOTTOM ? 0
          : direction == FROM_TOP  ? 1
                                   : 0.5f};
}

}  // namespace

// Raises no event, so the elements keep their present colours until a caller raises one.
void TutorialHighlightData::Clear() {
  highlightedUIElements.clear();
  highlightedStations.clear();
}

void TutorialHighlightElement::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, affectChildren, stationName);
}

void TutorialHighlightElement::OnCreate() {
  // A station on the same object overrides the name from the fields. This has to come before the
  // first update, which chooses by that name.
  if (const auto station = GetComponent<Station>()) stationName = station->stationName;
  // An element created during a highlight has missed the event, so it catches up here.
  if (Highlights().IsAnyHighlight()) UpdateHighlight();
  Highlights().onHighlightChange.Add(this, &TutorialHighlightElement::UpdateHighlight);
  Highlights().onDisableHighlight.Add(this, [this] { SetHighlight(true); });
}

void TutorialHighlightElement::SetDimmable(bool value) {
  SetEnabled(value);
  // The colours have to be restored here, because UpdateHighlight ignores an element that is
  // switched off.
  if (!value) SetHighlight(true);
}

void TutorialHighlightElement::UpdateHighlight() {
  if (!IsEnabled()) return;
  SetHighlight(stationName == StationNames::NONE ? Holds(Highlights().highlightedUIElements, object->name)
                                                 : TutorialHighlightManager::IsHighlighted(stationName));
}

// A filled colorCache also marks the element as dimmed. Without that test a second dimming would
// take the dark colours for the originals: 0.8 would go to 0.24, then to 0.07, and could not be
// brought back. Restoring empties the cache, so doing it twice changes nothing.
void TutorialHighlightElement::SetHighlight(bool isHighlighted) {
  if (isHighlighted) {
    for (const auto& color : std::exchange(colorCache, {})) color.Set(color.initial);
  } else if (colorCache.empty()) {
    colorCache = ColorsOf(*object, affectChildren);
    for (const auto& color : colorCache) color.Set(color.initial * kDimmed);
  }
}

void TutorialHighlightManager::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, tutorialArrow, uiTutorialArrow, tutorialTopBarElement, tutorialTopUIArrowTarget);
}

void TutorialHighlightManager::Init(const std::vector<Ref<Station>>& levelStations) {
  for (const auto& station : levelStations) stations.Set(station->stationName, station);
  HideArrow();
}

Ref<Station> TutorialHighlightManager::FindStation(StationNames stationName) const {
  const Ref<Station> station = stations.Get(stationName);
  if (!station) GameLog::LogErrorFormat("Station {0} not found in Tutorial list!", stationName);
  return station;
}

bool TutorialHighlightManager::IsHighlighted(StationNames stationName) {
  return Holds(Highlights().highlightedStations, stationName);
}

void TutorialHighlightManager::AnnounceStart() {
  Highlights().onHighlightChange();
  onRequestPause(true);
}

void TutorialHighlightManager::AnnounceEnd() {
  // While another highlight remains, the elements compare themselves with the lists again. With
  // both lists empty that comparison would dim them all, so the other event is raised to restore
  // them.
  if (Highlights().IsAnyHighlight()) {
    Highlights().onHighlightChange();
  } else {
    Highlights().onDisableHighlight();
  }
  onRequestPause(false);
}

void TutorialHighlightManager::HighlightStation(StationNames stationName) {
  // A station enters the list at most once, so a repeated call raises no second pause request. A
  // name the level lacks is logged and changes nothing.
  if (IsHighlighted(stationName) || !FindStation(stationName)) return;
  Highlights().highlightedStations.push_back(stationName);
  AnnounceStart();
}

void TutorialHighlightManager::EndHighlightStation(StationNames stationName) {
  if (!IsHighlighted(stationName))
    return GameLog::LogWarningFormat("Station {0} has not beed highlighted to disable highlight!", stationName);
  if (!FindStation(stationName)) return;
  std::erase(Highlights().highlightedStations, stationName);
  AnnounceEnd();
}

void TutorialHighlightManager::HighlightTopUI() {
  // Elements are matched by the name of their own object, so each object listed here needs the
  // same name as the element meant to stay bright.
  for (const auto& element : tutorialTopBarElement) Highlights().highlightedUIElements.push_back(element->name);
  ShowArrowOnUIElement(tutorialTopUIArrowTarget, FROM_BOTTOM);
  AnnounceStart();
}

void TutorialHighlightManager::EndTopUIHighlight() {
  // Highlighted stations stay in their list, so AnnounceEnd may leave the rest of the scene
  // dimmed.
  Highlights().highlightedUIElements.clear();
  HideArrow();
  AnnounceEnd();
}

// Raising the change event with empty lists dims every enabled element, since none can match.
// Unlike the highlights, this asks for no pause.
void TutorialHighlightManager::ShowHUDOverlay(bool value) {
  Highlights().Clear();
  if (value) {
    Highlights().onHighlightChange();
  } else {
    Highlights().onDisableHighlight();
  }
}

void TutorialHighlightManager::ShowArrow(bool inWorld) {
  tutorialArrow->SetActive(inWorld);
  uiTutorialArrow->SetActive(!inWorld);
}

void TutorialHighlightManager::HideArrow() {
  tutorialArrow->SetActive(false);
  uiTutorialArrow->SetActive(false);
}

// The world arrow only takes the station's place: as its child it would be dimmed with it.
void TutorialHighlightManager::ShowArrowOnStation(StationNames stationName, TutorialArrowDirection direction) {
  const Ref<Station> station = FindStation(stationName);
  if (!station) return;
  ShowArrow(true);
  tutorialArrow->SetWorldPosition(
      (station->tutorialArrowContainer ? station->tutorialArrowContainer : station->object)->LocalToWorld({0, 0, -5}));
  tutorialArrow->SetWorldRotation(GetArrowRotation(direction));
}

void TutorialHighlightManager::ShowArrowOnIncubator(Ref<Incubator> incubator) {
  ShowArrow(true);
  if (!incubator) return;
  tutorialArrow->SetWorldPosition(incubator->object->LocalToWorld({0, -0.25f, -6}));
  tutorialArrow->SetWorldRotation(GetArrowRotation(FROM_BOTTOM));
}

void TutorialHighlightManager::ShowArrowOnAction(Ref<Incubator> incubator, const RequestActionPtr& action) {
  ShowArrow(false);
  // Null if the incubator, the action or its icon is missing; the arrow then keeps its earlier
  // place.
  const auto icon = incubator && action ? incubator->uiElement->GetUIAction(*action) : nullptr;
  if (!icon) return;
  const Ref<Object> bubble = incubator->uiElement->object;
  // As a child of the bubble the arrow moves with it. The offset is taken in the bubble's own
  // space, so an icon at x 100 there puts the arrow at x 30, whatever the bubble's scale.
  uiTutorialArrow->object->SetParent(bubble);
  uiTutorialArrow->object->rotation = GetArrowRotation(FROM_LEFT);
  uiTutorialArrow->SetWorldPosition(bubble->LocalToWorld(bubble->WorldToLocal(icon->WorldPosition()) - Vec3(70, 0, 0)));
}

void TutorialHighlightManager::ShowArrowOnUIElement(Ref<Object> element, TutorialArrowDirection direction) {
  // This call resets the scale, so the mirroring below has to follow it.
  ShowArrowOnUIElement(element, direction, EdgeOf(direction));
  if (direction != FROM_LEFT && direction != FROM_RIGHT) return;
  const bool leftOfCentre = RectOf(element)->WorldPosition().x < static_cast<float>(Screen::Width()) / 2;
  // Mirrored when the arrow comes from the side of the screen that the element is on: FROM_LEFT
  // gives -0.5 in the left half and 0.5 in the right half.
  uiTutorialArrow->object->scale = {leftOfCentre == (direction == FROM_LEFT) ? -0.5f : 0.5f, 1, 1};
}

// The anchor is turned into an offset from the centre. On an element of 200 by 80, (0.5, 0) gives
// (0, -40) and (1, 0.5) gives (100, 0).
void TutorialHighlightManager::ShowArrowOnUIElement(Ref<Object> element, TutorialArrowDirection direction,
                                                    Vec2 anchor) {
  ShowArrow(false);
  uiTutorialArrow->object->SetParent(element);
  // Also clears a mirrored scale left by an earlier call.
  uiTutorialArrow->object->scale = {0.5f, 0.5f, 1};
  uiTutorialArrow->object->rotation = GetArrowRotation(direction);
  // The arrow hangs from the element's centre.
  uiTutorialArrow->SetAnchoredPosition(RectOf(element)->Size() * (anchor - 0.5f));
}

}  // namespace game::nursery
