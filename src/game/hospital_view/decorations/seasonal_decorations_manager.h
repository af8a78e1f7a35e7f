#pragma once

#include "engine/base/date_time.h"
#include "game/app_core/singleton.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class MeshRenderer;
}

namespace game {

class HospitalMainViewController;

// The places of one hospital that a season dresses.
class SeasonalDecorationAnchors : public Component {
 public:
  struct MaterialChangeConfig {
    void Describe(Fields& fields);

    std::string MaterialChangeTargetIds;
    Ref<MeshRenderer> MeshToChange;
  };

  void Describe(Fields& fields) override;

  Ref<Object> _anchorForCameraVFX;
  Ref<Object> _anchorForEnvironmentDecorations;
  Ref<Object> _anchorForHospitalTileDecorations;
  Ref<Object> _anchorForRoofDecorations;
  std::vector<MaterialChangeConfig> _materialsChangeConfiguration;
  // The season whose decorations stand here.
  std::string decoratedFor;
};

// Dresses the hospitals for the current seasonal event.
class SeasonalDecorationsManager : public Singleton<SeasonalDecorationsManager> {
 public:
  // One season's period, on the server's clock.
  struct RuntimeEventStatus {
    bool HasStarted() const;
    bool HasExpired() const;
    bool IsActive() const { return HasStarted() && !HasExpired(); }
    TimeSpan ElapsedTime() const;
    TimeSpan RemainingTime() const;
    int CurrentDay() const { return ElapsedTime().Days(); }

    std::string Id;
    DateTime StartTime;
    DateTime EndTime;
    RowPtr<SeasonalDecorationsEntry> seasonalDecorationConfig;
  };

  // Finds the season that is running, and dresses this hospital for it once.
  void Init(Ref<HospitalMainViewController> sceneController);
  // Makes the first running season the current one; false if none runs.
  bool FindRunningSeason();
  bool IsAnySeasonDecorationActive() { return currentActiveEvent && currentActiveEvent->IsActive(); }
  void checkForDepartmentCoverDecoration(Ref<Object> anchor);
  void checkForHospitalTileDecorations(Ref<Object> anchor);
  void setHospitalTileDecorations(RowPtr<SeasonalDecorationsEntry> config, Ref<Object> anchor);

  std::optional<RuntimeEventStatus> currentActiveEvent;

 private:
  void Decorate(SeasonalDecorationAnchors& anchors);
  void PlaceAll(const std::vector<std::string>& names, const std::vector<std::string>& bundles, Ref<Object> anchor);
  void Place(const std::string& name, const std::string& bundle, Ref<Object> anchor);
  std::string AssetName(const std::string& name, const std::string& bundle) const;
};

}  // namespace game
