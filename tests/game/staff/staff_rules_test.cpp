// The rules of the staff widgets and of transfers, on the real tables.

#include "engine/animation/animator.h"
#include "engine/ui/widgets.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/app_core/time/time_manager.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/hospital_sim/staffing/used_staff_manager.h"
#include "game/profile/local_profile_data.h"
#include "game/profile/records/hospital_records.h"
#include "game/profile/records/mission_records.h"
#include "game/profile/records/staff_records.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/cards/staff_info_config_manager.h"
#include "game/staff/cards/staff_training_value_getter_behaviour.h"
#include "game/staff/collection/staff_sorter_logic.h"
#include "game/staff/lookup/staff_helper.h"
#include "game/staff/selectors/reward_staff_confirm_hospital_pop_up_controller.h"
#include "game/staff/slots/base_staff_controller.h"
#include "game/staff/slots/staff_boost_hud_handler.h"
#include "game/staff/transfers/staff_transfer_helper.h"
#include "game/staff/tray/staff_tray_manager.h"
#include "support/journey.h"

namespace game {
namespace {

std::shared_ptr<ProfileStaffData> Staff(const char* type) { return StaffHelper::GetProfileStaffData(type); }

bool IsShown(const Ref<Object>& root, const char* part) { return root->FindDescendant(part)->IsActiveInHierarchy(); }

std::string TextOf(const Ref<Object>& root, const char* label) {
  return root->FindDescendant(label)->GetComponent<Text>()->GetText();
}

// The least that a kind of row does.
class TaskRow : public BaseStaffController {
 public:
  void Bind(std::vector<StaffCategory> categories, std::shared_ptr<std::vector<int>> staffIds) {
    BindTask(std::move(categories), {}, std::move(staffIds));
    for (int slot = 0; slot < _activeSlots; ++slot) _staffCardsCreated[slot]->initForSelection(SetupForSlot(slot));
  }
};

class StaffRules : public testing::Test {
 protected:
  StaffRules() {
    const Ref<Object> top = Object::Create("Stage");
    top->AddComponent<RectTransform>();
    top->AddComponent<Canvas>();
    stage = Instantiate("StaffSlotRow", top);
  }

  Ref<StaffInfoCard> CardOf(const char* type) {
    const auto card = Instantiate<StaffInfoCard>("StaffCard", stage);
    card->SetStaffInfo(Staff(type) ? Staff(type)->StaffID : -1, StaffHelper::GetStaffData(type),
                       Staff(type) != nullptr);
    return card;
  }

  static int Send(const char* type, int minutes) {
    return Profile().AddNewStaffTransfer({Staff(type)}, TimeManager::Now().ToFileTimeUtc(), minutes, "MAIN_HOSPITAL",
                                         "BEACH_HOSPITAL");
  }

