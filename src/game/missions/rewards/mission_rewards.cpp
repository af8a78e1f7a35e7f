// The payout of every reward that the game grants for play.

#include "engine/base/text.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/backend_bridge/names/extensions.h"
#include "game/backend_bridge/names/naming.h"
#include "game/backend_bridge/names/parser.h"
#include "game/content_data/rows/all_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/topics/research_topic_manager.h"
#include "game/services/analytics/analytics_manager.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/reputation_handler.h"
#include "game/store/gacha/recruitment_reward_flow_handler.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {

// One reward on its way through pay and its helpers. It travels by reference, so a callback that
// outlives the call copies the whole payment or the parts it needs.
struct MissionManager::Payment {
  int amount = 0;
  MissionRewardType type{};
  // Which table this is looked up in depends on the type: staff members or prize lists, cards,
  // movie pieces, departments or skins. The kinds that are merely counted do not read it.
  std::string id;
  std::string reason;
  std::string location;
  std::string details;
  // Run only for staff, for a training card given as a prize list and for a duplicated hospital
  // skin. The other kinds ignore it, which is why payRewards ties it to a staff reward or runs it
  // itself.
  Action afterRewardAction;
  // When false, a staff member the player already has yields nothing, and only the action runs.
  bool compensatesDuplicates = true;
  // The store has already credited the backend.
  bool isPackage = false;
};

namespace {

using Reward = MissionRewardType;
using RecruitmentFlow = RecruitmentRewardFlowHandler;

// The reason for payments that bring none of their own. Consumables and staff send it to the
// backend even when the payment carries another one.
constexpr const char* kCollection = PlayerDataUpdateReasons::Collection;

// A pair here is all that pay needs to route a kind to its currency. A kind that is in none of the
// three tables and has no case in pay's switch is logged as unhandled and not paid.
constexpr std::pair<Reward, CurrencyTypes> kCurrencies[] = {{Reward::SoftCurrency, CurrencyTypes::SoftCurrency},
                                                            {Reward::HardCurrency, CurrencyTypes::HardCurrency},
                                                            {Reward::EventReputation, CurrencyTypes::EventCurrency},
                                                            {Reward::CvCurrency, CurrencyTypes::CvCurrency},
                                                            {Reward::EventTokens, CurrencyTypes::EventTokens}};

constexpr std::pair<Reward, ConsumableType> kConsumables[] = {
    {Reward::ConsumableHypothermy, ConsumableType::Hypothermy},
    {Reward::ConsumableInsurance, ConsumableType::Insurance},
    {Reward::ConsumableCampaign, ConsumableType::Campaign},
    {Reward::ConsumableEnergyNormal, ConsumableType::EnergyNormal},
    {Reward::ConsumableEnergySilver, ConsumableType::EnergySilver},
    {Reward::ConsumableEnergyGold, ConsumableType::EnergyGold}};

constexpr std::pair<Reward, ResearchResourceType> kResearchResources[] = {
    {Reward::ResearchResourceStethoscope, ResearchResourceType::Stethoscope},
    {Reward::ResearchResourceBloodbag, ResearchResourceType::Bloodbag},
    {Reward::ResearchResourceVaccine, ResearchResourceType::Vaccine}};

// Finds the good paired with a reward kind. An empty answer tells pay to try the next table, and
// finally its switch.
template <class Good, size_t N>
std::optional<Good> GoodOf(const std::pair<Reward, Good> (&table)[N], Reward type) {
  for (const auto& [reward, good] : table) {
    if (reward == type) return good;
  }
  return std::nullopt;
}

// Whether the amount column of this kind names one thing.
bool IsOneThing(Reward type) {
  // For these kinds the column holds an id, so ParseRewardAmount answers 1 without reading a
  // number and ParseRewardId passes the text on. Training cards are left out because their amount
  // comes from the card's own row.
  return type == Reward::Staff || type == Reward::EpisodePiece || type == Reward::DepartmentUnlock ||
         type == Reward::HospitalSkin || type == Reward::DepartmentSkin;
}

// The id names a card, or a prize list that starts with one.
RowPtr<TrainingCardEntry> FindTrainingCard(const std::string& id) {
  // Prize lists are searched first, so an id that exists in both tables is resolved through the
  // first item of the list.
  const auto prizes = Design().RewardInstancesData.Get(id);
  const auto card = Design().TrainingConfigData.Get(prizes ? ItemOr(prizes->itemidarray, 0) : id);
  if (!card) GameLog::LogError("Couldn't find training card entry: " + id);
  return card;
}

void PayCurrency(CurrencyTypes type, int amount, const std::string& reason, const std::string& location,
                 const std::string& details) {
  // The balance and the profile's tally of earned currency change together. If the currency is
  // missing from the collection, neither does.
  const auto currency = GameData::Currencies()->Item(type);
  if (!currency) return;
  currency->Balance(amount, reason, location, details);
  Profile().UpdateEarnedCurrencyByReward(type, amount);
}

// Whether sending the prizes changes a balance, without which the backend does not answer.
bool BackendWillAnswer(const RewardInstancesEntry& prizes) {
  // The three arrays are read in parallel, so lists of unequal length count as unanswerable.
  const size_t count = prizes.itemidarray.size();
  if (prizes.amountarray.size() != count || prizes.itemtypeenumarray.size() != count) return false;
  for (size_t i = 0; i < count; ++i) {
    const std::string& id = prizes.itemidarray[i];
    // A training card counts whatever amount stands beside it. An item or a currency must exist
    // and have an amount other than zero: a known item with 0 next to an unknown id with 5 gives
    // no answer.
    if (Design().TrainingConfigData.Contains(id)) return true;
    if (prizes.amountarray[i] != 0 && (GameData::Items()->Exists(id) || GameData::Currencies()->Exists(id)))
      return true;
  }
  return false;
}

}  // namespace

