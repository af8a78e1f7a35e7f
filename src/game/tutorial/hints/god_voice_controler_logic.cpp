/*
 * Shows hint bubbles over the hospital from a fixed pool. Hints are queued until the hospital gets
 * the focus, when each takes a free bubble, which sizes and places itself and, if it points at a
 * room, follows that room as the camera moves. Closing a bubble returns it to the pool, and a
 * forced close first opens the hint that follows. Init has to bind the pool to a hospital view
 * before bubbles can be handed out.
 */
#include "game/tutorial/hints/god_voice_controler_logic.h"

#include "engine/animation/animator.h"
#include "engine/assets/localization.h"
#include "engine/graphics/camera.h"
#include "engine/ui/widgets.h"
#include "game/app_core/singleton.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/tutorial_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_sim/departments/department_container_logic.h"
#include "game/hospital_sim/grid/department_grid_logic.h"
#include "game/hospital_view/main_view/hospital_main_view_controller.h"
#include "game/live_events/departments/event_department_logic.h"

namespace game {
namespace {

bool HasFollowUp(const GodVoiceDataEntry& row) {
  return !row.nextvoiceonclose.empty() && row.nextvoiceonclose != "NONE";
}

RowPtr<GodVoiceDataEntry> FindHint(const std::string& id) { return Design().GodVoiceDataMap.Get(id); }

// The event hospital has tents in place of a grid.
Ref<Object> FindRoom(const HospitalMainViewController& hospital, int roomNumber) {
  if (!hospital.gridLogic) {
    const auto tents = EventDepartmentGridLogic::Instance();
    const auto tent = tents ? tents->DepartmentOfRoom(roomNumber) : nullptr;
    return tent ? tent->object : nullptr;
  }
  // Null means that no room has this number, which initGodVoice reports as an error.
  for (const auto& place : hospital.gridLogic->departmentContainerList) {
    if (place->RoomNumber() == roomNumber) return place->object;
  }
  return nullptr;
}

}  // namespace

void GodVoiceLogic::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, arrows, closeButton, text, verticalOffset, horizontalOffset, animator, myRect, containerRect,
         departmentsHeightOffset);
  METHODS(fields, closeButtonClick);
}

// False means that the hint cannot be shown. This is settled before the bubble is bound or made
// visible, so the caller can leave it in the pool.
bool GodVoiceLogic::initGodVoice(Ref<GodVoiceControlerLogic> controler, Ref<HospitalMainViewController> sceneController,
                                 RowPtr<GodVoiceDataEntry> data) {
  if (data->offset.size() < 2 || data->scale.size() < 2) {
    GameLog::LogError("This hint needs two offsets and two scales: " + data->entryid);
    return false;
  }
  // A reused bubble may still hold the room of its last hint, and Place would then override the
  // menu position.
  _worldPosition.reset();
  if (data->godvoiceplacefamily == GodVoicePlaceFamily::Menus) {
    _screenPosition = sceneController->getMenuPos(data->godvoiceplaceid);
  } else {
    const Ref<Object> room = FindRoom(*sceneController, data->godvoiceplacevalue);
    if (!room) {
      GameLog::LogError("This hint names a room that the hospital does not have: " + data->entryid);
      return false;
    }
    _worldPosition = room->WorldPosition() + Vec3(0, departmentsHeightOffset, 0);
  }

  _controler = controler;
  _sceneController = sceneController;
  _godVoicedata = data;
  // showGodVoices may have hidden the bubble during an earlier use.
  object->hidden = false;
  text->SetText(Translate(data->voicetext));
  closeButton->SetActive(data->canbeclosed);
  // The size is taken once, before any scaling, so that scales do not multiply: a hint at 1.5
  // followed by one at 2 gives twice the original size, not three times.
  if (!_baseSize) _baseSize = containerRect->Size();
  containerRect->SetSize(*_baseSize * Vec2(data->scale[0], data->scale[1]));
  // Comes before Place, which adds the offset worked out here.
  ShowArrow();
  Place();
  animator->SetTrigger("Show");
  _isactive = true;
  return true;
}

void GodVoiceLogic::ShowArrow() {
  using enum GodVoiceDirection;
  // The order must match that of the arrows in the scene, and there may be no more than four of
  // them.
  const std::pair<GodVoiceDirection, Vec2> sides[] = {{Down, {0, -verticalOffset}},
                                                      {Left, {-horizontalOffset, 0}},
                                                      {Up, {0, verticalOffset}},
                                                      {Right, {horizontalOffset, 0}}};
  for (size_t i = 0; i < arrows.size(); ++i) {
    const auto& [direction, shift] = sides[i];
    arrows[i]->SetActive(direction == _godVoicedata->godvoicedirection);
    // The shift of the chosen side is added to the hint's own offset: Down with a vertical offset
    // of 40 and a hint offset of (5, 0) gives (5, -40).
    if (arrows[i]->IsActiveSelf()) _offset = shift + Vec2(_godVoicedata->offset[0], _godVoicedata->offset[1]);
  }
}

void GodVoiceLogic::Place() {
  if (_worldPosition) {
    // Viewport coordinates run from 0 to 1 across the screen, while the position is measured from
    // the centre. On an area of 1000 by 600, the point (0.75, 0.5) becomes (250, 0).
    const Vec2 viewport(_sceneController->mainCameraForScene->WorldToViewportPoint(*_worldPosition));
    _screenPosition = (viewport - 0.5f) * RectOf(_controler)->Size();
  }
  myRect->SetAnchoredPosition(_screenPosition + _offset);
}

void GodVoiceLogic::OnLateUpdate() {
  // Menu hints have no world position and stay where they were placed. A closing bubble is no
  // longer active, so it plays its hiding animation on the spot.
  if (_isactive && _worldPosition && _sceneController) Place();
}

