// How the reveal turns each kind of prize into cards.

#include "game/app_core/util/constants.h"
#include "game/backend_bridge/collections/game_data.h"
#include "game/content_data/rows/skin_rows.h"
#include "game/content_data/rows/staff_rows.h"
#include "game/content_data/store/data_manager.h"
#include "game/hospital_view/main_view/hospital_presenter.h"
#include "game/meta_screens/top_bars/player_top_bar_logic.h"
#include "game/profile/local_profile_data.h"
#include "game/staff/cards/staff_info_card.h"
#include "game/staff/selectors/hospital_selector_behaviour.h"
#include "game/store/gacha/store_recruitment_controller.h"
#include "game/store/gacha/store_recruitment_scene_model.h"

namespace game {

namespace {

// Returns the amount of the first CV currency item in the bundle for the rank. A missing bundle
// and a bundle without such an item are both logged and count as 1, so the duplicate card still
// has a number to show.
int DuplicateCVsFor(StaffRank rank) {
  const std::string name = "DuplicatedStaffBundle_" + EnumName(rank);
  if (const auto bundle = GameData::Bundles()->Find(name)) {
    for (const GameBundleItem& item : bundle->Items) {
      const auto currency = item.Type == GameBundleItemType::CURRENCY ? item.Currency() : nullptr;
      if (currency && currency->CurrencyType() == CurrencyTypes::CvCurrency) return item.Amount;
    }
  }
  GameLog::LogError("Error finding configuration for " + name + ". Using Default instead");
  return 1;
}

}  // namespace

// Builds a row in memory for points that come as a bare type and amount, so that the normal skill
// card can display them. The row is not added to the design data, and its id is the type name
// behind "dummy_tc_".
RowPtr<TrainingCardEntry> StoreRecruitmentController::GetDummyTrainingCardData(const std::string& TrainingItemTypeName,
                                                                               int amount) {
  const auto card = std::make_shared<TrainingCardEntry>();
  card->trainingcardid = "dummy_tc_" + TrainingItemTypeName;
  card->trainingitemtypes = Constants::ParseEnum<TrainingItemTypes>(TrainingItemTypeName);
  card->staffrank = StaffRank::NONE;
  card->amount = amount;
  // The picture is borrowed from the first real card of the same type. If there is none, the image
  // fields keep their defaults.
  for (const auto& [id, row] : Design().TrainingConfigData) {
    if (row->trainingitemtypes != card->trainingitemtypes) continue;
    card->imageasset = row->imageasset;
    card->imagebundle = row->imagebundle;
    break;
  }
  return card;
}

// A call sets all three counters at once, so with several prizes the last one that has a counter
// decides. Staff followed by research ends with the research counter alone. Kinds without a
// counter leave the bar as it is. The top bar must exist, which InitSequence checks before
// calling.
void StoreRecruitmentController::ShowCountersFor(const GachaPrize& prize) const {
  const auto show = [topBar = PlayerTopBarLogic::Instance()](bool training, bool research, bool cvs) {
    topBar->toggleTrainingCardsInfo(training);
    topBar->ToggleResourceItemsInfo(research);
    topBar->ToggleTopBarObject(PlayerTopBarButtons::HR_CVS, cvs);
  };
  switch (prize.kind) {
    case ItemTypeEnum::StaffCard: return show(true, false, true);
    case ItemTypeEnum::TrainingItem: return show(true, false, false);
    case ItemTypeEnum::ResearchResourceType: return show(false, true, false);
    // The CV counter matters here only for a duplicate, where CVs are paid along with the points.
    case ItemTypeEnum::DirectTrainingCardItem: return show(true, false, _storeRecruitmentModel->isDuplicatedReward);
    default: return;
  }
}

template <class Card>
Ref<Card> StoreRecruitmentController::MakeCard(const Template& prefab, Ref<Object> container, bool counted) {
  // Without a container the card goes to the pivot at _numStaffUnboxed, so that number is both the
  // next free place and the count of flips to wait for. An index past the last pivot throws.
  const auto card = Instantiate<Card>(prefab, container ? container : _cardsPivotTransform.at(_numStaffUnboxed));
  _itemCardsInScreen.push_back(card);
  // Adds 1 or 0. A card nested in another one can pass false so that the reveal does not wait for
  // a flip of its own.
  _numStaffUnboxed += counted;
  return card;
}

// A prize whose id cannot be resolved makes no card and takes no pivot. The flip count then stays
// lower, so the reveal can still finish.
void StoreRecruitmentController::MakeCards(const GachaPrize& prize) {
  const StoreRecruitmentSceneModel& reveal = *_storeRecruitmentModel;
  const auto& [id, kind, amount] = prize;
  switch (kind) {
    case ItemTypeEnum::StaffCard: return MakeNewStaffCard(id);
    case ItemTypeEnum::DirectTrainingCardItem: return MakeTrainingPointsCards(prize);
    case ItemTypeEnum::HospitalSkin: return MakeHospitalSkinCards(prize);
    case ItemTypeEnum::TrainingItem:
      if (const auto row = Design().TrainingConfigData.Get(id))
        return MakeCard<GachaSkillCardLogic>(_trainingCardPrefab)->ConfigureCard(row);
      return GameLog::LogError("The target Training card for gacha box doesn't exixts in DataManager! id: " + id);
    case ItemTypeEnum::DepartmentSkin:
      if (const auto row = Design().SkinDepartmentDataMap.Get(id))
        return MakeCard<GachaSkinCardLogic>(_skinCardPrefab)->ConfigureCard(1, row);
      return GameLog::LogError("The target Department Skin for gacha box doesn't exixts in DataManager! id: " + id);
    case ItemTypeEnum::ConsumableItem:
      // A campaign name matches first and leaves the type at Campaign. Any other id must parse as
      // a consumable type, which overwrites that value, or no card is made.
      if (auto type = ConsumableType::Campaign; EnumFromName<CampaingType>(id) || Constants::ParseEnum(id, type)) {
        MakeCard<GachaConsumableCardLogic>(_consumableCardPrefab)->ConfigureCard(amount, type);
      }
      return;
    case ItemTypeEnum::CurrencyType:
      if (CurrencyTypes type{};
          !reveal.isDuplicatedReward && !reveal.duplicatedStaff && Constants::ParseEnum(id, type)) {
        MakeCard<GachaCurrencyCardLogic>(_currencyCardPrefab)->ConfigureCard(amount, type);
      }
      return;
    case ItemTypeEnum::ResearchResourceType:
      if (ResearchResourceType type{}; Constants::ParseEnum(id, type)) {
        MakeCard<GachaResearchResourceCardLogic>(_researchResourceCardPrefab)->ConfigureCard(amount, type);
      }
      return;
    default: return;
  }
}

// Places the card on the current pivot without advancing _numStaffUnboxed. The caller decides what
// is counted, and has to do so after this call or the card would land one place too far.
Ref<StaffInfoCard> StoreRecruitmentController::MakeStaffCard(const ProfileStaffData& staff) {
  const auto row = Profile().GetStaffDataById(staff.StaffID);
  const auto card = Instantiate<StaffInfoCard>(CardByRarityConfig::For(row->staffrank, _staffCardsPrefab),
                                               _cardsPivotTransform.at(_numStaffUnboxed));
  card->SetStaffInfo(staff.StaffID, row, true);
  _staffCardsInScreen.push_back(card);
  return card;
}

// The card shows the profile's record, so the member must have been added to the profile before
// the reveal opens. In a duplicate reveal, staff is expected as training points, and a plain staff
// prize is logged instead.
void StoreRecruitmentController::MakeNewStaffCard(const std::string& staffType) {
  if (_storeRecruitmentModel->isDuplicatedReward) return GameLog::LogError("Unhandled staff duplication case");
  const auto staff = Profile().GetStaffProfileDataByType(staffType);
  if (!staff) return GameLog::LogError("The staff member to reveal has not been given to the player: " + staffType);
  MakeStaffCard(*staff);
  ++_numStaffUnboxed;
  if (!CanShowHospitalSelector()) return;
  _hospitalSelector->Init(staffType, {this, &StoreRecruitmentController::OnBackTransition}, {}, ActiveHospitalId());
}

// Without a duplicate, this is one ordinary training card. With one, the staff member already
// owned is shown, and the points and the CVs go inside that card. If the profile has no such
// member, nothing is made.
void StoreRecruitmentController::MakeTrainingPointsCards(const GachaPrize& prize) {
  const auto points = GetDummyTrainingCardData(prize.id, prize.amount);
  const auto duplicate = _storeRecruitmentModel->isDuplicatedReward ? _storeRecruitmentModel->duplicatedStaff : nullptr;
  if (!duplicate) return MakeCard<GachaSkillCardLogic>(_trainingCardPrefab)->ConfigureCard(points);

  const auto staff = Profile().GetStaffProfileDataByType(duplicate->stafftypeid);
  if (!staff) return;
  const auto card = MakeStaffCard(*staff);
  MakeCard<GachaSkillCardLogic>(_duplicatedTrainingCardPrefab, card->ActivataDuplicatedGroup())->ConfigureCard(points);
  // Kept in a member because CheckVodOdoForDuplicate later puts the same number into the guide's
  // text.
  _duplicateCVPayout = DuplicateCVsFor(duplicate->staffrank);
  // The CV card passes false, so it adds nothing to the number of flips the reveal waits for.
  MakeCard<GachaCVCardLogic>(_duplicatedCVCardPrefab, card->CVCardContainerTransform, false)
      ->ConfigureCard(_duplicateCVPayout, duplicate->staffrank);
}

// For a new skin the amount is not shown. For a duplicate it is the compensation, shown as CVs on
// a card inside the skin's card.
void StoreRecruitmentController::MakeHospitalSkinCards(const GachaPrize& prize) {
  const auto row = Design().SkinDataDataMap.Get(prize.id);
  if (!row)
    return GameLog::LogError("The target Hospital Skin for gacha box doesn't exixts in DataManager! id: " + prize.id);
  const bool isDuplicate = _storeRecruitmentModel->isDuplicatedReward;
  // A duplicate skin is not counted itself, which leaves its pivot number unchanged while the
  // compensation card is nested in it.
  const auto card = MakeCard<GachaSkinCardLogic>(_skinCardPrefab, nullptr, !isDuplicate);
  card->ConfigureCard(row);
  if (!isDuplicate) return;
  MakeCard<GachaCurrencyCardLogic>(_duplicatedCurrencyCardPrefab, card->ActivateDuplicatedGroup())
      ->ConfigureCard(prize.amount, CurrencyTypes::CvCurrency);
}

}  // namespace game