// ---- Reading a row's reward columns

int MissionManager::ParseRewardAmount(MissionRewardType type, const std::string& text) {
  if (IsOneThing(type)) return 1;
  if (type == Reward::TrainingCardEntry) {
    const auto card = FindTrainingCard(text);
    // Here -1 stands for a card that was not found. payTrainingCard looks the card up again and
    // takes the amount from its row, so this value is not what gets paid.
    return card ? card->amount : -1;
  }
  // Text that is not a whole number is logged and counts as 0, so one bad cell does not stop the
  // rest of the list.
  const std::optional<int> amount = ParseInt(text);
  if (!amount) {
    GameLog::LogErrorFormat("The amount '{0}' of a {1} reward is not a whole number", text, type);
    return 0;
  }
  const auto consumables = ConsumableManager::Instance();
  // A running campaign multiplies reputation and rounds up: an amount of 5 with an effect of 1.5
  // gives 7.5 and so 8. Because it happens while parsing, GetMissionReputation answers the raised
  // figure too.
  if (type == Reward::Reputation && consumables->IsCampaignEffectActive()) {
    return CeilToInt(static_cast<float>(*amount) * consumables->GetCampaignEffectAmount());
  }
  return *amount;
}

std::string MissionManager::ParseRewardId(MissionRewardType type, const std::string& text) {
  // The remaining kinds get an empty id, since their text is a number that ParseRewardAmount has
  // already used.
  return IsOneThing(type) || type == Reward::TrainingCardEntry ? text : std::string();
}

std::string MissionManager::ParseIAPRewardId(MissionRewardType type, int numericId) {
  // Packages identify goods by number, whereas pay looks staff and cards up by name, so the number
  // is translated through the item collection. An unknown number gives an empty id.
  if (type != Reward::Staff && type != Reward::TrainingCardEntry) return {};
  const auto item = GameData::Items()->Item(numericId);
  return item ? item->Name() : std::string();
}

int MissionManager::GetMissionReputation(const std::vector<std::string>& types,
                                         const std::vector<std::string>& amounts) {
  // Types and amounts are paired by position, and the first reputation entry decides; later ones
  // are not added. Types of SoftCurrency and Reputation with amounts 100 and 20 give 20 when no
  // campaign is active.
  for (int i = 0; i < std::ssize(types); ++i) {
    if (Constants::ParseEnum<Reward>(types[i]) == Reward::Reputation) {
      return ParseRewardAmount(Reward::Reputation, ItemOr(amounts, i));
    }
  }
  return 0;
}

int MissionManager::GetMissionReputation(const MissionDataEntry& row) {
  return GetMissionReputation(row.missionrewardtype, row.missionrewardamount);
}

// ---- Lists of rewards

