#pragma once

#include "game/content_data/rows/department_enums.h"
#include "game/content_data/rows/rows_fwd.h"
#include "support/navigator.h"

namespace game {
class DepartmentObjectLogic;
struct ProfileStaffData;
struct StaffRequirementFields;
}  // namespace game

namespace testing_support {

// Plays the story by input alone, as a middling player would: it takes its time, looks after the hospital every few
// minutes, and takes on side tasks only when short of cash. It reads the game's state only to decide what to tap,
// spends no gems, watches no advert for a reward, and skips the clock only where a person would read or have to wait.
class Director {
 public:
  // What one mission took.
  struct Entry {
    std::string mission;
    int level = 0, cash = 0, gems = 0;  // After the claim.
    double secondsPlayed = 0;
    // By what was waited for: "cash", "rest", "works" or "task".
    std::map<std::string, double> secondsWaited;

    double SecondsWaited() const;
  };

  // A lazy one does nothing that a story row or a lesson does not ask for. It leaves an assignment until the story
  // waits for it, looks after the hospital only while it has to wait, and builds high up and in the middle of a floor.
  enum class Manner { Middling, Lazy };

  explicit Director(Player& player, Manner manner = Manner::Middling);

  // Plays the episodes' missions as they come, until this one is claimed.
  void PlayThrough(const std::string& lastMission);
  // Plays the one of them that is next, if the story has not ended.
  void PlayNext();
  // Plays one listed story or passive mission up to its claim.
  void Play(const std::string& mission);
  // Spends on what the story does not ask for: a room's next level, or one more room of a type.
  void InvestInUpgrade(game::DepartmentType type);
  void InvestInRoom(game::DepartmentType type);
  // Plays the disaster that has been announced up to its reward.
  void FaceDisaster(const std::string& disaster);
  // Works at the running live event's first-aid tent until its first prize is claimed.
  void JoinLiveEvent();
  // The ledger as a table.
  std::string Report() const;

  Navigator screens;
  std::vector<Entry> ledger;

 private:
  using Room = engine::Ref<game::DepartmentObjectLogic>;
  using Member = std::shared_ptr<game::ProfileStaffData>;

  // Takes steps, returning to the hospital after each, until the goal is reached; then writes the ledger's entry.
  void Pursue(const std::string& name, const std::function<bool()>& isReached, const std::function<void()>& step);

  // Each of these takes the next step towards its goal, from the plain hospital, and may be called again.
  void WorkOnStoryMission(const game::MissionDataEntry& row);
  void WorkOnPassiveMission(const game::PassiveMissionEntry& row);
  void WorkOnObjective(const game::MissionDataEntry& row);
  void WorkOnStatistic(const std::string& statistic);
  // Answers whether there was one to play or to claim.
  bool WorkOnSideTask();
  void WorkOnAlert();
  void WorkOnLiveEvent();
  void WorkOnDisaster(const std::string& disaster);
  void Build(game::DepartmentType type);
  void BuildFloor();
  void Upgrade(game::DepartmentType type);
  void Fill(game::DepartmentType type);
  void Rest(const Member& member);
  void Buy(std::string_view tab, const std::string& offer);
  void OpenDetails(const Member& member);
  void Train(const Member& member, const std::string& stat);
  void GiveCoffee();
  void WatchEpisode(const std::string& episode);
  void OpenFriends();
  void StartResearch();
  void Transfer();
  void Hire(const std::string& staffType);
  void Travel(const std::string& hospital);

  void Select(const std::string& mission, std::string_view tab = "SeasonTab");
  void PressAction(const std::string& mission, std::string_view tab = "SeasonTab");
  // These answer whether it is so already; if not, they have done something about it.
  bool HasCash(int amount);
  bool AreBuildersFree();
  bool StartWithStaff(const std::string& mission, const game::StaffRequirementFields& needs,
                      std::string_view tab = "SeasonTab");
  // Whoever was left in the slots of the screen in front may be tired or unskilled.
  void EmptySlots();
  void ChooseFromTray(const Member& member);
  void Assign(const Member& member, Room room);
  void Dismiss(Room room);
  void ShowRoom(Room room);
  // Collects the takings, staffs the empty rooms and sends the tired to rest.
  void TendHospital();
  void WaitForWorks(Room room);
  void Wait(const std::string& reason, double seconds = 60);

  Player& _player;
  bool _isLazy;
  Entry _entry;
  engine::DateTime _lastEntryTime;
  engine::DateTime _lastRound;
  std::set<std::string> _briefed;
  // Kept out of the rooms until a mission has had them.
  std::set<int> _reserved;
};

}  // namespace testing_support
