// The full download, bundled scenery, effects and music, played in the hospital.

#include "engine/audio/audio_source.h"
#include "engine/ui/image.h"
#include "game/app_core/scenes/scene_transition_manager.h"
#include "game/app_core/startup/initial_config_manager.h"
#include "game/content_data/audio/audio_manager.h"
#include "game/content_data/vfx/vfx.h"
#include "game/content_data/vfx/vfx_manager.h"
#include "game/profile/profile_manager.h"
#include "support/director.h"
#include "support/journey.h"
#include "support/shortcuts.h"

namespace game {
namespace {

using namespace testing_support;

// The download question and the one that follows a refusal share this name, so waiting for it does
// not tell which of them is open. The tests tell them apart by order: declining the first brings
// the second, declining the second brings back the first, and accepting the second quits the game.
constexpr const char* kQuestion = "BaseSmallPopUpNotClose";

Ref<AudioSource> Source(std::string_view name) {
  return AudioManager::Instance()->object->FindDescendant(name)->GetComponent<AudioSource>();
}

// As consecutive questions have the same name, the two frames after the tap give the answered one
// time to go. Without them the next call could find the old pop-up still there and tap that.
void Answer(Player& player, std::string_view button) {
  player.Until(kQuestion);
  player.Tap(button);
  player.Frames(2);
}

class FullDownload : public testing::Test {
 protected:
  // As for a player who has reached level 3 in the first sitting.
  FullDownload() {
    InitialConfigManager::DeleteData();
    // The level is 2 while the hospital loads and becomes 3 only afterwards, so the threshold is
    // crossed within the sitting and not found already passed by the load.
    Profile().PlayerRankAndLevel->Level = 2;
    ReopenHospital(player);
    Profile().PlayerRankAndLevel->Level = 3;
    // This has to come before the tap on the store button, because that tap is what brings up the
    // question.
    AskBeforeDownloads(player);
    player.Tap("HudStore");
    player.Until(kQuestion);
  }

  // Members are built before the constructor's body runs, so the game is already up when the body
  // above changes the profile.
  Journey player{StartingPoint::TutorialDone};
};

TEST_F(FullDownload, ReloadsTheHospitalIntactWhenAcceptedAtTheSecondAsking) {
  const size_t rooms = Profile().DepartmentsOwned.size();
  // The reference turns false once the old scene's controller is gone, which is how the wait below
  // recognises the reload.
  const auto before = Scenes().CurrentSceneController;
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("needs a moment"));
  player.ExpectTidyScreen();
  Answer(player, "DeclineButton");
  Answer(player, "DeclineButton");
  std::set<std::string> steps;
  // The step labels show only for a while during the download, so each frame is searched for them.
  // The set keeps each label once, however many frames show it.
  player.afterFrame = [&] {
    for (const char* step : {"(1/2)", "(2/2)"}) {
      if (player.Sees(step)) steps.insert(step);
    }
  };
  Answer(player, "AcceptButton");
  player.WaitFor([&] { return !before; }, "the reload");
  // The callback refers to a local set, while the player belongs to the fixture and outlives this
  // function, so it must be removed before the test returns.
  player.afterFrame = nullptr;
  ReachHospital(player);