void MissionManager::payRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                                float bonusFactor, const std::string& location, const std::string& details,
                                const std::string& staffDetails, Action afterRewardAction) {
  // All types are parsed before anything is paid, because the action has to go with the last staff
  // reward and its position must be known first. With staff at positions 0 and 2, only position 2
  // carries it.
  std::vector<Reward> kinds;
  int lastStaff = -1;
  for (const std::string& type : types) {
    kinds.push_back(Constants::ParseEnum<Reward>(type));
    if (kinds.back() == Reward::Staff) lastStaff = static_cast<int>(kinds.size()) - 1;
  }
  for (int i = 0; i < std::ssize(kinds); ++i) {
    const std::string text = ItemOr(amounts, i);
    int amount = ParseRewardAmount(kinds[i], text);
    // Only soft currency earns the bonus, which is added on top: 100 with a factor of 0.25 becomes
    // 125. The addition saturates, so a huge amount stays at the limit and does not wrap around.
    if (kinds[i] == Reward::SoftCurrency) {
      amount = SaturatingAdd(amount, Constants::RoundToClosestInt(static_cast<float>(amount) * bonusFactor));
    }
    giveReward(amount, kinds[i], ParseRewardId(kinds[i], text), location, i == lastStaff ? afterRewardAction : Action(),
               kinds[i] == Reward::Staff ? staffDetails : details);
  }
  // Without a staff reward nothing in the list carries the action, so it runs here, once all
  // rewards have been handed to pay. Some of them may still be waiting for the backend.
  if (lastStaff < 0) afterRewardAction();
}

void MissionManager::giveRewards(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                                 float rewardAmountBonusFactor, const std::string& location, const std::string& details,
                                 Action afterRewardAction) {
  payRewards(types, amounts, rewardAmountBonusFactor, location, details, details, afterRewardAction);
}

void MissionManager::giveReward(const MissionStatus& status, float rewardAmountBonusFactor, Action afterRewardAction) {
  const MissionDataEntry& row = *status.missionData;
  if (!row.hasaward) return;
  // Staff rewards are labelled as milestones while this check holds; the other kinds keep the
  // plain mission reason in either case.
  const bool isMilestone = AnalyticsManager::canCheckForTutorialStepVorlu();
  payRewards(row.missionrewardtype, row.missionrewardamount, rewardAmountBonusFactor, status.id,
             Constants::REASON_REWARD_MISSION,
             isMilestone ? Constants::REASON_MILESTONE_REWARD : Constants::REASON_REWARD_MISSION, afterRewardAction);
}

void MissionManager::giveReward(const DisasterDataEntry& disaster, float rewardAmountBonusFactor,
                                Action afterRewardAction) {
  giveRewards(disaster.rewardtypes, disaster.rewardamounts, rewardAmountBonusFactor, disaster.id,
              Constants::REASON_EVENT_MISSION_REWARD, afterRewardAction);
}

void MissionManager::giveLevelUpRewards(int playerLevel) {
  const auto row = Design().PlayerLevelDataMap.Get(playerLevel);
  if (!row) {
    GameLog::LogErrorFormat("No rewards found for player level {0}", playerLevel);
    return;
  }
  // The bonus factor of 0 leaves soft currency at the amount in the row. The location is built
  // from the level, such as "Level 7".
  giveRewards(row->rewardtypes, row->rewards, 0, fmt::format("Level {}", playerLevel),
              Constants::REASON_REWARD_LEVEL_UP);
  SaveProfile();
}

void MissionManager::GiveResearchTreeLevelUpReward(MissionRewardType type, const std::string& amount,
                                                   const std::string& topicId, const std::string& nodeId) {
  // The topic must be known to the research manager before its node may pay. An unknown one is
  // logged and gives nothing.
  if (!ResearchTopicManager::Instance()->researchTopicStatus.Contains(topicId)) {
    GameLog::LogErrorFormat(
        "Unable to give rewards for research from topic {0}, with id {1}, because topic wasn't found in "
        "ResearchTopicManager",
        topicId, nodeId);
    return;
  }
  giveReward(ParseRewardAmount(type, amount), type, ParseRewardId(type, amount), Constants::ZELT_RESEARCHSCREEN, {},
             Constants::REASON_RESEARCH_REWARD);
}

