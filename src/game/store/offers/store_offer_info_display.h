#pragma once

#include "engine/base/date_time.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/prelude.h"

namespace engine {
class Animator;
}  // namespace engine

namespace game {

class ActivableDuringTimeDisplay;
class DurationAndEffectAmountDisplay;
class LimitedTimeDisplay;
class LockDisplay;
class StoreAdsOfferLogic;

// Base of what is particular to one kind of offer. It follows the purchases of its offer and every change of balance.
class StoreOfferInfoDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer);
  // Opens or closes the information panel.
  virtual void ShowInfo();
  virtual void ShowPrerequisites() {}
  virtual void HideInfoButton();

 protected:
  void OnEnable() override;
  void OnDisable() override;
  virtual void OnInitialize() {}
  virtual void SetStaticValues() {}
  virtual void SetDynamicValues() {}
  virtual void OnValidEntryPurchase() {}

  std::shared_ptr<StoreOffer> _offer;
  bool _isInfoDisplayed = false;

 private:
  Ref<Animator> _infoButtonAnimator;
};

// Base of the offers that can sell out. None comes back while its display lives.
class StoreOfferSoldOutInfoDisplay : public StoreOfferInfoDisplay {
 public:
  void Describe(Fields& fields) override;
  virtual bool CheckIfSoldOut() = 0;

  bool SoldOut = false;

 protected:
  // Answers `SoldOut`.
  bool SetSoldOut(bool soldOut);

 private:
  Ref<LockDisplay> _soldOutLock;
};

// An offer that is paid for by watching an advert.
class StoreOfferAdInfoDisplay : public StoreOfferInfoDisplay {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnInitialize() override;

  Ref<StoreAdsOfferLogic> _storeAdsOfferLogic;
};

// An offer whose effect runs for a time.
class StoreOfferActivableDuringTimeInfoDisplay : public StoreOfferInfoDisplay {
 public:
  void Describe(Fields& fields) override;

  bool IsActiveEffect = false;

 protected:
  void SetActiveEffect(bool active, TimeSpan remaining = {});

 private:
  Ref<ActivableDuringTimeDisplay> _activeDisplay;
  Ref<LimitedTimeDisplay> _limitedTimeDisplay;
};

// A consumable, with its duration or strength.
class StoreOfferConsumableInfoDisplay : public StoreOfferActivableDuringTimeInfoDisplay {
 public:
  void Describe(Fields& fields) override;

 private:
  void OnInitialize() override;
  void SetDynamicValues() override { CheckIfActiveEffect(); }
  void CheckIfActiveEffect();

  Ref<DurationAndEffectAmountDisplay> _durationAndAmountEffectDisplay;
};

// Currency, which flies to the top bar when it is bought.
class StoreOfferCurrencyInfoDisplay : public StoreOfferInfoDisplay {
 private:
  void OnValidEntryPurchase() override;
};

// A box of prizes, whose odds can be looked up.
class StoreOfferRecruitmentInfoDisplay : public StoreOfferInfoDisplay {
 public:
  void ShowInfo() override;
};

}  // namespace game
