/*
 * Connects asset loading to the running engine. PollUntilDone queues a function in Polls, which
 * the services phase runs in each frame until the function answers true. InstallAssets hooks up
 * that step, registers the local addresses for content and bundles, and gives ContentCheck its
 * tests for texts and bundle names.
 */
#include "engine/assets/install.h"

#include "engine/assets/asset_bundle.h"
#include "engine/assets/loading.h"
#include "engine/assets/localization.h"
#include "engine/base/content.h"
#include "engine/base/log.h"

namespace engine {
namespace {

struct Polls {
  void Run() {
    // The list is taken out first because a poll may call PollUntilDone, which appends to
    // `pending` during the loop. Unfinished polls then go back in front of the new ones, which
    // keeps the order of asking.
    std::vector<std::function<bool()>> due = std::exchange(pending, {});
    std::erase_if(due, [](const std::function<bool()>& poll) {
      // A poll that throws never assigns this, so it counts as done and is not called again.
      bool done = true;
      Guarded("a load", [&] { done = poll(); });
      return done;
    });
    pending.insert(pending.begin(), due.begin(), due.end());
  }

  std::vector<std::function<bool()>> pending;
};

void CheckTexts(ContentCheck& check) {
  for (const std::string& problem : Translations::Check()) {
    // Splits "file: problem" at the first colon and space. A line without them is reported whole,
    // with an empty message.
    const size_t colon = problem.find(": ");
    check.Report(problem.substr(0, colon), colon == std::string::npos ? "" : problem.substr(colon + 2));
  }
}

void CheckBundles(ContentCheck& check) {
  try {
    const AssetBundleManifest manifest;
    for (const std::string& bundle : manifest.GetAllAssetBundles()) {
      // Indirect needs are included, so one missing bundle is reported for each bundle that leads
      // to it.
      for (const std::string& needed : manifest.GetAllDependencies(bundle)) {
        check.Require(fmt::format("AssetBundles/{}/bundle.json", bundle), "bundle", needed);
      }
    }
  } catch (const FormatError& error) {
    check.Report("AssetBundles", error.what());
  }
}

// Whether a value can only be meant as a term: it would be one in a group of terms that exists.
bool ReadsLikeTerm(std::string_view value) {
  struct Groups {
    Groups() {
      for (const std::string& file : Slot<Content>().List("texts", ".json")) {
        const Json terms = Slot<Content>().ReadJson(file);
        for (const auto& [name, text] : terms.Members()) names.insert(name.substr(0, name.find('/')));
      }
    }
    std::set<std::string, std::less<>> names;
  };
  const size_t slash = value.find('/');
  // With a group "Store", "Store/Confirm_Title" reads like a term, but "Store/" has nothing after
  // the slash and "Store/Buy now" has a space.
  return slash != value.npos && slash + 1 < value.size() && Slot<Groups>().names.contains(value.substr(0, slash)) &&
         std::ranges::all_of(value,
                             [](unsigned char c) { return std::isalnum(c) || c == '/' || c == '_' || c == '.'; });
}

// A name without a variant stands for any of its variants.
bool BundleExists(std::string_view name) {
  // "shop" is found through a folder "shop.hd". The manifest is read anew for each name.
  return name == "None" || std::ranges::any_of(AssetBundleManifest().GetAllAssetBundles(), [&](const auto& bundle) {
           return bundle == name || bundle.substr(0, bundle.find('.')) == name;
         });
}

}  // namespace

void PollUntilDone(std::function<bool()> poll) { Slot<Polls>().pending.push_back(std::move(poll)); }

void InstallAssets() {
  Slot<World>().On(Phase::Services).Add(kNoOwner, [] { Slot<Polls>().Run(); });
  LocalWeb::Serve(std::string(LocalWeb::kContentUrl) + "/",
                  [](const std::string& path) { return LocalWeb::FileResponse(Slot<Content>().Root(), path); });
  // This prefix also starts with the content prefix above. The longest match wins, so bundle
  // addresses come here and not to the file handler.
  LocalWeb::Serve(AssetBundle::BaseUrl(), DescribeBundle);

  ContentCheck& check = Slot<ContentCheck>();
  check.AddKind("text", Translations::HasTerm, ReadsLikeTerm);
  check.AddKind("bundle", BundleExists);
  check.AddCheck(CheckTexts);
  check.AddCheck(CheckBundles);
}

}  // namespace engine