void MissionManager::GiveIAPPackageRewards(const std::vector<PackageEntity>& entities) {
  for (const PackageEntity& entity : entities) {
    const Reward type = PackageItemExtensions::ToMissionRewardType(entity);
    // The last two arguments ask for compensation of duplicates and mark the reward as a package,
    // so that the pay methods skip credits the store has already made and do only the local part.
    giveReward(entity.amount, type, ParseIAPRewardId(type, entity.id), Constants::REASON_SPLASH_IAP, {},
               Constants::REASON_SPLASH_IAP, {}, true, true);
  }
}

// ---- One reward

Event<MissionRewardType>& MissionManager::OnGrantedReward() {
  // The event type is local to this function, so it serves as a key for the slot that no other
  // code can name.
  struct GrantedReward : Event<MissionRewardType> {};
  return Slot<GrantedReward>();
}

void MissionManager::giveReward(int amount, MissionRewardType rewardType, const std::string& rewardId,
                                const std::string& rewardLocationId, Action afterRewardAction,
                                const std::string& rewardDetailsId, const std::string& rewardReason,
                                bool rewardStaffDuplication, bool isIapReward) {
  pay({.amount = amount,
       .type = rewardType,
       .id = rewardId,
       .reason = rewardReason.empty() ? kCollection : rewardReason,
       .location = rewardLocationId,
       .details = rewardDetailsId,
       .afterRewardAction = afterRewardAction,
       .compensatesDuplicates = rewardStaffDuplication,
       .isPackage = isIapReward});
  // Raised as soon as pay returns. For a reward that waits for the backend this comes before the
  // answer, and it is also raised for a kind that pay could only log.
  OnGrantedReward()(rewardType);
}

void MissionManager::pay(const Payment& payment) {
  if (const auto consumable = GoodOf(kConsumables, payment.type)) return payConsumable(payment, *consumable);
  if (const auto currency = GoodOf(kCurrencies, payment.type)) {
    // A package's currency is already in the balance, so a second credit here would double it.
    if (!payment.isPackage) PayCurrency(*currency, payment.amount, payment.reason, payment.location, payment.details);
    return;
  }
  if (const auto resource = GoodOf(kResearchResources, payment.type)) {
    // For a package the item stays null, which skips the balance change below.
    const auto item = payment.isPackage ? nullptr : GameData::Items()->Item(Conventions::ResearchItemId(*resource));
    if (item) item->Balance(payment.amount, Constants::REASON_RESEARCH, Constants::REASON_RESEARCH);
    return;
  }
  switch (payment.type) {
    case Reward::Reputation:
      return ReputationHandler::UpdateReputation(payment.amount, true, payment.reason, payment.location,
                                                 payment.details);
    case Reward::TrainingCardEntry: return payTrainingCard(payment);
    case Reward::Staff:
      // The id may name a prize list or a single staff member. The list is tried first and leads
      // to a reveal, while a member is employed without one.
      if (const auto prizes = Design().RewardInstancesData.Get(payment.id)) return payStaffPrizes(payment, prizes);
      return payStaffMember(payment);
    case Reward::EpisodePiece:
      if (const auto piece = Design().MovieEpisodesRewardsDataMap.Get(payment.id)) {
        Profile().updateMovieEpisodeUnlockProgress(piece->movieepisodeid, piece->totalepisodepiecescollected);
      }
      return;
    case Reward::DepartmentUnlock:
      // An id that parses to NONE unlocks nothing and does not cause a save.
      if (const auto type = Constants::ParseEnum<DepartmentType>(payment.id); type != DepartmentType::NONE) {
        Profile().DepartmentLock(type, false);
        SaveProfile();
      }
      return;
    case Reward::HospitalSkin: return payHospitalSkin(payment);
    case Reward::DepartmentSkin: return payDepartmentSkin(payment);
    default:
      GameLog::LogErrorFormat("Trying to give an unhandled reward type. [{0}] - [{1}]", payment.type, payment.id);
  }
}

