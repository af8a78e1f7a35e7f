/*
 * Puts a sentence on a banner that outlives scene changes; a notice is the same banner with its
 * destruction already set for fifteen seconds later.
 */
#include "game/profile/saving/storage_banner.h"

#include "engine/ui/text.h"

namespace game {

Ref<Object> ShowStorageBanner(const std::string& sentence) {
  const Ref<Object> banner = Instantiate("StorageBanner");
  KeepAcrossLoads(banner);
  banner->GetComponentInChildren<Text>()->SetText(sentence);
  return banner;
}

void ShowStorageNotice(const std::string& sentence) {
  constexpr float kNoticeSeconds = 15;
  Destroy(ShowStorageBanner(sentence), kNoticeSeconds);
}

}  // namespace game
