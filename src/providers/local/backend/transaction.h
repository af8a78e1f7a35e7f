#pragma once

#include "providers/local/backend/user_store.h"
#include "providers/sdk_errors.h"

namespace providers {

// Changes of one user's balances that are applied together or not at all.
class Transaction {
 public:
  explicit Transaction(User& user) : _user(user) {}

  // What passes the good's limit, or the largest balance, is overflow.
  void Give(const Good& good, int amount);
  void Give(const Amounts& amounts);
  // Refuses the transaction if the balance is too low.
  void Take(const Good& good, int amount);
  // The first refusal is the one that counts.
  void Refuse(SdkError error);
  const std::optional<SdkError>& Refusal() const { return _refusal; }

  // Changes the user, and answers the reply's lists of touched currencies and items.
  engine::Json Apply();

 private:
  struct Change {
    int balance = 0;
    int overflow = 0;
  };
  Change& ChangeOf(const Good& good);

  User& _user;
  engine::OrderedMap<const Good*, Change> _changes;
  std::optional<SdkError> _refusal;
};

// Every currency with its balance.
engine::Json WalletOf(const User& user, const BackendContent& content);
// The items of which the user has any.
engine::Json InventoryOf(const User& user, const BackendContent& content);

}  // namespace providers