void MissionManager::payConsumable(const Payment& payment, ConsumableType type) {
  const int amount = payment.amount;
  // The store has credited the item, so only the local manager has to hear of it, and there is no
  // answer to wait for.
  if (payment.isPackage) return ConsumableManager::Instance()->OnConsumableReceived(type, amount);
  const auto item = GameData::Items()->Item(type);
  // A change of zero would bring no answer from the backend, and the lock taken below would then
  // never be released.
  if (!item || amount == 0) return;
  LockRewardProcessing();
  item->Balance(amount, kCollection, payment.location, payment.details, {},
                {this, [this, type, amount] {
                   // The consumable is handed over before the release, because the release may
                   // start the check for new missions, which should find it already received.
                   ConsumableManager::Instance()->OnConsumableReceived(type, amount);
                   ReleaseRewardProcessing();
                 }});
}

void MissionManager::payTrainingCard(const Payment& payment) {
  const auto card = payment.isPackage ? nullptr : FindTrainingCard(payment.id);
  const auto item = card ? GameData::Items()->Item(card->trainingitemtypes) : nullptr;
  if (!item) return;
  // The amount comes from the card's row, not from the payment.
  item->Balance(card->amount, payment.reason, payment.location, payment.details);
  // Only an id that is itself a prize list gets a reveal, whose closing runs the action. A plain
  // card id is credited silently.
  if (const auto prizes = Design().RewardInstancesData.Get(payment.id)) {
    SetupRecruitmentScene(payment.afterRewardAction, nullptr, nullptr, prizes);
  }
}

// ---- Staff. The action runs exactly once on every path, since the story's end narrative hangs on it.

void MissionManager::payStaffPrizes(const Payment& payment, RowPtr<RewardInstancesEntry> prizes) {
  // One duplicate in the list diverts the whole payment to the compensation, and the prizes of the
  // list are not handed out.
  if (const auto duplicate = RecruitmentFlow::DuplicatedStaffInRewards(*prizes)) {
    return payStaffDuplicate(payment, duplicate);
  }
  // Updates the profile first, which also reports the index of the staff prize given, and then
  // queues the reveal. The index stays -1 if no staff was given.
  const auto receive = [this, prizes, wasIap = payment.isPackage](const Action& onRevealClosed) {
    int staffGiven = -1;
    RecruitmentFlow::UpdateProfileWithRewards(*prizes, staffGiven);
    SetupRecruitmentScene(onRevealClosed, nullptr, nullptr, prizes, staffGiven, wasIap);
  };
  if (payment.isPackage) return receive(payment.afterRewardAction);
  // No callback would come for such a list, so the action has to run here and no lock may be
  // taken.
  if (!BackendWillAnswer(*prizes)) return payment.afterRewardAction();

  LockRewardProcessing();
  // Each prize is answered by itself, and the first answer receives them all.
  const Action onAnswer(
      this, [receive, onClosed = releaseThen(payment.afterRewardAction), answered = std::make_shared<bool>()] {
        // The flag is held by pointer so that all copies of the callback share it. Without it,
        // three answers would employ the staff three times, queue three reveals and release a
        // single lock more than once.
        if (*answered) return;
        *answered = true;
        receive(onClosed);
      });
  // The same callback is passed in both places, so whichever is called first hands out the prizes.
  // The lock stays until the reveal closes, because onClosed is what releases it.
  RecruitmentFlow::HandleBalanceForRewards(*prizes, kCollection, payment.location, payment.details, onAnswer, onAnswer);
}

void MissionManager::payStaffDuplicate(const Payment& payment, RowPtr<StaffDataEntry> duplicate) {
  if (!payment.compensatesDuplicates) return payment.afterRewardAction();
  // Checked before the lock is taken, since without a bundle there is nothing to send and nothing
  // that would release it.
  if (!StaffHelper::BundleForDuplicatedStaff(*duplicate)) {
    GameLog::LogError("Bundle for" + EnumName(duplicate->staffrank) + " not found.");
    return payment.afterRewardAction();
  }
  LockRewardProcessing();
  RecruitmentFlow::RewardStaffDuplication(*duplicate, kCollection, payment.location, payment.details,
                                          {this, [this, payment, duplicate](const PlayerDataUpdatedData& answer) {
                                             // The payment is captured by value because the answer
                                             // arrives after this method has returned. Lock and
                                             // action both wait for the reveal to be closed.
                                             SetupRecruitmentScene(releaseThen(payment.afterRewardAction),
                                                                   Parser::ToGachaModel(answer), duplicate, nullptr, -1,
                                                                   payment.isPackage);
                                           }});
}

