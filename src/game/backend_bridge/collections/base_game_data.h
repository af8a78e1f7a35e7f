#pragma once

#include "engine/base/numbers.h"
#include "engine/scene/world.h"
#include "game/app_core/util/game_log.h"
#include "game/backend_bridge/bridge_fwd.h"
#include "game/maker_sdk/data/player_data.h"
#include "game/maker_sdk/player_data_update_reasons.h"

namespace game {

// Wraps one catalogue record T, of which the backend's updates deliver a U. A wrapper lasts for as long as the
// catalogue lists its id, so its listeners outlive a refill of its collection.
template <class T, class U>
class BaseGameData : public Tracked {
 public:
  using Record = T;
  using ResolveAction = Event<const U&>;

  const std::string& Name() const { return _name; }
  int Id() const { return _id; }
  const std::string& DisplayName() const { return _displayName; }
  const std::string& DisplayDescription() const { return _displayDescription; }

  // The amount as of the last update that was handled to its end.
  virtual int CurrentAmount() const { return _currentAmount; }
  // Reads the amount again from the SDK's copy.
  virtual int FetchCurrentBalance() { return 0; }

  // Runs the action once, at this wrapper's next update, whatever causes it.
  void Task(const ResolveAction& action) {
    if (action) _resolveActions.push_back(action);
  }

  // Listeners and actions run before CurrentAmount changes: they read the new values from the update.
  // A line of a bundle's purchase answers that bundle, and none of this wrapper's own payments.
  void BalanceUpdated(const U& updatedData, bool isLineOfBundle = false) {
    std::vector<ResolveAction> actions = std::exchange(_resolveActions, {});
    const ResolveAction paidFor = isLineOfBundle ? ResolveAction() : TakeAnsweredPayment(updatedData);
    if (paidFor) actions.insert(actions.begin(), paidFor);
    if (OnBalanceChanged) {
      GameTrace::Log("[BACKEND] Triggering UpdatedData Callback", _name, updatedData);
      OnBalanceChanged(updatedData);
    }
    for (const ResolveAction& action : actions) {
      GameTrace::Log("[BACKEND] Triggering Action Callback", _name, updatedData);
      action(updatedData);
    }
    FetchCurrentBalance();
    if (!isLineOfBundle) AfterAnswer(updatedData);
  }

  // Takes a newly received record. Waiting actions are dropped, so that a refused request's never runs.
  void Wrap(std::shared_ptr<const T> record) {
    Data = std::move(record);
    _resolveActions.clear();
    _payments.clear();
    ReadRecord();
    FetchCurrentBalance();
  }

  std::shared_ptr<const T> Data;
  Event<const U&> OnBalanceChanged;

 protected:
  virtual void ReadRecord() = 0;
  // By how much the update changed the amount; 0 for what has none.
  virtual int ChangeIn(const U& /*updatedData*/) const { return 0; }
  virtual void AfterAnswer(const U& /*updatedData*/) {}

  // Unlike a Task, the action runs only at an update with this change, and an update pays for one action only.
  void AwaitPayment(const ResolveAction& action, int change = 0) { _payments.push_back({change, action}); }

  std::string _name;
  int _id = 0;
  std::string _displayName;
  std::string _displayDescription;
  int _currentAmount = 0;

 private:
  struct Payment {
    int change;
    ResolveAction action;
  };

  // An answer does not name its request. It goes to the latest that fits, since an older one may have been lost.
  ResolveAction TakeAnsweredPayment(const U& updatedData) {
    const auto latest =
        std::ranges::find(_payments.rbegin(), _payments.rend(), ChangeIn(updatedData), &Payment::change);
    if (latest == _payments.rend()) return {};
    const ResolveAction action = latest->action;
    _payments.erase(std::next(latest).base());
    return action;
  }

  std::vector<ResolveAction> _resolveActions;
  std::vector<Payment> _payments;
};

// A currency or an item: something of which the player has an amount.
template <class T, class U>
class CountableGameData : public BaseGameData<T, U> {
 public:
  using Text = std::string_view;

  // Asks the backend to add a positive amount or subtract a negative one. For 0 nothing is sent and OnResolve never
  // runs. An empty detail or transaction id means none.
  void Balance(int amount, Text reason, Text location, Text reasonDetails = {}, Text transactionId = {},
               const Event<const U&>& OnResolve = {}) {
    if (amount == 0) return;
    if (amount < 0) {
      this->AwaitPayment(OnResolve, amount);
    } else {
      this->Task(OnResolve);
    }
    RequestChange(amount, reason, location, reasonDetails, transactionId);
  }

  // The backend takes no change without a location.
  void Balance(int /*amount*/, Text /*reason*/) {
    throw std::logic_error("Balance without a location is not implemented");
  }

  // Sends the difference between `amount` and the SDK's copy. Until that is answered the copy is out of date, so the
  // latest further amount waits, unless the answer is overdue and may never come.
  void ForceBalance(int amount, Text reason, Text location, Text reasonDetails = {}, Text transactionId = {},
                    const Event<const U&>& OnResolve = {}) {
    if (_forcedChange != 0 && Time().unscaledNow - _forcedAt < kAnswerSeconds) {
      Event<const U&> actions = _nextForced ? _nextForced->OnResolve : Event<const U&>();
      actions.Add(OnResolve);
      _nextForced = {
          amount, std::string(reason), std::string(location), std::string(reasonDetails), std::string(transactionId),
          actions};
      return;
    }
    _nextForced.reset();
    _forcedChange = SaturatingSubtract(amount, this->FetchCurrentBalance());
    _forcedAt = Time().unscaledNow;
    Balance(_forcedChange, reason, location, reasonDetails, transactionId, OnResolve);
  }

 protected:
  virtual void RequestChange(int amount, Text reason, Text location, Text reasonDetails, Text transactionId) = 0;
  int ChangeIn(const U& updatedData) const override { return updatedData.delta; }

  void AfterAnswer(const U& updatedData) override {
    if (_forcedChange == 0 || SaturatingAdd(updatedData.delta, updatedData.overflow) != _forcedChange) return;
    _forcedChange = 0;
    if (const auto next = std::exchange(_nextForced, std::nullopt)) {
      ForceBalance(next->amount, next->reason, next->location, next->reasonDetails, next->transactionId,
                   next->OnResolve);
    }
  }

  void ReadRecord() override {
    this->_name = this->Data->name;
    this->_id = this->Data->id;
    this->_displayName = this->Data->displayName;
    this->_displayDescription = this->Data->displayDescription;
    _forcedChange = 0;
    _nextForced.reset();
  }

 private:
  struct ForcedAmount {
    int amount;
    std::string reason, location, reasonDetails, transactionId;
    Event<const U&> OnResolve;
  };
  static constexpr float kAnswerSeconds = 10;

  int _forcedChange = 0;
  float _forcedAt = 0;
  std::optional<ForcedAmount> _nextForced;
};

}  // namespace game
