// The main screens in windows that are not 16:9, and in one whose pixels are not points.

#include "engine/graphics/screen.h"
#include "game/time_management/stations/station.h"
#include "support/journey.h"
#include "support/nurse.h"
#include "support/surgeon.h"

namespace testing_support {
namespace {

class WindowSize : public testing::TestWithParam<const char*> {
 protected:
  void ExpectTidy(std::string_view scene) {
    player.Until(scene);
    player.Wait(1);
    player.ExpectTidyScreen();
  }

  void Visit(std::string_view button, std::string_view scene) {
    if (!player.CanTap(button)) player.Tap("HudMenu");
    player.Tap(button);
    ExpectTidy(scene);
    player.Back();
    player.Until("HospitalMainView");
    player.Wait(1);
  }

  Journey player{{.from = StartingPoint::LateGame, .window = GetParam()}};
};

TEST_P(WindowSize, TheMainScreensAreTidy) {
  ExpectTidy("HospitalMainView");
  Visit("HudMissions", "MissionMainScene");
  Visit("HudStore", "StoreScene");
  Visit("HudStaff", "StaffCollectionScene");
  Visit("HudAchievements", "AchievementsInGameScene");
  player.Tap("HudMap");
  ExpectTidy("WorldMap");
}

TEST_P(WindowSize, ASurgeryCanBeWon) {
  player.Tap("HudSurgery");
  player.Tap("CategoryObjectRemoval");
  ExpectTidy("OperationScene");
  OperateUntilScore(player);
  player.Wait(6);
  player.ExpectTidyScreen();
  EXPECT_TRUE(player.CanTap("PlayAgainButton"));
}

TEST_P(WindowSize, EveryStationOfTheNurseryIsInSight) {
  OpenNurseryLevel(player, "mission_1");
  player.Wait(1);
  const auto stations = engine::FindObjectsOfType<game::nursery::Station>();
  ASSERT_FALSE(stations.empty());
  for (const auto& station : stations) {
    EXPECT_TRUE(engine::Screen::SafeArea().Contains(player.PointOf(station->object))) << station->object->name;
  }
}

INSTANTIATE_TEST_SUITE_P(Pixels, WindowSize, testing::Values("1024x768", "1920x1080", "2400x1080"),
                         [](const auto& each) { return each.param; });

}  // namespace
}  // namespace testing_support