// A member given by type arrives without a reveal.
void MissionManager::payStaffMember(const Payment& payment) {
  const auto row = Design().StaffConfigurationDataMap.Get(payment.id);
  if (!row) GameLog::LogErrorFormat("Staff data with id {0} wasn't found in the {1}", payment.id, "DataManager");
  const auto item = row ? GameData::Items()->Item(row->stafftypeid) : nullptr;
  // An unknown member and a member without a backend item end alike: nothing is given, but the
  // action still runs.
  if (!item) return payment.afterRewardAction();

  // The hospital is captured now, so the member joins the one that was active at payment even if
  // another is active when the answer comes.
  const auto employ = [row, hospital = hospitalController] {
    int staffGiven = -1;
    RecruitmentFlow::UpdateProfileWithStaffReward(row->stafftypeid, hospital, staffGiven);
  };
  // A package's item has been credited already, though the backend has yet to answer.
  if (!payment.isPackage && !item->HasItem()) {
    LockRewardProcessing();
    item->Balance(1, kCollection, payment.location, payment.details, {},
                  {this, [employ, finish = releaseThen(payment.afterRewardAction)] {
                     // The member joins before the lock is released, so a mission check started by
                     // the release already sees the new employee.
                     employ();
                     finish();
                   }});
    return;
  }
  // The backend item exists or is on its way, so only the profile is left to compare. A member
  // missing there is employed without another credit; one already present is a true duplicate.
  if (!Profile().hasStaffProfileDataByType(row->stafftypeid)) {
    employ();
  } else if (payment.compensatesDuplicates) {
    // This compensation takes no lock and shows no reveal, so the action below does not wait for
    // it.
    RecruitmentFlow::RewardStaffDuplication(*row, kCollection, payment.location, payment.details, {});
  }
  payment.afterRewardAction();
}

// ---- Skins

void MissionManager::payHospitalSkin(const Payment& payment) {
  const auto skin = Design().SkinDataDataMap.Get(payment.id);
  if (!skin) {
    GameLog::LogError("Skin with id '" + payment.id + "' not found in game data while trying to give it as a reward.");
    return;
  }
  const auto recordAsOwned = [skin] { Profile().OwnedSkins.Set(skin->skinid, 1); };
  const auto item = GameData::Items()->Find(skin->skinid);
  // The skin counts as a duplicate only if both profile and backend hold it. With 1 in the profile
  // and 0 at the backend it is paid again, which brings the two back in line.
  if (Profile().GetOwnedSkinAmount(skin->skinid) < 1 || !item || item->CurrentAmount() < 1) {
    return paySkinItem(payment, skin->skinid, recordAsOwned);
  }
  if (payment.isPackage) return;

  PayCurrency(CurrencyTypes::CvCurrency, skin->cvduplicationreward, payment.reason, payment.location, payment.details);
  // This list exists only to be shown in the reveal; the currency has been credited above. Its
  // three arrays need the same length, here one entry each.
  const auto shown = std::make_shared<RewardInstancesEntry>();
  shown->rewardid = "HospitalSkin_Duplication";
  shown->itemidarray = {skin->skinid};
  shown->amountarray = {skin->cvduplicationreward};
  shown->itemtypeenumarray = {EnumName(ItemTypeEnum::HospitalSkin)};
  const auto model = std::make_shared<StoreRecruitmentSceneModel>();
  // Set by hand, because SetupRecruitmentScene marks a duplicate only when it is given a
  // duplicated staff member.
  model->isDuplicatedReward = true;
  SetupRecruitmentScene(payment.afterRewardAction, model, nullptr, shown);
}

void MissionManager::payDepartmentSkin(const Payment& payment) {
  const auto skin = Design().SkinDepartmentDataMap.Get(payment.id);
  if (!skin) {
    GameLog::LogError("Department Skin with id '" + payment.id +
                      "' not found in game data while trying to give it as a reward.");
    return;
  }
  paySkinItem(payment, skin->departmentskinid,
              [skin] { Profile().AddDepartmentSkinToThePlayer(skin->departmentskinid); });
}

