/*
 * Lists the store's component types for the registry, grouped by the part of the store they serve.
 * The lists hold types, not objects, and the includes above supply their definitions. Components
 * go into the registry that the caller passes, while four state behaviours go through the static
 * StateBehaviours instead. Nothing here finds types by itself, so a new component needs both its
 * header and an entry.
 */
#include "game/store/components.h"

#include "game/store/adverts/remove_ads_logic.h"
#include "game/store/adverts/reward_video_pop_ups.h"
#include "game/store/adverts/store_ads_offer_logic.h"
#include "game/store/consumables/consumable_manager.h"
#include "game/store/economy/currency_displays.h"
#include "game/store/economy/top_up_manager.h"
#include "game/store/economy/top_up_pop_up_controller.h"
#include "game/store/gacha/gacha_cards.h"
#include "game/store/gacha/gacha_information.h"
#include "game/store/gacha/gacha_offer_buttons.h"
#include "game/store/gacha/store_recruitment_controller.h"
#include "game/store/offers/department_info_displays.h"
#include "game/store/offers/limited_info_displays.h"
#include "game/store/offers/promotion_presenter.h"
#include "game/store/offers/purchase_entry_confirmation_display.h"
#include "game/store/offers/store_offer_display.h"
#include "game/store/pop_ups/offer_pop_ups.h"
#include "game/store/pop_ups/purchase_reward_pop_up.h"
#include "game/store/pop_ups/reward_display_controller.h"
#include "game/store/pop_ups/store_reward_pop_up_controller.h"
#include "game/store/purchases/iap_manager.h"
#include "game/store/purchases/purchase_store_entry.h"
#include "game/store/purchases/store_purchase_event_listener.h"
#include "game/store/scene/store_content_logic.h"
#include "game/store/scene/store_controller.h"
#include "game/store/scene/store_entry_presenter.h"
#include "game/store/scene/store_room_information.h"
#include "game/store/scene/store_tabs.h"
#include "game/store/spin/spin_pop_up_controller.h"
#include "game/store/spin/spin_reel.h"
#include "game/store/spin/ui_particles.h"

namespace game {

// A renamed type fails to compile here, but a forgotten one does not, so check the lists whenever
// a component is added. The fields and methods of a type belong in its own Describe, as
// StoreAdsOfferLogic and ConsumableManager show, and changing them needs no edit here.
void RegisterStoreComponents(ComponentRegistry& registry) {
  // ConsumableManager is a singleton, yet it is registered in the same way as the components tied
  // to a single screen.
  registry.AddAll<ConsumableManager, IAPManager, TopUpManager, SpinManager, RemoveAdsLogic>();
  registry.AddAll<PurchaseTransactionsHandler, PurchaseStoreEntry, StorePurchaseEventListener, TopUpPopUpController,
                  CurrencyTopBarValueGetterBehaviour, ZeltPriceLoader>();

  registry
      .AddAll<StoreController, StoreContentLogic, EntrySortHandler, StoreTab, StoreTabsPresenter,
              StoreTabEntriesPresenter, StoreTabSpecialEntryPresenter, StoreEntryPresenter,
              StoreRoomInformationController, DepartmentExtendedDescriptionHandler, DepartmentStepDescriptionHandler>();

  // The offer display and the small displays for price, stock, time and locks are separate types,
  // so each needs its own entry.
  registry.AddAll<StoreOfferDisplay, EditorDefinedOfferHandler, EntryLabel, EntrySpecialOfferDisplay, OfferPriceDisplay,
                  OfferAmountDisplay, StockDisplay, LimitedTimeDisplay, DurationAndEffectAmountDisplay,
                  DepartmentLogicTypeDisplay, DepartmentCapDisplay, LockDisplay, ActivableDuringTimeDisplay,
                  PurchaseEntryConfirmationDisplay>();
  // One information display for each kind of offer; a new kind with its own display has to be
  // added here too.
  registry
      .AddAll<StoreOfferAdInfoDisplay, StoreOfferConsumableInfoDisplay, StoreOfferCurrencyInfoDisplay,
              StoreOfferRecruitmentInfoDisplay, StoreOfferDepartmentInfoDisplay, StoreOfferDepartmentUnlockInfoDisplay,
              StoreOfferStaffInfoDisplay, StoreOfferEventInfoDisplay, StoreOfferSpecialInfoDisplay>();
  registry.AddAll<PromotionPresenter, PromotionElementPresenter, PriceOverrideSticker, TimerSticker>();

  registry.AddAll<StoreRecruitmentController, RedoGachaButtonShortcut, StaffTrayGachaHandler, GachaConsumableCardLogic,
                  GachaCurrencyCardLogic, GachaCVCardLogic, GachaResearchResourceCardLogic, GachaSkillCardLogic,
                  GachaSkinCardLogic, StoreGachaInformationController, StoreGachaScrolleableInformationController,
                  TooltipItemPresenter, TooltipItemCollectionPresenter, TooltipStaffPresenter>();
  // These four are added one at a time and do not pass through the registry argument, so a
  // different registry would not hold them.
  StateBehaviours::Add<StoreRecruitmentOnGachaFolderReady>();
  StateBehaviours::Add<StoreRecruitmentCardFlip>();
  StateBehaviours::Add<StoreRecruitmentHospitalSelectorFitter>();
  StateBehaviours::Add<StaffRewardAnimBehavior>();

  registry.AddAll<StoreOfferPopUpController, StoreOfferPopUpItemConsumable, ResourcesOfferPopUpController,
                  ResourceOfferPopUpItem, ResourceGachaOfferPopUpItem, PurchaseRewardPopUpController,
                  PurchaseRewardPopUpItem, StoreRewardPopUpController, RewardDisplayController>();
  // StoreAdsOfferLogic belongs here, but RewardedAdvert from the same header does not: it has only
  // static functions and is no component. ConsumablesHelper is left out for the same reason.
  registry.AddAll<StoreAdsOfferLogic, RewardVideoPopUpController, VideoAdRewardedGameBoostPopUpController,
                  RewardAdsPopupController, RewardAdElement, RemoveAdsPopUpController>();
  registry.AddAll<SpinPopUpController, SpinReel, SpinReelSymbol, SpinReelSymbolRewardSlot, SpinCounter, SpinHudButton,
                  UIParticles>();
}

}  // namespace game
