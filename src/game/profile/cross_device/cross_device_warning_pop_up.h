#pragma once

#include "game/app_core/popups/pop_up_controller.h"

namespace engine {
class Image;
}

namespace game {

struct MergeConflictData;

// Asks which of two saves to keep. The opener's accept action keeps the device's, its decline action the account's.
class CrossDeviceWarningPopUpModel : public PopUpModel {
 public:
  CrossDeviceWarningPopUpModel();
};

// One side of the choice: when and where a save was made, and what it holds.
class CrossDeviceSaveCard : public Component {
 public:
  // A currency that the wallet lacks reads -1.
  struct Summary {
    static Summary Of(const MergeConflictData& side);
    bool IsAllZero() const { return hardCurrency == 0 && softCurrency == 0 && reputation == 0 && staffOwned == 0; }

    int hardCurrency = 0;
    int softCurrency = 0;
    int reputation = 0;
    int staffOwned = 0;
  };

  void Describe(Fields& fields) override;

  void ShowOrigin(const MergeConflictData& side);
  void ShowAmounts(const Summary& summary);
  void HideAmounts();
  void MarkAsLatest(Color titleColor, Color backgroundColor);

 private:
  Ref<Image> _titleBackground;
  Ref<Image> _background;
  Ref<Object> _gameInfoPanel;
  Ref<Object> _dateHighlight;
  Ref<Text> _dateText;
  Ref<Text> _deviceText;
  Ref<Text> _hardCurrencyText;
  Ref<Text> _softCurrencyText;
  Ref<Text> _staffText;
  Ref<Text> _reputationText;
};

// Shows the device's save and the account's side by side, and marks the more recent one.
class CrossDeviceWarningPopUpController : public PopUpController {
 public:
  void Describe(Fields& fields) override;
  void Init(std::shared_ptr<PopUpModel> model) override;
  // A stray tap must not choose a side.
  void OnOutsideTap() override {}

 private:
  Color _lastestSaveTitleColor;
  Color _latestSaveBackgroundColor;
  Ref<CrossDeviceSaveCard> _local;
  Ref<CrossDeviceSaveCard> _remote;
};

}  // namespace game