void MissionManager::paySkinItem(const Payment& payment, const std::string& itemName,
                                 std::function<void()> recordAsOwned) {
  // A package needs only the local record, as the store has made the credit.
  if (payment.isPackage) return recordAsOwned();
  const auto item = GameData::Items()->Item(itemName);
  if (!item || payment.amount == 0) return;
  LockRewardProcessing();
  item->Balance(payment.amount, payment.reason, payment.location, payment.details, {},
                {this, [this, recordAsOwned](const PlayerItem& received) {
                   if (const auto model = Parser::ToGachaModel(received)) {
                     // The model's own prize entry is passed back in because SetupRecruitmentScene
                     // overwrites that field with its argument; a null here would empty the
                     // reveal.
                     SetupRecruitmentScene({}, model, nullptr, model->RewardInstanceEntry);
                   }
                   // Ownership is recorded before the release and whether or not there was a
                   // reveal. Unlike staff rewards, skins free the lock on the answer and not when
                   // the reveal closes.
                   recordAsOwned();
                   ReleaseRewardProcessing();
                 }});
}

// ---- Pending payments and reveals

void MissionManager::ReleaseRewardProcessing() {
  // Counts payments still under way and stops at zero. With two pending, the first release leaves
  // 1 and does nothing more; the second reaches 0 and lets new missions activate.
  _rewardsProcessing = std::max(_rewardsProcessing - 1, 0);
  if (_rewardsProcessing == 0) checkNewMissionsActivation(true);
}

Action MissionManager::releaseThen(const Action& afterRewardAction) {
  // The release comes first, so the caller's action already runs without this payment's lock.
  Action action(this, &MissionManager::ReleaseRewardProcessing);
  action.Add(afterRewardAction);
  return action;
}

void MissionManager::SetupRecruitmentScene(Action afterRewardAction, std::shared_ptr<StoreRecruitmentSceneModel> model,
                                           RowPtr<StaffDataEntry> duplicatedStaff,
                                           RowPtr<RewardInstancesEntry> rewardInstance, int itemGivenIndex,
                                           bool wasIap) {
  // Fills in a model, or the one passed, and only queues it. Nothing is shown until
  // checkForQueuedRecruitmentScene is called.
  if (!model) model = std::make_shared<StoreRecruitmentSceneModel>();
  model->storeController = nullptr;
  model->storeOfferLogic = nullptr;
  model->hospitalController = hospitalController;
  model->FromScoreScreen = true;
  model->itemGivenIdx = itemGivenIndex;
  model->onCloseAction = afterRewardAction;
  model->wasIAPPurchase = wasIap;
  // A duplicated staff member and a prize list exclude each other: with the former, the list
  // argument is ignored.
  if (duplicatedStaff) {
    model->isDuplicatedReward = true;
    model->duplicatedStaff = duplicatedStaff;
  } else {
    model->RewardInstanceEntry = rewardInstance;
  }
  _queuedRecruitmentScenes.push_back(model);
}

std::shared_ptr<StoreRecruitmentSceneModel> MissionManager::GetQueuedRecruitmentSceneModel() const {
  // Only looks at the front of the queue; showNextReveal is what takes a model out.
  return ItemOr(_queuedRecruitmentScenes, 0);
}

bool MissionManager::checkForQueuedRecruitmentScene(bool closeAllAdditiveScenes) {
  if (_queuedRecruitmentScenes.empty()) return false;
  showNextReveal(closeAllAdditiveScenes);
  return true;
}

void MissionManager::showNextReveal(bool closeTopScene) {
  if (_queuedRecruitmentScenes.empty()) return;
  const auto model = _queuedRecruitmentScenes.front();
  // Removed before the next model is looked up, so that the front of the queue is then the one
  // that follows.
  _queuedRecruitmentScenes.erase(_queuedRecruitmentScenes.begin());
  if (const auto next = GetQueuedRecruitmentSceneModel()) {
    // A close action may open a screen of its own, so it waits for the last reveal.
    model->onCloseAction.Add(next->onCloseAction);
    // Takes the gathered actions along to the next reveal and leaves this one with the sole task
    // of opening it. With reveals A, B and C and actions a, b and c, closing A shows B, closing B
    // shows C, and closing C runs a, b and c in that order.
    next->onCloseAction = std::exchange(model->onCloseAction, {this, [this] { showNextReveal(false); }});
  }
  // Queued, because a reveal that was dropped would never release its payment.
  Scenes().AddSceneAsync(
      SceneIndexEnum::GachaScene, model,
      {.closeLastAdditiveScene = closeTopScene, .queueLoad = true, .showServerLoadingOverlay = true});
}

}  // namespace game