  testing_support::Journey player{testing_support::StartingPoint::LateGame};
  Ref<Object> stage;
};

TEST_F(StaffRules, ACardShowsEnergyRoundedDownAndRewritesItOnlyOnAChange) {
  Staff("Nurse_Daksha")->EnergyCurrentFloat = 57.9f;
  const auto card = CardOf("Nurse_Daksha");
  EXPECT_EQ(TextOf(card->object, "EnergyTextValue"), "57/100");
  EXPECT_FALSE(card->SetEnergyInfo());

  Staff("Nurse_Daksha")->EnergyCurrentFloat = 12;
  EXPECT_TRUE(card->SetEnergyInfo(false, true));
  player.Wait(2);
  EXPECT_EQ(card->object->FindDescendant("EnergyProgressbar")->GetComponent<Slider>()->Value(), 0.12f);

  for (const auto& [requirement, enough] : {std::pair{-12.0f, true}, {-12.5f, false}, {0.0f, true}, {30.0f, true}}) {
    card->SetStaffEnergyConsumptionRequirement(requirement);
    EXPECT_EQ(card->HasEnoughEnergyToBeAssigned(), enough) << requirement;
  }

  // Base energy 170, and two levels of dedication.
  const auto stranger = CardOf("Specialist_Alder");
  EXPECT_EQ(TextOf(stranger->object, "EnergyTextValue"), "200/200");
  EXPECT_EQ(TextOf(stranger->object, "Name"), "Not hired yet");
}

TEST_F(StaffRules, ACardFadesToItsNewRankAndDropsASpecialLookWhenRefilled) {
  const auto card = CardOf("Nurse_Holly");
  EXPECT_TRUE(IsShown(card->object, "specialBorder"));

  card->CachedStaffRank = StaffRank::SILVER;
  card->SetRarityTransition(true);
  card->SetStaffInfo(Staff("Nurse_Grace")->StaffID, StaffHelper::GetStaffData("Nurse_Grace"), true);
  const auto background = card->object->FindDescendant("background")->GetComponent<Image>();
  const Color gold = StaffInfoConfigManager::Instance()->RarityGoldColor;
  EXPECT_FALSE(background->GetPicture());
  player.Wait(1);
  EXPECT_NE(background->color, gold);
  player.Wait(2);
  EXPECT_EQ(background->color.ToHex(), gold.ToHex());
}

TEST_F(StaffRules, TheBoostBadgeRoundsHalvesToEven) {
  const auto badge = Instantiate<StaffBoostHUDHandler>("StaffBoostBadge", stage);
  for (const auto& [boost, text] : {std::pair{0.125f, "12%"}, {0.135f, "14%"}, {0.005f, "0%"}, {0.015f, "2%"}}) {
    badge->set(boost);
    EXPECT_EQ(TextOf(badge->object, "_boostRewardValue"), text);
  }
  badge->set(0);
  EXPECT_FALSE(IsShown(badge->object, "_boostRewardContainer"));
}

TEST_F(StaffRules, ARowKeepsItsChoicesInTheRecordAndShowsOnlyWhatTheyLack) {
  const auto ids = std::make_shared<std::vector<int>>(9, -1);
  const auto row = stage->AddComponent<TaskRow>();
  row->Bind({StaffCategory::NURSE, StaffCategory::NURSE, StaffCategory::PLASTIC_SURGEON}, ids);
  const auto refresh = [&](bool finished) {
    row->RefreshStaffRequirements(false, finished, {30, 30, 20}, {"Skill", "NONE", "Empathy"}, {2, 0, 1},
                                  "MAIN_HOSPITAL");
  };
  const Ref<Object> first = row->GetStaffSlotIndex(0)->object;
  const Ref<Object> second = row->GetStaffSlotIndex(1)->object;
  refresh(false);
  EXPECT_TRUE(IsShown(first, "_jobNeccesary") && IsShown(first, "_energyObject"));
  EXPECT_FALSE(row->GetStaffSlotIndex(3)->IsActiveSelf());

  UsedStaffManager::Instance()->Add(Staff("Nurse_Grace")->StaffID, StaffAssignationType::PassiveMission, "task");
  Send("Nurse_Ingrid", 5);
  player.Tap("Add");
  player.Wait(0.5f);
  player.Tap("Nurse_Daksha/SlotButton");
  EXPECT_EQ(ids->at(0), Staff("Nurse_Daksha")->StaffID);

  // Daksha is in the row, Kai works elsewhere, Grace is busy and Ingrid is travelling.
  player.Tap("Add");
  player.Wait(0.5f);
  refresh(false);
  for (const std::string type : {"Nurse_Daksha", "Nurse_Kai", "Nurse_Grace", "Nurse_Ingrid"}) {
    EXPECT_FALSE(player.CanTap(type + "/SlotButton")) << type;
  }
  player.Tap("Nurse_Barry/SlotButton");

  refresh(false);
  player.ExpectTidyScreen();
  EXPECT_TRUE(IsShown(first, "_statNecessaryObject"));
  EXPECT_FALSE(IsShown(first, "_jobNeccesary") || IsShown(first, "_energyObject") || IsShown(first, "_okMarker"));
  EXPECT_TRUE(IsShown(second, "_okMarker"));
  refresh(true);
  EXPECT_TRUE(IsShown(first, "_okMarker"));
  EXPECT_FALSE(player.CanTap("Daksha Rao"));
}

TEST_F(StaffRules, CategoriesWithoutAValueSortLast) {
  const auto pairOf = [&](const char* type) { return StaffCardPair{StaffHelper::GetStaffData(type), CardOf(type)}; };
  EXPECT_LT(StaffSorterLogic::categorySorting(pairOf("Auxiliary_Owen"), pairOf("Plastic_Surgeon_Coco"), false), 0);
  EXPECT_LT(StaffSorterLogic::categorySorting(pairOf("Specialist_Alder"), pairOf("Nurse_Barry"), false), 0);
  // Equal ranks go by name whatever the direction.
  for (const bool descending : {true, false}) {
    EXPECT_LT(StaffSorterLogic::raritySorting(pairOf("Nurse_Barry"), pairOf("Nurse_Daksha"), descending), 0);
  }
}

TEST_F(StaffRules, CardsSortByRankStatsAndOwnershipInBothDirections) {
  const auto pairOf = [&](const char* type) { return StaffCardPair{StaffHelper::GetStaffData(type), CardOf(type)}; };
  using Sorting = int (*)(const StaffCardPair&, const StaffCardPair&, bool);
  const std::tuple<Sorting, const char*, const char*> higherFirst[] = {
      {StaffSorterLogic::raritySorting, "Surgeon_Sirona", "Surgeon_DrMiles"},
      {StaffSorterLogic::statsSorting, "Surgeon_DrMiles", "Nurse_Barry"},
      {StaffSorterLogic::statsSorting, "Specialist_Alder", "Nurse_Grace"},  // Nobody has hired him.
      {StaffSorterLogic::availabilitySorting, "Nurse_Barry", "Doctor_Elias"}};
  for (const auto& [sort, higher, lower] : higherFirst) {
    EXPECT_LT(sort(pairOf(higher), pairOf(lower), true), 0) << higher;
    EXPECT_GT(sort(pairOf(higher), pairOf(lower), false), 0) << higher;
  }

  const ProfileStaffData& barry = *Staff("Nurse_Barry");
  ProfileStaffData& daksha = *Staff("Nurse_Daksha");
  EXPECT_LT(StaffSorterLogic::RaritySorting(*Staff("Nurse_Grace"), barry, true), 0);
  EXPECT_LT(StaffSorterLogic::EnergySorting(barry, daksha), 0);  // By name, as they have the same.
  ++daksha.EnergyMaximumFloat;
  EXPECT_GT(StaffSorterLogic::EnergySorting(barry, daksha), 0);
}

TEST_F(StaffRules, AStatsLabelsShowTheTrainedLevelOrElseTheOneOnHiring) {
  // Binds the labels as a scene would, by name.
  struct Binder : FieldContext {
    Tracked* ReadReference(const Json& name, Caster, const std::type_info&) override {
      return &*card->FindDescendant(FromJson<std::string>(name))->GetComponent<Text>();
    }
    Ref<Object> card;
  } binder;
  binder.card = CardOf("Nurse_Barry")->object;
  const auto labels = stage->AddComponent<StaffTrainingValueGetterBehaviour>();
  Staff("Nurse_Barry")->Skill = 30;
  const std::array<const char*, 4> cases[] = {{"Nurse_Barry", "Skill", "2", "20%"},
                                              {"Nurse_Barry", "Dedication", "0", "100"},
                                              {"Specialist_Alder", "Empathy", "2", "12%"}};
  for (const auto& [type, stat, level, boost] : cases) {
    Codec<StaffTrainingValueGetterBehaviour>::Read(
        Json::Object({{"trainingStat", stat}, {"levelValue", "Name"}, {"boostValue", "EnergyTextValue"}}), *labels,
        binder);
    labels->Init(type);
    EXPECT_EQ(TextOf(binder.card, "Name"), level);
    EXPECT_EQ(TextOf(binder.card, "EnergyTextValue"), boost);
  }
}

TEST_F(StaffRules, TransfersOpenWithTheStoryAndASecondHospital) {
  const auto mission = Profile().MissionStates.Get("MI038");
  for (const auto& [state, open] :
       {std::pair{MissionStates::ActiveHidden, false}, {MissionStates::InList, true}, {MissionStates::Killed, true}}) {
    mission->missionState = state;
    EXPECT_EQ(StaffTransferHelper::IsStaffTransferFeatureAvailable(), open) << EnumName(state);
  }
  Profile().FindHospital("BEACH_HOSPITAL")->HospitalLocked = true;
  EXPECT_FALSE(StaffTransferHelper::IsStaffTransferFeatureAvailable());
}

TEST_F(StaffRules, ATransferHoldsItsStaffUntilItIsClaimed) {
  const int id = Send("Nurse_Daksha", 0);
  EXPECT_TRUE(StaffTransferHelper::IsAnyStaffTransferReadyToClaim());
  EXPECT_TRUE(StaffTransferHelper::GetActiveStaffTransfers(false).empty());
  EXPECT_TRUE(StaffTransferHelper::IsStaffInTransit("Nurse_Daksha"));
  EXPECT_FALSE(StaffTransferHelper::IsStaffInTransit("Nurse_Holly"));
  Profile().ClaimStaffTransfer(id);
  EXPECT_FALSE(StaffTransferHelper::IsStaffInTransit("Nurse_Daksha"));

  // At 12 gems an hour.
  for (const auto& [minutes, price] : {std::pair{90.0f, 18}, {61.0f, 13}, {0.5f, 1}, {0.0f, 0}}) {
    EXPECT_EQ(StaffTransferHelper::GetStaffTransferRushCost(minutes), price) << minutes;
  }
}

TEST_F(StaffRules, ChoosingAHospitalForAnOwnedMemberMovesIt) {
  const auto model = std::make_shared<RewardStaffConfirmHospitalPopUpModel>();
  model->staffConfigId = "Doctor_Felix";
  PopUps().ShowPopUp(model);
  player.Until("RewardStaffConfirmHospitalPopUp");
  player.Tap("BEACH_HOSPITAL");
  player.Wait(0.5f);
  player.ExpectTidyScreen();
  EXPECT_EQ(Staff("Doctor_Felix")->InHospitalId, "BEACH_HOSPITAL");
  player.Tap("ConfirmHospital");
  player.Until("HospitalMainView");
}

}  // namespace
}  // namespace game
