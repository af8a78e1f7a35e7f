#pragma once

#include "game/app_core/singleton.h"

namespace game {

// Asks a player who has come far enough to rate the game: once a run at most, and never after a rating.
class RateUsManager : public Singleton<RateUsManager> {
 public:
  void Describe(Fields& fields) override;

  // Shows the prompt if it may show, and tells whether it did.
  bool checkForRateUsPopUp();
  bool canShowRateUsPopUp();
  void showRateUsPopUp();

  bool HasShownRateUsPopUpOnThisSession = false;

 private:
  void ReadRequirements();

  std::string _locKeyTitle;
  std::string _locKeySubtitle;
  bool _showSubtitle = false;
  std::string _locKeyDescription;
  std::string _locKeyAcceptButton;
  std::string _locKeyLaterButton;
  int _requirementPlayerLevel = 0;
  std::string _requirementmissionIdx;
};

}  // namespace game
