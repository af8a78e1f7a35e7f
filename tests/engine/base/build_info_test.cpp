/*
 * Checks that a program finds its source folder by the content lying above it; the program's own
 * path need not exist.
 */
#include "engine/base/build_info.h"

#include "support/temp_folder.h"

namespace engine {
namespace {

TEST(BuildInfo, AProgramThatWasMovedUsesTheContentAboveIt) {
  const testing_support::TempFolder moved;
  const std::string program = moved.Path() + "/build/release/bin/curavale";
  EXPECT_NE(SourceFolderOf(program), moved.Path());
  moved.Write("content/scenes/Intro.xml", "");
  EXPECT_EQ(SourceFolderOf(program), moved.Path());
}

}  // namespace
}  // namespace engine
