#include "engine/ui/text.h"
#include "game/app_core/popups/pop_up_manager.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/content_fixture.h"

namespace game {
namespace {

constexpr const char* kTrainingKey = "StaffTraining/DownloadAdditionalAssetBundlesDescription";

class DownloadQuestionTest : public ContentFixture {
 protected:
  DownloadQuestionTest() : ContentFixture(Files::Shipped) {
    Start();
    Instantiate("InitialManagers");
  }

  void Ask(const char* descKey) {
    answers.clear();
    StartDetached(ABPackagesManager::Instance()->AskForDownloadAssetBundlePackage(
        "HospitalAB", descKey, {kNoOwner, [this] { answers += "accepted"; }},
        {kNoOwner, [this] { answers += "declined"; }}));
    Seconds(1);
  }
  // The texts of the pop-up that is on the screen.
  static std::string Shown() {
    const auto popUp = PopUps().CurrentPopUpController;
    if (!popUp) return "";
    std::string texts;
    for (const auto& text : popUp->GetComponentsInChildren<Text>()) texts += text->GetText() + "\n";
    return texts;
  }
  static void Press(void (PopUpController::*button)()) {
    (*PopUpManager::Instance()->CurrentPopUpController.*button)();
    Seconds(1);
  }

  std::string answers;
};

TEST_F(DownloadQuestionTest, ARefusalMustBeConfirmedOrRepeated) {
  Ask("HospitalAB");
  Press(&PopUpController::OnOutsideTap);
  EXPECT_THAT(Shown(), HasSubstr("Your hospital is growing"));
  Press(&PopUpController::OnDeclineButton);
  EXPECT_THAT(Shown(), HasSubstr("Close the game?"));
  Press(&PopUpController::OnDeclineButton);
  EXPECT_THAT(Shown(), HasSubstr("Your hospital is growing"));
  EXPECT_EQ(answers, "");
  Press(&PopUpController::OnDeclineButton);
  EXPECT_EQ(answers, "declined");

  Ask("HospitalAB");
  Press(&PopUpController::OnDeclineButton);
  Press(&PopUpController::OnAcceptButton);
  EXPECT_EQ(answers, "declined");
  EXPECT_EQ(Shown(), "");
}

TEST_F(DownloadQuestionTest, AnAcceptedPackageIsNotAskedForAgain) {
  Ask("HospitalAB");
  Press(&PopUpController::OnAcceptButton);
  EXPECT_EQ(answers, "accepted");
  Ask("HospitalAB");
  EXPECT_EQ(answers, "accepted");
  EXPECT_EQ(Shown(), "");
}

TEST_F(DownloadQuestionTest, ASizeAtTheThresholdIsNotAskedFor) {
  auto threshold = std::make_shared<GeneralDataEntry>();
  Data().GeneralDataMap.Set(GeneralDataEntriesId::MinDownloadABAsk, threshold);
  Await(ABPackagesManager::Instance()->CalculatePackageSize(
      "HospitalAB", {kNoOwner, [&](int64_t size) { threshold->intvalue = static_cast<int>(size); }}));
  ASSERT_GT(threshold->intvalue, 0);
  Ask("HospitalAB");
  EXPECT_EQ(answers, "accepted");
}

TEST_F(DownloadQuestionTest, TheBackKeyDeclinesTheTrainingQuestion) {
  Ask(kTrainingKey);
  ASSERT_THAT(Shown(), HasSubstr("The course needs a moment"));
  PopUps().CloseCurrentPopUp(true);
  Seconds(1);
  EXPECT_EQ(answers, "declined");
}

}  // namespace
}  // namespace game
