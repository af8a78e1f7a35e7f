/*
 * Checks small rules of unrelated helpers: which loaded configuration asset is the instance, what
 * a copied pop-up model keeps, how seasons compare, what a download handler retains and when
 * traces are written. The tests share nothing but fresh slots, so each can be read and changed
 * alone.
 */
#include "game/app_core/popups/pop_up_model.h"
#include "game/app_core/run_mode.h"
#include "game/app_core/singleton_config_asset.h"
#include "game/app_core/startup/game_initializer.h"
#include "game/app_core/util/extensions.h"
#include "game/app_core/util/game_log.h"
#include "game/content_data/rows/mission_rows.h"

namespace game {
namespace {

class UtilitiesTest : public testing::Test {
 protected:
  Slots slots;
};

TEST_F(UtilitiesTest, TheOldestLoadedAssetIsTheInstance) {
  struct Tuning : SingletonConfigAsset<Tuning> {};
  EXPECT_FALSE(Tuning::Instance());
  auto first = std::make_unique<Tuning>();
  const Tuning second;
  // Construction alone makes an asset available. The earlier one wins while it lives, and
  // destroying it hands the role to second.
  EXPECT_EQ(&*Tuning::Instance(), first.get());
  first.reset();
  EXPECT_EQ(&*Tuning::Instance(), &second);
}

TEST_F(UtilitiesTest, ACopiedPopUpModelHasNoCloseAction) {
  PopUpModel model(PopUpSceneIndex::RoomInfo);
  model.titleTextKey = "Title";
  // Both actions are set, so the checks below show that the copy loses one and keeps the other.
  model.onCloseAction = model.onForceCloseAction = [] {};
  const PopUpModel copy(model);
  EXPECT_EQ(std::tuple(copy.popUpIndex, copy.titleTextKey), std::tuple(PopUpSceneIndex::RoomInfo, "Title"));
  EXPECT_TRUE(copy.onForceCloseAction);
  EXPECT_FALSE(copy.onCloseAction);
}

TEST_F(UtilitiesTest, SeasonsAreEqualByIdAlone) {
  // The id is compared with its case: "s1" is a different season from "S1", while a new title
  // changes nothing.
  const MissionSeasonsEntry season{.entryid = "S1"}, renamed{.entryid = "S1", .title = "New"}, other{.entryid = "s1"};
  EXPECT_TRUE(Extensions::Equals(season, &renamed));
  EXPECT_FALSE(Extensions::Equals(season, &other));
  EXPECT_FALSE(Extensions::Equals(season, nullptr));
}

TEST_F(UtilitiesTest, TheDiscardingDownloadHandlerStopsAtAnEmptyChunk) {
  const GameInitializer::DownloadHandlerObb handler;
  EXPECT_TRUE(handler.ReceiveData("bytes"));
  EXPECT_FALSE(handler.ReceiveData(""));
  // The chunk accepted above does not show up here.
  EXPECT_EQ(handler.GetData(), "");
}

TEST_F(UtilitiesTest, TracesAreWrittenOnlyWhileLoggingIsOn) {
  std::vector<std::string> log;
  Slot<LogSink>().write = [&](LogLevel, std::string_view text) { log.emplace_back(text); };
  for (const bool logging : {false, true}) {
    Slot<RunMode>().logging = logging;
    GameTrace::Trace(3, "beds");
  }
  // One entry from two passes: the pass with logging off wrote nothing.
  EXPECT_THAT(log, testing::ElementsAre("<trace> Trace: 3, beds"));
}

}  // namespace
}  // namespace game
