#pragma once

#include "engine/base/date_time.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/item_enums.h"
#include "game/prelude.h"

namespace engine {
class Image;
class Text;
class TextGradient;
}  // namespace engine

namespace game {

class TimeLabelLogic;
struct SpecialOfferInfo;
struct StockOffer;

// Whatever can be filled with an offer. The perk is the one that prices are shown under.
class IOfferInitializer {
 public:
  virtual ~IOfferInitializer() = default;
  virtual void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) = 0;
};

// The name of an entry, on the text of its own object.
class EntryLabel : public Component, public IOfferInitializer {
 public:
  void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) override;
  void Initialize(const ExtendedEntry& entry);
};

// An offer's ribbon and sale mark.
class EntrySpecialOfferDisplay : public Component, public IOfferInitializer {
 public:
  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) override;
  void SetFromEntrySpecialOffer(const SpecialOfferInfo* info);

 private:
  Ref<Object> _ribbonContainer;
  Ref<Text> _ribbonText;
  Ref<Object> _saleContainer;
  Ref<Text> _saleText;
};

// Base of the parts that show a bundle and a real-money package differently.
class StoreOfferDisplayInitializer : public Component, public IOfferInitializer {
 public:
  void Describe(Fields& fields) override;
  void Initialize(std::shared_ptr<StoreOffer> offer, GamePerks perk) override;
  virtual void Initialize(const GameBundle& bundle, GamePerks perk) = 0;
  virtual void Initialize(std::shared_ptr<const Package> package) = 0;

 protected:
  void ShowPerkBonus(bool shown);

 private:
  std::vector<Ref<TextGradient>> _perkBonusGradients;
};

// What an offer costs.
class OfferPriceDisplay : public StoreOfferDisplayInitializer {
 public:
  using StoreOfferDisplayInitializer::Initialize;

  void Describe(Fields& fields) override;
  void Initialize(const GameBundle& bundle, GamePerks perk) override;
  void Initialize(std::shared_ptr<const Package> package) override;

  int Cost = 0;
  CurrencyTypes Currency = CurrencyTypes::Max;

 private:
  void ShowPackagePrice();

  std::vector<Ref<Text>> _prices;
  std::vector<Ref<Image>> _currencySprites;
  std::shared_ptr<const Package> _package;
};

// How many of its first content an offer gives.
class OfferAmountDisplay : public StoreOfferDisplayInitializer {
 public:
  using StoreOfferDisplayInitializer::Initialize;

  void Describe(Fields& fields) override;
  void Initialize(const GameBundle& bundle, GamePerks perk) override;
  void Initialize(std::shared_ptr<const Package> package) override;
  void SetAmount(int amount);

  int Amount = 0;
  std::string AmountText;

 private:
  std::vector<Ref<Text>> _amountTexts;
};

// How many of a limited offer are left.
class StockDisplay : public Component {
 public:
  static constexpr const char* c_stockLimit = "EventStore/Message_StockLimit";

  void Describe(Fields& fields) override;
  // Answers whether the offer has a limited stock.
  bool Initialize(const StoreOffer& offer, bool showStockLabel);
  // Counts a purchase, or else refills a stock whose time is over.
  void UpdateStock(bool countPurchase, const StoreOffer& offer);
  bool SoldOut() const { return _currentStock <= 0; }

 private:
  Ref<Object> _stockLimitContainer;
  Ref<Text> _stockLimitText;
  std::shared_ptr<StockOffer> _stockOffer;
  int _currentStock = 0;
};

// Counts down to the end of an offer or an effect. Its countdown must not lie inside the container that it hides.
class LimitedTimeDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  bool Initialize(DateTime start, DateTime end, Action onFinish);
  // Answers whether the offer is limited in time.
  bool Initialize(const StoreOffer& offer, Action onFinish);
  void HideTimer();
  void InstantlyTurnOff() { HideTimer(); }
  void ShowTimer();

  bool TimedOut = false;

 private:
  void OnTimeOut();

  Ref<Object> _timeLimitContainer;
  Ref<TimeLabelLogic> timeLabelLogic;
  Action _onTimerFinish;
};

// How long a consumable lasts, or else how much it does.
class DurationAndEffectAmountDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(const StoreOffer& offer);

 private:
  Ref<Text> _descriptionDurationText;
  Ref<Object> _descriptionDurationContainer;
  Ref<Text> _descriptionEffectAmountText;
  Ref<Object> _descriptionEffectAmountContainer;
  Ref<Image> _effectImg;
};

// The icon of what a department does.
class DepartmentLogicTypeDisplay : public Component {
 public:
  void Describe(Fields& fields) override;
  void Initialize(DepartmentLogicType logicType);

 private:
  std::vector<Ref<Image>> _departmentsSprites;
};

// How many of a department a hospital has and may have, on the text of its own object.
class DepartmentCapDisplay : public Component {
 public:
  void Initialize(DepartmentType type, const std::string& hospitalId);
};

}  // namespace game
