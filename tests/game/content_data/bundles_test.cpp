/*
 * Checks how asset bundles are fetched, opened and closed, how packages are measured, and how
 * components load assets into objects. The constructor writes a small file tree and starts on it;
 * the cases then change the network condition or the files and watch the loads. A load finishes
 * only when the bundles it depends on are there, and reference counts decide when a bundle closes.
 */
#include "engine/assets/web_request.h"
#include "engine/storage/preferences.h"
#include "engine/ui/image.h"
#include "game/content_data/bundles/ab_packages_manager.h"
#include "game/content_data/bundles/asset_bundle_load_root.h"
#include "game/content_data/bundles/asset_loader_async_operation.h"
#include "game/content_data/content_fixture.h"

namespace game {
namespace {

using Bundles = AssetBundleManager;
constexpr std::string_view kSquare = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>)";

class BundlesTest : public ContentFixture {
 protected:
  BundlesTest() : ContentFixture(Files::Own) {
    // The room bundle holds nothing but its manifest, orphan needs a bundle that does not exist,
    // and art comes only as two variants.
    folder.Write("AssetBundles/room/bundle.json", kNeedsBase);
    folder.Write("AssetBundles/base/square.svg", kSquare);
    folder.Write("AssetBundles/orphan/bundle.json", R"({"dependencies": ["gone"]})");
    folder.Write("AssetBundles/art.hd/note.txt", "hd");
    folder.Write("AssetBundles/art.sd/note.txt", "sd");
    folder.Write("art/builtin.svg", kSquare);
    folder.Write("scenes/Ward.xml", R"(<Scene><Object name="Cot"/></Scene>)");
    folder.Write("templates/Bed.xml", R"(<Template><Object name="Bed" position="1 2 0"/></Template>)");
    folder.Write("templates/Root.xml", R"(<Template><Object name="Root">
        <AssetBundleLoadRoot _activateAfterABLoad="#late"/>
        <Image name="Picture"><AssetLoaderAsyncImage _loadOnStart="false" _assetName="square" _bundleName="base"/></Image>
        <Object name="Place" active="false"><AssetLoaderAsyncPrefab _loadOnStart="false" _assetName="Bed" _bundleName="room"/></Object>
        <Object><AssetLoaderAsyncPrefab _loadOnStart="false"/></Object>
        <Object><AssetLoaderAsyncPrefab _loadOnStart="false" _assetName="Nothing" _bundleName="gone"/></Object>
        <Object id="late" active="false"/>
      </Object></Template>)");
    // The prefix goes in front of the listed names, so package P means room, which brings base
    // with it.
    folder.Write("tables/ABPackagesData.json", R"({"ABPackagesEntries": [
        {"packageid": "P", "abprefix": "ro", "ablist": ["om"]}, {"packageid": "Broken", "ablist": ["gone", "base"]}]})");
    Start();
  }

  static LoadedAssetBundle* Opened(const std::string& name) {
    std::string error;
    return Bundles::GetLoadedAssetBundle(name, error);
  }
  static void Network(const std::string& bundle, LocalWeb::Condition condition) {
    LocalWeb::SetCondition(Bundles::GetAssetBundleURL(bundle), condition);
  }
  static int64_t SizeOf(const std::string& package) {
    // Stays -1 if no size is reported, which is how an unknown package shows.
    int64_t found = -1;
    Await(
        ABPackagesManager::Instance()->CalculatePackageSize(package, {kNoOwner, [&](int64_t size) { found = size; }}));
    return found;
  }

  static constexpr std::string_view kNeedsBase = R"({"dependencies": ["base"]})";
  // The manifest of room plus the one picture in base, since a package's size includes
  // dependencies.
  static constexpr int64_t kRoomSize = kNeedsBase.size() + kSquare.size();
};

TEST_F(BundlesTest, TheFirstActiveVariantIsTaken) {
  // With no active variants, hd is taken and a warning is logged. Later the order of the active
  // list wins, so even a request for art.hd yields sd.
  EXPECT_EQ(Bundles::RemapVariantName("art"), "art.hd");
  EXPECT_THAT(log, Contains(HasSubstr("Ambigious asset bundle variant")));
  Bundles::ActiveVariants() = {"sd", "hd"};
  EXPECT_EQ(Await(Bundles::LoadAssetAsync("art.hd", "note", AssetType::Text))->GetAsset<TextAsset>()->text, "sd");
  EXPECT_EQ(Bundles::RemapVariantName("room"), "room");
}

TEST_F(BundlesTest, ALevelIsLoadedOnceItsBundleIsOpen) {
  Network("room", LocalWeb::Condition::Silent);
  const auto load = Bundles::LoadLevelAsync("room", "Ward", true);
  Frames(10);
  EXPECT_FALSE(load->IsDone() || FindObject("Cot"));
  Network("room", LocalWeb::Condition::Ok);
  Await(load);
  EXPECT_TRUE(FindObject("Cot"));
  // The level is added to what is already loaded, so the managers must still be there.
  EXPECT_TRUE(managers);
}

