#pragma once

#include "support/player.h"

namespace testing_support {

// A Player for a test, which fails if the game logged an error or the engine caught an exception.
class Journey : public Player {
 public:
  using Player::Player;

  ~Journey() {
    for (const LogLine& line : log) {
      const auto matches = [&](const std::string& piece) { return line.text.find(piece) != std::string::npos; };
      const bool allowed = line.level == engine::LogLevel::Error && std::ranges::any_of(_allowedErrors, matches);
      if (line.level >= engine::LogLevel::Error && !allowed) ADD_FAILURE() << "Logged: " << line.text;
    }
  }

  // Errors containing this are part of the journey.
  void AllowError(std::string piece) { _allowedErrors.push_back(std::move(piece)); }

  // Fails if a text in front is a raw key, is clipped or overlaps another.
  void ExpectTidyScreen() const { EXPECT_THAT(engine::InspectInterface().problems, testing::IsEmpty()) << Top(); }

 private:
  std::vector<std::string> _allowedErrors;
};

}  // namespace testing_support
