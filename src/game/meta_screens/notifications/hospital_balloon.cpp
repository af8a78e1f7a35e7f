/*
 * Puts a balloon over a hospital on the world map while something there waits for the player, and
 * turns through the matching pictures. HospitalNotificationsHelper supplies the notifications, the
 * icon config turns them into a list of distinct pictures, and the carousel steps through that
 * list. The balloon controller decides on visibility from the lock, the selection on the map and
 * the notifications. Its Init passes the hospital id on to the carousel, which needs it to read
 * anything.
 */
#include "game/meta_screens/notifications/hospital_balloon.h"

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/meta_screens/hospitals/hospital_helper.h"
#include "game/meta_screens/world_map/world_map_hospitals_notifier.h"

namespace game {

// A path warning without a picture of its own falls back to the general one for
// PatientPathWarning. For other types the warning argument is ignored.
PicturePtr HospitalBalloonIconConfig::GetIcon(HospitalNotificationTypes notificationType,
                                              RoomDiagnosticWarning patientPathWarningType) const {
  if (notificationType == HospitalNotificationTypes::PatientPathWarning) {
    if (const auto special = GetSpecialIcon(patientPathWarningType)) return special;
  }
  return notificationIcons.Get(notificationType);
}

// Notifications that share a picture count once: a mission reward and two path warnings without
// special pictures give two pictures, not three.
std::vector<PicturePtr> HospitalBalloonIconConfig::GetIcons(
    const std::vector<HospitalNotification>& notifications) const {
  std::vector<PicturePtr> icons;
  for (const HospitalNotification& notification : notifications) {
    const auto* warning = std::get_if<RoomDiagnosticWarning>(&notification);
    // Max only fills the second argument here, as GetIcon does not read it for these types.
    const PicturePtr icon =
        warning ? GetIcon(HospitalNotificationTypes::PatientPathWarning, *warning)
                : GetIcon(std::get<HospitalNotificationTypes>(notification), RoomDiagnosticWarning::Max);
    if (!icon) {
      const std::string name = std::visit([](auto value) { return EnumName(value); }, notification);
      GameLog::LogError("No icon found for " + name + ". Check HospitalBalloonIconConfig.");
    } else if (!Holds(icons, icon)) {
      icons.push_back(icon);
    }
  }
  return icons;
}

void HospitalBalloonIconCarouselController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _icon, _iconConfig, _carouselAnimator);
  METHODS(fields, LoadNextNotificationIcon, CheckIfCarrouselAnimationShouldHappen);
}

// The order matters: reading needs the id, and loading needs the list. The index starts at -1, so
// the first load shows picture 0.
void HospitalBalloonIconCarouselController::Init(const std::string& hospitalId) {
  _hospitalId = hospitalId;
  ReadNotifications();
  LoadNextNotificationIcon();
}

// An empty list leaves the last picture in place.
void HospitalBalloonIconCarouselController::LoadNextNotificationIcon() {
  if (_currentNotificationIcons.empty()) return;
  ++_currentNotificationIndex;
  // Tests for past the end rather than equal to it, because the list may have shrunk since the
  // last step: index 4 against two pictures also goes back to 0.
  if (_currentNotificationIndex >= std::ssize(_currentNotificationIcons)) _currentNotificationIndex = 0;
  _icon->SetPicture(_currentNotificationIcons[_currentNotificationIndex]);
}

void HospitalBalloonIconCarouselController::CheckIfCarrouselAnimationShouldHappen() {
  ReadNotifications();
  // A balloon may come up for a notification that arose after the map was opened.
  if (!_icon->GetPicture()) LoadNextNotificationIcon();
  const bool turns = _currentNotificationIcons.size() >= 2;
  _carouselAnimator->SetEnabled(turns);
  // Drops a check that is still waiting, so that calls from elsewhere do not pile up several of
  // them.
  StopAllRoutines();
  if (!turns) StartRoutine(CheckNotificationsCoroutine());
}

// Replaces the list but leaves the index and the visible picture until the next load.
void HospitalBalloonIconCarouselController::ReadNotifications() {
  _currentNotificationIcons = _iconConfig.GetIcons(HospitalNotificationsHelper::GetAllNotifications(_hospitalId));
}

// Waits once and ends. The repetition comes from the call below, which starts a new routine while
// there are fewer than two pictures.
Routine HospitalBalloonIconCarouselController::CheckNotificationsCoroutine() {
  co_await WaitSeconds(1);
  CheckIfCarrouselAnimationShouldHappen();
}

void HospitalBalloonNotificationController::Describe(Fields& fields) {
  Component::Describe(fields);
  FIELDS(fields, _infoCanvas, _hospitalId);
  OPTIONAL_FIELDS(fields, _animator, _iconCarousel);
}

void HospitalBalloonNotificationController::OnCreate() {
  WorldMapHospitalsNotifier::OnHospitalSelected().Add(this, &HospitalBalloonNotificationController::OnHospitalSelected);
  WorldMapHospitalsNotifier::OnHospitalsUnselected().Add(this,
                                                         &HospitalBalloonNotificationController::OnHospitalsUnselected);
  if (HospitalHelper::IsHospitalLocked(_hospitalId)) Hide();
}

// The carousel is optional and is set up first, so that its picture is in place when the balloon
// appears.
void HospitalBalloonNotificationController::Init(const std::string& hospitalId) {
  _hospitalId = hospitalId;
  if (_iconCarousel) _iconCarousel->Init(hospitalId);
  TryToShowBalloon(false);
}

// A lock outweighs force, which only skips the question whether there are notifications. A balloon
// already up is left alone, so its animation does not start over.
void HospitalBalloonNotificationController::TryToShowBalloon(bool force) {
  if (HospitalHelper::IsHospitalLocked(_hospitalId)) return Hide();
  if (IsDisplaying || !(force || HospitalNotificationsHelper::IsThereAnyNotificationToShow(_hospitalId))) return;
  Display(true);
  Extensions::RestartCurrentAnimation(_animator);
}

void HospitalBalloonNotificationController::OnHospitalSelected(const std::string& hospitalId, Ref<Object> /*icon*/) {
  if (hospitalId == _hospitalId) Hide();
}

// Canvas, animator and flag change together here, for showing and hiding alike, so IsDisplaying
// matches what is on screen.
void HospitalBalloonNotificationController::Display(bool shown) {
  _infoCanvas->SetEnabled(shown);
  Extensions::SafeEnable(_animator, shown);
  IsDisplaying = shown;
}

}  // namespace game
