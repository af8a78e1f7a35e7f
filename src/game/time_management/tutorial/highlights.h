#pragma once

#include "engine/animation/appearance.h"
#include "game/time_management/requests/order_request.h"

namespace engine {
class RectTransform;
}  // namespace engine

namespace game::nursery {

class Incubator;
class Machine;
class Station;

// The side that an arrow comes from.
enum class TutorialArrowDirection { NONE, FROM_TOP, FROM_LEFT, FROM_RIGHT, FROM_BOTTOM };

// What stays bright while everything else is dimmed; reached as Slot<TutorialHighlightData>().
struct TutorialHighlightData {
  bool IsAnyHighlight() const { return !highlightedUIElements.empty() || !highlightedStations.empty(); }
  void Clear();

  // By object name.
  std::vector<std::string> highlightedUIElements;
  std::vector<StationNames> highlightedStations;
  Action onHighlightChange, onDisableHighlight;
};

// Dims its station or part of the interface while something else is highlighted.
class TutorialHighlightElement : public Component {
 public:
  void Describe(Fields& fields) override;
  // Switched off, it keeps its own colours.
  void SetDimmable(bool value);

 private:
  void OnCreate() override;
  void UpdateHighlight();
  void SetHighlight(bool isHighlighted);

  bool affectChildren = false;
  // NONE for a part of the interface.
  StationNames stationName = StationNames::NONE;
  // The dimmed colours, with what they were before.
  std::vector<Channel<Color>> colorCache;
};

// Highlights stations and the top bar, and points the tutorials' arrows.
class TutorialHighlightManager : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::vector<Ref<Station>>& levelStations);
  void HighlightStation(StationNames stationName);
  void EndHighlightStation(StationNames stationName);
  void HighlightTopUI();
  void EndTopUIHighlight();
  // Dims everything, or nothing.
  static void ShowHUDOverlay(bool value);
  static bool IsHighlighted(StationNames stationName);

  void ShowArrowOnStation(StationNames stationName, TutorialArrowDirection direction);
  void ShowArrowOnIncubator(Ref<Incubator> incubator);
  void ShowArrowOnAction(Ref<Incubator> incubator, const RequestActionPtr& action);
  void ShowArrowOnUIElement(Ref<Object> element, TutorialArrowDirection direction);
  // The anchor is a point of the element, from (0, 0) at its bottom left to (1, 1).
  void ShowArrowOnUIElement(Ref<Object> element, TutorialArrowDirection direction, Vec2 anchor);
  void HideArrow();

  // True when a highlight starts, false when one ends.
  Event<bool> onRequestPause;

 private:
  void OnDestroy() override { Slot<TutorialHighlightData>().Clear(); }
  // Logs a name that the level lacks.
  Ref<Station> FindStation(StationNames stationName) const;
  void ShowArrow(bool inWorld);
  void AnnounceStart();
  void AnnounceEnd();

  Ref<Object> tutorialArrow, tutorialTopUIArrowTarget;
  Ref<RectTransform> uiTutorialArrow;
  std::vector<Ref<Object>> tutorialTopBarElement;
  OrderedMap<StationNames, Ref<Station>> stations;
};

}  // namespace game::nursery
