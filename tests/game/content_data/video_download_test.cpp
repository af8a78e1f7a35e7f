#include "engine/assets/web_request.h"
#include "engine/storage/storage.h"
#include "game/app_core/startup/initialization_manager.h"
#include "game/content_data/localization/video_download_manager.h"
#include "game/content_data/store/data_manager.h"
#include "support/journey.h"

namespace game {
namespace {

// A started game with one episode, which its server has or lacks.
class VideoDownloadTest : public testing::Test {
 protected:
  VideoDownloadTest() {
    for (const char* button : {"AgeAccept", "ConsentAgree", "GamesSignInDecline"}) player.Tap(button);
    player.WaitFor([] { return DataManager::Instance() && Design().IsDataReady; }, "the tables");
    auto& episodes = Design().MovieEpisodesDataMap;
    episodes.Clear();
    episodes.Set("one", std::make_shared<MovieEpisodesDataEntry>(MovieEpisodesDataEntry{
                            .pathtovideo = "s1/", .filenamebase = "One_", .filenameendsuffix = "_v2"}));
    VideoDownloadManager::Instance()->videoRootPrefix = "https://videos.test/";
    LocalWeb::Serve("https://videos.test/", [this](const std::string& path) {
      requests.push_back(path);
      return WebResponse{.status = served ? 200 : 404, .body = "film"};
    });
  }

  void Download() {
    VideoDownloadManager::Instance()->Init();
    player.Frames(60);
  }
  static std::filesystem::path Saved(const char* name) { return Slot<Storage>().DataFolder() / name; }

  testing_support::Player player;
  std::vector<std::string> requests;
  bool served = true;
};

TEST_F(VideoDownloadTest, ANewVersionReplacesTheOldOne) {
  std::ofstream(Saved("One_LANG-en_v1.mp4")) << "old";
  Download();
  EXPECT_THAT(requests, testing::ElementsAre("prod1/Videos/s1/One_LANG-en_v2.mp4"));
  EXPECT_EQ(std::filesystem::file_size(Saved("One_LANG-en_v2.mp4")), 4u);
  EXPECT_FALSE(std::filesystem::exists(Saved("One_LANG-en_v1.mp4")));
  EXPECT_TRUE(VideoDownloadManager::Instance()->IsDownloadReady);
}

TEST_F(VideoDownloadTest, AFileThatTheServerLacksIsGivenUp) {
  served = false;
  Download();
  EXPECT_EQ(requests.size(), 5u);
  EXPECT_FALSE(VideoDownloadManager::Instance()->IsAnyDownloadRunning());
  EXPECT_FALSE(VideoDownloadManager::Instance()->IsDownloadReady);
}

}  // namespace
}  // namespace game
