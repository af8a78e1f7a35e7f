/*
 * Slides a tray in and out through animator triggers and tells, in screen points, how far it has
 * moved and where pieces can lie on it. showTray and hideTray ignore a repeated call by means of
 * _isShowing, and both store the tray's position as the start for the next deltaScreenPos. Layouts
 * are gathered once, at the first request for positions. Carried pieces get numbered layers and
 * cameras that match by that number.
 */
#include "game/surgery/trays/new_tray_controller.h"

#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/physics.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/surgery/flow/patient_framing.h"

namespace game {

void NewTrayController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, trayCamera, trayAnimator, trayObject, trayShowTime, trayHideTime, trayCenter, randomScreenHeight);
  OPTIONAL_FIELDS(fields, placementParent);
}

void NewTrayController::showTray() {
  if (_isShowing) return;
  trayAnimator->SetTrigger("EnterTray");
  PlaySound(AudioEventsType::TrayEnterOrExit);
  _isShowing = true;
  _lastPosition = trayObject->WorldPosition();
}

void NewTrayController::hideTray() {
  if (!_isShowing) return;
  _lastPosition = trayObject->WorldPosition();
  trayAnimator->SetTrigger("ExitTray");
  _isShowing = false;
  PlaySound(AudioEventsType::TrayEnterOrExit);
}

Vec2 NewTrayController::deltaScreenPos() {
  // Reading uses up the movement: the exchange makes the present position the new start, so a
  // second call with the tray at rest gives zero.
  const Vec3 before = std::exchange(_lastPosition, trayObject->WorldPosition());
  return trayCamera->WorldToScreenPoint(_lastPosition) - trayCamera->WorldToScreenPoint(before);
}

bool NewTrayController::checkOverTray(Vec2 screenPos) const {
  // The ray sees only the tray object's layer and ends after 1000 units; a hit on any collider of
  // that layer counts as the tray.
  return Physics::Raycast(trayCamera->ScreenPointToRay(screenPos), 1000, LayerMask::Of(trayObject->layer)).has_value();
}

Vec3 NewTrayController::GetTrayCenterScreenPosition() const {
  return trayCamera->WorldToScreenPoint(trayCenter->WorldPosition());
}

void NewTrayController::CalculatePlacements() {
  if (placementParent) {
    for (const Ref<Object>& layout : placementParent->Children()) {
      // Layouts are filed by their number of places, so a layout with four children serves a
      // request for four pieces.
      _trayPlacements.Set(static_cast<size_t>(layout->ChildCount()), layout->Children());
    }
  }
  // Set even without a placementParent, so the search isn't repeated and the centre is used
  // instead.
  _placementCalculated = true;
}

std::vector<Vec3> NewTrayController::GetTrayPositions(size_t elements) {
  if (!_placementCalculated) CalculatePlacements();
  // The scatter is a share of the height: 0.01 of a height of 1000 moves a piece by up to 10
  // points either way on both axes.
  const float scatter = randomScreenHeight * PatientFraming::Height();
  const auto* places = _trayPlacements.Find(elements);
  std::vector<Vec3> positions;
  for (size_t i = 0; i < elements; ++i) {
    // Without a layout for this number, the pieces all gather at the tray's centre, set apart only
    // by the scatter.
    Vec3 position = trayCamera->WorldToScreenPoint((places ? (*places)[i] : trayCenter)->WorldPosition());
    position.x += Slot<Random>().Range(-scatter, scatter);
    position.y += Slot<Random>().Range(-scatter, scatter);
    positions.push_back(position);
  }
  return positions;
}

Layer NewTrayController::PieceLayer(int number) const {
  // A tray layer named "Tray" gives "Tray+2" for piece 2, so a layer of that name has to exist for
  // the piece.
  return Layer(fmt::format("{}+{}", trayObject->layer.Name(), number));
}

Ref<Camera> NewTrayController::MakePieceCamera(const Ref<Camera>& mainCamera, int number,
                                               const std::string& name) const {
  const Ref<Object> holder = Object::Create(name, mainCamera->object);
  // Switched off before the camera is added, so it can't draw until the caller turns the holder
  // on.
  holder->SetActive(false);
  const Ref<Camera> camera = holder->AddComponent<Camera>();
  // The copy must come before the settings below, or it would overwrite the depth, background and
  // mask that set this camera apart.
  camera->CopyFrom(*mainCamera);
  holder->AddComponent<PatientFraming>();
  // Zero offset and no rotation under the main camera give the piece the same viewpoint as the
  // patient.
  holder->position = Vec3(0);
  holder->rotation = kNoRotation;
  camera->depth = trayCamera->depth + static_cast<float>(number);
  camera->backgroundColor = Color::Clear();
  camera->cullingMask = LayerMask::Of(PieceLayer(number));
  return camera;
}

}  // namespace game
