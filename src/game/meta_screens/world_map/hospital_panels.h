/*
 * Declares what the world map shows about a hospital: a canvas with name and buttons, panels that
 * attach to its icon, and a pop-up with its figures. The panels share HospitalContextualInfo,
 * which owns the display state and the subscriptions; derived classes override ToggleDisplay to
 * choose their hospitals and fill in their content before calling the base.
 */
#pragma once

#include "game/app_core/popups/pop_up_controller.h"
#include "game/app_core/popups/pop_up_model.h"
#include "game/content_data/rows/rows_fwd.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class EventTimeAndProgressController;
class HospitalInfoBaseBehaviour;
class HospitalValueLabel;
class WorldMapHospitalIconController;

// The name and the action buttons of the selected hospital.
class HospitalGroupCanvasController : public Component {
 public:
  void Describe(Fields& fields) override;
  void ToggleHospitalButtonHighlight(bool enable) { _hospitalButtonHighlight->SetActive(enable); }

 private:
  void OnStart() override;
  void OnHospitalSelected(const std::string& hospitalId, Ref<Object> icon);
  void OnHospitalsUnselected();
  void ShowName(const std::string& hospitalId);

  Ref<Object> _hospitalGroupCanvasGO;
  Ref<Text> _hospitalName;
  // Each button receives the row and the icon of the hospital on selection.
  std::vector<Ref<HospitalInfoBaseBehaviour>> _buttonsBehaviours;
  Ref<Object> _hospitalButtonHighlight;
  // Empty while nothing is selected. It may also hold a locked hospital, for which the canvas is
  // not opened.
  std::string selectedHospitalId;
};

// A panel that attaches itself to the icon of the selected hospital.
class HospitalContextualInfo : public Component {
 public:
  void Describe(Fields& fields) override;
  // Runs on each general unselection, so an override decides whether the panel reacts to it.
  virtual void Hide() { Display(false); }
  virtual void ToggleDisplay(const std::string& hospitalId, Ref<Object> icon);

  bool IsDisplaying = false;

 protected:
  void OnCreate() override;

 private:
  void Display(bool shown);

  Ref<Canvas> _infoCanvas;
  Ref<Animator> _animator;
  // When false, the panel is visible from its creation, before any selection.
  bool _hideOnAwake = true;
  // Decides what a selection does while the panel is shown: true unselects all hospitals, false
  // ignores it.
  bool _toggleBehaviour = true;
  // When false, the panel hears no selections and appears only if ToggleDisplay is called
  // directly.
  bool _subscribeToHospitalSelectEvents = true;
};

// The beds and patients of an open hospital.
class HospitalSummaryInfoController : public HospitalContextualInfo {
 public:
  void Describe(Fields& fields) override;
  void ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) override;

 private:
  Ref<HospitalValueLabel> bedsValueGetter;
  Ref<HospitalValueLabel> patientsGetter;
};

// The time and progress of the live event.
class HospitalEventSummaryInfoController : public HospitalContextualInfo {
 public:
  void Describe(Fields& fields) override;
  void ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) override;

 private:
  Ref<EventTimeAndProgressController> _eventProgressController;
};

// What a locked hospital still needs. It stays through unselections.
class HospitalRequirementsController : public HospitalContextualInfo {
 public:
  void Describe(Fields& fields) override;
  void Hide() override {}
  void ToggleDisplay(const std::string& hospitalId, Ref<Object> icon) override;

 private:
  void OnCreate() override;

  Ref<Text> _requiredAmount;
  // Optional. When set, the panel is tied to this icon from the start.
  Ref<WorldMapHospitalIconController> _hospitalIconTransform;
};

struct HospitalInfoPopUpModel : PopUpModel {
  HospitalInfoPopUpModel() : PopUpModel(PopUpSceneIndex::HospitalInfo) {}

  // Must be set before the pop-up is shown, since Init reads the id from it.
  RowPtr<HospitalDataEntry> hospitalData;
};

// A hospital's name and figures.
class HospitalInfoPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  void OnChangeRequest();

 private:
  void ShowName();

  Ref<Text> _hospitalNameTitle;
  Ref<HospitalValueLabel> _staffGetter;
  Ref<HospitalValueLabel> _patientsGetter;
  Ref<HospitalValueLabel> _bedsGetter;
  Ref<HospitalValueLabel> _perkGetter;
  std::string _hospitalId;
};

}  // namespace game
