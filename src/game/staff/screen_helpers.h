#pragma once

#include "engine/ui/widgets.h"
#include "game/content_data/localization/localization_constants.h"
#include "game/content_data/rows/audio_events_type.h"
#include "game/content_data/rows/item_enums.h"
#include "game/content_data/rows/staff_enums.h"

namespace game {

class HospitalMainViewController;

// Small steps that the staff screens share. Only this folder's source files include them.
namespace staff_ui {

constexpr TrainingItemTypes kStats[] = {TrainingItemTypes::Skill, TrainingItemTypes::Dedication,
                                        TrainingItemTypes::Empathy};

// Show and Write pass over a part that the template leaves out.
template <class T>
void Show(const Ref<T>& part, bool shown) {
  if (part) part->SetActive(shown);
}
void Write(const Ref<Text>& label, std::string text);

void PlaySound(AudioEventsType sound);
// Switches off what the first story steps keep from the player, at and below `root`.
void ApplyStoryGating(const Component& root);

std::string CategoryName(StaffCategory category, Pluralization form = Pluralization::One);
// "Level 3".
std::string LevelText(int level);
// 0.15 gives "15%".
std::string PercentText(float fraction);

int BalanceOf(CurrencyTypes currency);
// Of a screen's two currency pictures, the first is for hard currency and the second for any other.
PicturePtr CurrencyPicture(const std::array<PicturePtr, 2>& pictures, CurrencyTypes currency);
// Opens the active hospital's store on the tab that sells the currency.
void OpenStoreForCurrency(CurrencyTypes currency, Action onBack = {});

// Empty while no hospital is active.
std::string ActiveHospitalId();
bool IsEventWorldShown();
// Brings the energy of the idle staff up to now.
void UpdateIdleEnergy(const Ref<HospitalMainViewController>& hospital);

}  // namespace staff_ui

}  // namespace game
