#pragma once

#include "engine/graphics/picture.h"
#include "game/meta_screens/notifications/hospital_notifications_helper.h"

namespace engine {
class Animator;
class Canvas;
class Image;
}  // namespace engine

namespace game {

// The picture of each notification, and of the warnings that have one of their own.
struct HospitalBalloonIconConfig {
  void Describe(Fields& fields) { FIELDS(fields, notificationIcons, patientPathSpecialWarningIcons); }
  PicturePtr GetIcon(HospitalNotificationTypes notificationType, RoomDiagnosticWarning patientPathWarningType) const;
  PicturePtr GetSpecialIcon(RoomDiagnosticWarning warningType) const {
    return patientPathSpecialWarningIcons.Get(warningType);
  }
  // Each picture once, in order of first appearance.
  std::vector<PicturePtr> GetIcons(const std::vector<HospitalNotification>& notifications) const;

  OrderedMap<HospitalNotificationTypes, PicturePtr> notificationIcons;
  OrderedMap<RoomDiagnosticWarning, PicturePtr> patientPathSpecialWarningIcons;
};

// The picture in a balloon, which its animation takes through the hospital's notifications.
class HospitalBalloonIconCarouselController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& hospitalId);
  void LoadNextNotificationIcon();
  // With fewer than two pictures the animation rests, and this looks again every second.
  void CheckIfCarrouselAnimationShouldHappen();

 private:
  void ReadNotifications();
  Routine CheckNotificationsCoroutine();

  Ref<Image> _icon;
  HospitalBalloonIconConfig _iconConfig;
  Ref<Animator> _carouselAnimator;
  std::string _hospitalId;
  std::vector<PicturePtr> _currentNotificationIcons;
  int _currentNotificationIndex = -1;
};

// The balloon over a hospital on the world map.
class HospitalBalloonNotificationController : public Component {
 public:
  void Describe(Fields& fields) override;
  void Init(const std::string& hospitalId);
  void TryToShowBalloon(bool force);
  void Hide() { Display(false); }

  bool IsDisplaying = false;

 private:
  void OnCreate() override;
  void OnHospitalSelected(const std::string& hospitalId, Ref<Object> icon);
  void OnHospitalsUnselected() { TryToShowBalloon(false); }
  void Display(bool shown);

  Ref<Canvas> _infoCanvas;
  Ref<Animator> _animator;
  Ref<HospitalBalloonIconCarouselController> _iconCarousel;
  std::string _hospitalId;
};

}  // namespace game