void GodVoiceLogic::closeGodVoice(bool fastClose) {
  animator->SetTrigger(fastClose ? "FastHide" : "Hide");
  _isactive = false;
}

// Goes through the controller so that a follow-up hint opens and the bubble returns to the pool.
void GodVoiceLogic::closeButtonClick() { _controler->forceCloseGodVoice(_godVoicedata->entryid); }

void GodVoiceControlerLogic::Describe(Fields& fields) {
  Singleton::Describe(fields);
  FIELDS(fields, godVoices);
}

// Active bubbles are closed without their follow-ups, and the whole pool becomes free at once. The
// queue is kept, so hints added before the view was bound still appear at its next focus.
void GodVoiceControlerLogic::Init(Ref<HospitalMainViewController> controller) {
  for (const std::string& id : _activeGodVoices.Keys()) _activeGodVoices.Get(id)->closeGodVoice(true);
  _activeGodVoices.Clear();
  _sceneController = controller;
  _freeGodVoices = godVoices;
}

// The pool outlives the hospital view that it is bound to; its bubbles do not.
void GodVoiceControlerLogic::OnLateUpdate() {
  if (_sceneController || !_sceneController.WasSet()) return;
  Init(nullptr);
  // Init has just refilled this list, so it is emptied afterwards. Until another view is bound,
  // activeGodVoice finds no bubble to use.
  _freeGodVoices.clear();
}

void GodVoiceControlerLogic::addGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& rows) {
  for (const auto& row : rows) {
    if (!Holds(_queuedGodVoices, row)) _queuedGodVoices.push_back(row);
  }
}

void GodVoiceControlerLogic::removeGodVoices(const std::vector<RowPtr<GodVoiceDataEntry>>& rows) {
  for (const auto& row : rows) removeGodVoice(row);
}

// Removes the hint and all that would follow it, whether queued or showing. The ids seen so far
// stop a chain that loops: with A leading to B and B back to A, the second A ends it with an
// error.
void GodVoiceControlerLogic::removeGodVoice(RowPtr<GodVoiceDataEntry> row) {
  for (std::set<std::string> removed; row; row = HasFollowUp(*row) ? FindHint(row->nextvoiceonclose) : nullptr) {
    if (removed.contains(row->entryid)) return GameLog::LogError("This hint follows itself: " + row->entryid);
    removed.insert(row->entryid);
    std::erase_if(_queuedGodVoices, [&](const auto& queued) { return queued->entryid == row->entryid; });
    closeGodVoice(row->entryid);
  }
}

void GodVoiceControlerLogic::resetGodVoices() {
  _queuedGodVoices.clear();
  if (_sceneController) Init(_sceneController);
}

void GodVoiceControlerLogic::onHospitalFocus() {
  // The queue is emptied before the hints open. One that finds no free bubble is dropped and not
  // tried again at the next focus.
  for (const auto& row : std::exchange(_queuedGodVoices, {})) activeGodVoice(row);
}

void GodVoiceControlerLogic::activeGodVoice(const RowPtr<GodVoiceDataEntry>& row) {
  if (_freeGodVoices.empty()) return GameLog::Log("not enought free god voices to use");
  if (_activeGodVoices.Get(row->entryid)) return;
  const Ref<GodVoiceLogic> bubble = _freeGodVoices.front();
  if (!bubble->initGodVoice(this, _sceneController, row)) return;
  // The bubble leaves the pool only after it has accepted the hint; a refused hint costs nothing.
  _freeGodVoices.erase(_freeGodVoices.begin());
  _activeGodVoices.Set(row->entryid, bubble);
}

void GodVoiceControlerLogic::closeGodVoice(const std::string& voiceId) {
  const Ref<GodVoiceLogic> bubble = _activeGodVoices.Get(voiceId);
  if (!bubble) return;
  // Bubbles are taken from the front and returned at the back, so one that is still playing its
  // hiding animation is reused last.
  _freeGodVoices.push_back(bubble);
  bubble->closeGodVoice(bubble->Data()->fastclose);
  _activeGodVoices.Remove(voiceId);
}

void GodVoiceControlerLogic::showGodVoices(bool show) {
  // Switching a bubble off would start its animator again, in the hidden state.
  for (const auto& bubble : _activeGodVoices.Values()) bubble->object->hidden = !show;
}

void GodVoiceControlerLogic::checkForceChange(ForceCloseCondition condition) {
  // The ids are gathered first because closing changes the map being walked. Follow-ups opened by
  // the second loop are not tested against the condition.
  std::vector<std::string> due;
  for (const auto& bubble : _activeGodVoices.Values()) {
    if (bubble->Data()->forceclosecondition == condition) due.push_back(bubble->Data()->entryid);
  }
  for (const std::string& id : due) forceCloseGodVoice(id);
}

void GodVoiceControlerLogic::forceCloseGodVoice(const std::string& voiceId) {
  const auto row = FindHint(voiceId);
  if (!row)
    return GameLog::LogError("[GodVoiceControlerLogic] Could not find data in GodVoiceDataMapa for voiceId = " +
                             voiceId);
  // A hint that is not showing must not open its follow-up either.
  if (!_activeGodVoices.Get(voiceId)) return;
  if (HasFollowUp(*row)) {
    if (const auto next = FindHint(row->nextvoiceonclose)) {
      // The old bubble is still taken at this point, so the follow-up needs another free one.
      activeGodVoice(next);
    } else {
      GameLog::LogError(
          "[GodVoiceControlerLogic] Could not find data in GodVoiceDataMapa for data.Nextvoiceonclose = " +
          row->nextvoiceonclose);
    }
  }
  closeGodVoice(voiceId);
}

}  // namespace game