TEST_F(BundlesTest, ABundleWaitsForItsDependencyWhoseTransferIsRetried) {
  Network("base", LocalWeb::Condition::Fail);
  const auto load = Bundles::LoadAsync("room");
  // A second request during the transfer joins the first and adds no reference, hence the count of
  // 1 below; a request after opening does add one.
  Bundles::LoadAsync("room");
  Frames(10);
  EXPECT_FALSE(load->IsDone());
  EXPECT_TRUE(Bundles::Instance()->IsAnyDownloadRunning());

  Network("base", LocalWeb::Condition::Ok);
  Await(load);
  EXPECT_EQ(Opened("room")->m_ReferencedCount, 1);
  Await(Bundles::LoadAsync("room"));
  EXPECT_EQ(Opened("room")->m_ReferencedCount, 2);
  // The first unload is already expected to close base, while room has a count of 2 and needs both
  // unloads.
  Bundles::UnloadAssetBundle("room");
  EXPECT_FALSE(Opened("base"));
  Bundles::UnloadAssetBundle("room");
  EXPECT_FALSE(Opened("room"));
}

TEST_F(BundlesTest, WhatCanNeverArriveFailsForGood) {
  // Missing files differ from a failing network: the load ends with an error instead of being
  // retried, and the loss of base also fails room.
  std::filesystem::remove_all(folder.Path() + "/AssetBundles/base");
  for (const char* bundle : {"gone", "orphan", "base", "room"}) {
    const auto load = Await(Bundles::LoadAssetAsync(bundle, "square", AssetType::Any));
    EXPECT_TRUE(load->HasErrors()) << bundle;
    EXPECT_FALSE(load->GetAsset()) << bundle;
  }
  Frames(1);
  EXPECT_FALSE(Bundles::Instance()->IsAnyDownloadRunning());
}

TEST_F(BundlesTest, APackageCountsOnlyWhatIsStillToFetch) {
  const auto packages = ABPackagesManager::Instance();
  EXPECT_EQ(SizeOf("Unknown"), -1);
  EXPECT_EQ(SizeOf("P"), kRoomSize);
  EXPECT_EQ(SizeOf("P"), kRoomSize);
  EXPECT_EQ(Preferences::GetString("base_size"), std::to_string(kSquare.size()));
  packages->UpdatePackageAceptanceCheck({"P"}, true);
  // The later call with false must not bring the size back.
  packages->UpdatePackageAceptanceCheck({"P"}, false);
  EXPECT_EQ(SizeOf("P"), 0);
}

TEST_F(BundlesTest, ADownloadFinishesThoughABundleFails) {
  bool finished = false;
  // The bundle gone can never open, but base after it still has to, and the finish callback must
  // run all the same.
  Await(ABPackagesManager::Instance()->DownloadAssetBundlesFromPackage("Broken", AbType::Assets, 1, 1,
                                                                       {kNoOwner, [&] { finished = true; }}));
  EXPECT_TRUE(finished);
  EXPECT_TRUE(Opened("base"));
  Frames(1);
  EXPECT_EQ(Bundles::Instance()->DownloadingState, AbDownloadingState::None);
}

TEST_F(BundlesTest, ALoaderTakesBuiltInAssetsAtOnceAndWorksWhileHidden) {
  const auto loader = Object::Create("Loader")->AddComponent<AssetLoaderAsyncOperation>();
  loader->Init("builtin", "None");
  // No frame passes between Init and this line: a built-in asset is ready within the call.
  EXPECT_TRUE(loader->IsDone && loader->LoadedObject.As<Picture>());

  // With false the loader is done at once and holds nothing, having only requested the bundle.
  loader->Init("square", "base", false);
  EXPECT_TRUE(loader->IsDone && !loader->LoadedObject);
  EXPECT_TRUE(Bundles::IsRequested("base"));

  loader->SetActive(false);
  loader->Init("square", "base");
  Until([&] { return loader->IsDone; });
  EXPECT_TRUE(loader->LoadedObject);

  // Lower-case none is taken as a bundle name, not as the mark for built-in assets, so the load
  // ends empty and the earlier object must be cleared.
  loader->Init("builtin", "none");
  Until([&] { return loader->IsDone; });
  EXPECT_FALSE(loader->LoadedObject);
}

TEST_F(BundlesTest, ALoadRootLoadsEachAssetOnceAndOutlastsLoadersWithNothingToLoad) {
  const Ref<Object> root = Instantiate("Root");
  // The template turns _loadOnStart off, so the root alone starts the loads and Bed appears once.
  // The wait has to end despite a loader with no asset name and one whose bundle is missing.
  Await(root->GetComponent<AssetBundleLoadRoot>()->LoadAllRootABs(true));

  EXPECT_TRUE(root->FindChild("Picture")->GetComponent<Image>()->GetPicture());
  EXPECT_EQ(root->FindChild("Picture")->ChildCount(), 0);
  ASSERT_EQ(root->FindChild("Place")->ChildCount(), 1);
  EXPECT_EQ(root->FindChild("Place/Bed")->position, Vec3(1, 2, 0));
  EXPECT_TRUE(root->FindChild("late")->IsActiveSelf());
  EXPECT_THAT(log, Contains("Missing asset: Nothing, bundleName: gone"));
}

}  // namespace
}  // namespace game