  EXPECT_EQ(steps.size(), 2u);
  EXPECT_EQ(Profile().DepartmentsOwned.size(), rooms);
  EXPECT_TRUE(Source("_musicAudioSource")->IsPlaying());
  player.Tap("HudStore");
  player.Until("StoreScene");
}

TEST_F(FullDownload, IsAskedForAtTheNextStartWhenRefused) {
  Answer(player, "DeclineButton");
  // This accepts the second question, which is about quitting, and not the download.
  Answer(player, "AcceptButton");
  EXPECT_TRUE(Slot<World>().IsQuitRequested());

  player.Restart();
  // Here the question must come by itself; unlike in the fixture, nothing is tapped to bring it
  // up.
  player.Until(kQuestion);
  Answer(player, "AcceptButton");
  ReachHospital(player);
  EXPECT_FALSE(InitialConfigManager::IsFirstABDownload());
}

TEST(ContentJourney, TheMapAppearsWithItsBundledScenery) {
  Journey player(StartingPoint::LateGame);
  player.Tap("HudMap");
  player.Until("WorldMap");
  const auto map = Scenes().CurrentSceneController->object;
  EXPECT_TRUE(map->FindDescendant("Land")->GetComponent<Image>()->GetPicture());
  EXPECT_TRUE(map->FindDescendant("MapTraffic")->IsActiveInHierarchy());
}

TEST(ContentJourney, CollectedCashRingsAndFliesOnReusedEffects) {
  Journey player(StartingPoint::TutorialDone);
  const auto effects = [] { return FindObjectsOfType<VFX>(Search::IncludeInactive).size(); };
  // Counted before the first collection and with inactive effects included, since a pooled effect
  // is inactive between uses. An equal count after three collections shows that none was created
  // anew.
  const size_t pooled = effects();
  for (int collects = 0; collects < 3; ++collects) {
    player.WaitFor([&] { return player.CanTap("RoomCollect"); }, "cash in the room", 120);
    const int cash = player.Amount("SoftCurrency");
    player.Tap("RoomCollect");
    EXPECT_TRUE(Source("_sfxAudioSource")->IsPlaying());
    player.Wait(0.5f);
    EXPECT_TRUE(VFXManager::Instance()->IsAnyVFXParticleAlive());
    EXPECT_GT(player.Amount("SoftCurrency"), cash);
  }
  EXPECT_EQ(effects(), pooled);
}

TEST(ContentJourney, ADialoguesMusicReplacesTheHospitalsAndFadesOverASecond) {
  Journey player(StartingPoint::TutorialDone);
  const auto hospital = Source("_musicAudioSource"), story = Source("_narrativeAudioSource");
  for (const char* button : {"HudMissions", "MissionAction"}) player.Tap(button);
  player.Until("MissionNarrativeScene");
  EXPECT_TRUE(story->IsPlaying());
  EXPECT_FALSE(hospital->IsPlaying());

  player.Wait(3);
  player.Tap("EndDialogue");
  // The fade is timed from the first frame with a volume below 1, not from the tap. Half a second
  // later the volume should be about 0.5, and after 0.6 more, 1.1 seconds in all, the one-second
  // fade is over and the source has stopped.
  player.WaitFor([&] { return story->volume < 1; }, "the fade");
  player.Wait(0.5f);
  EXPECT_NEAR(story->volume, 0.5f, 0.1f);
  player.Wait(0.6f);
  EXPECT_FALSE(story->IsPlaying());
  EXPECT_TRUE(hospital->IsPlaying());
}

TEST(ContentJourney, TheHospitalsMusicStaysOutOfTheSurgeryThatADialogueLeadsTo) {
  Journey player;
  AnswerFirstQuestions(player);
  int surgeryFrames = 0, clashes = 0;
  player.afterFrame = [&] {
    // A playing LoopingMusicPlayer marks a frame as part of the surgery. The manager is checked
    // first because frames also run before it exists.
    if (!AudioManager::Instance() || !FindObjectOfType<LoopingMusicPlayer>()->IsPlaying()) return;
    ++surgeryFrames;
    clashes += Source("_musicAudioSource")->IsPlaying();
  };
  Director(player).PlayThrough("MI000");
  // Without this lower bound the test would also pass if no surgery music had ever played, as no
  // clash could then be counted.
  EXPECT_GT(surgeryFrames, 120);
  EXPECT_EQ(clashes, 0);
}

TEST(ContentJourney, TheEventsMusicHandsOverUnlessItWasCutShort) {
  for (const bool cutShort : {false, true}) {
    Journey player(StartingPoint::LateGame);
    const auto music = Source("_musicAudioSource");
    ASSERT_EQ(music->clip->Name(), "festival");
    if (cutShort) AudioManager::Instance()->StopCurrentMusic();
    player.Frames(2);
    // Skipping the clip's whole length brings the festival music to its natural end. Only then
    // should the hospital's music follow; after StopCurrentMusic it must not.
    player.Skip(music->clip->Length());
    EXPECT_EQ(AudioManager::Instance()->IsPlayingAudio(AudioClip::Find("music/hospital")), !cutShort);
  }
}

TEST(ContentJourney, MusicStaysOffOverARestartWhileButtonsSound) {
  Journey player(StartingPoint::TutorialDone);
  for (const char* button : {"HudMenu", "HudSettings", "MusicSwitch"}) player.Tap(button);
  ReopenHospital(player);
  // This tap makes the sound that the last expectation looks for, and so must follow the
  // reopening.
  player.Tap("HudMenu");

  EXPECT_EQ(AudioMixer::Named("Music")->GetFloat(AudioMixer::kMasterVolume), AudioMixer::kSilence);
  EXPECT_GT(AudioMixer::GainOf("Sfx"), 0.5f);
  EXPECT_TRUE(Source("_sfxAudioSource")->IsPlaying());
}

}  // namespace
}  // namespace game
