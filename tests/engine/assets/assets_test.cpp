/*
 * Checks how the asset layer turns files on disk into texts, bundles and web answers. The fixture
 * points the content at a temporary folder, so a test writes its files first and then asks for
 * them. Requests are asynchronous: Fetch and Finish start from a pending request and run world
 * frames until it is done. The bundle tests go through the local web that serves
 * AssetBundle::BaseUrl(), while the last test talks to a real socket on the loopback address.
 */
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/assets/asset_bundle.h"
#include "engine/assets/install.h"
#include "engine/assets/localization.h"
#include "engine/assets/web_request.h"
#include "engine/base/content.h"
#include "engine/base/log.h"
#include "engine/graphics/picture.h"
#include "engine/scene/template.h"
#include "support/temp_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr std::string_view kSquare = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>)";

class AssetsTest : public testing::Test {
 protected:
  // The content must be provided before InstallAssets. The log is silenced because several tests
  // cause errors on purpose.
  AssetsTest() {
    Provide(std::make_shared<Content>(folder.Path()));
    Slot<LogSink>().write = [](LogLevel, std::string_view) {};
    InstallAssets();
  }

  static void Frame() { Slot<World>().RunFrame(1 / 60.0f); }

  // Runs frames until the request is done, sleeping a millisecond between them so that work on
  // other threads can go on. After 100000 rounds it gives up and returns the unfinished request,
  // so the caller's own checks fail instead of the test hanging. The first check demands that a
  // request is still pending when it is handed over, even if its answer is local.
  template <class Request>
  static std::shared_ptr<Request> Finish(std::shared_ptr<Request> request) {
    EXPECT_FALSE(request->IsDone());
    Frame();
    for (int i = 0; i < 100000 && !request->IsDone(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frame();
    }
    return request;
  }

  static std::shared_ptr<BundleRequest> Fetch(const std::string& bundle, std::string hash = "") {
    return Finish(BundleRequest::Send(AssetBundle::BaseUrl() + bundle, hash));
  }

  // Declared before the slots, so the files outlive the services that read them.
  testing_support::TempFolder folder;
  Slots slots;
};

// Nested keys and keys with slashes name the same term, so both files define "Store/Buy". The text
// of a.json stays, and the check reports b.json for differing; "General/Ok" has equal texts and
// goes unreported. Only Translate notes a missing term: "Store/Probe" was merely tried, so it is
// not in the list.
TEST_F(AssetsTest, TextsAreMergedAndMissingDiffersFromEmpty) {
  folder.Write("texts/en/a.json", R"({"Store": {"Buy": "Buy", "Blank": ""}, "General/Ok": "OK"})");
  folder.Write("texts/en/b.json", R"({"Store/Buy": "Purchase", "General": {"Ok": "OK"}})");
  folder.Write("texts/en/c.json", "{\n oops");
  EXPECT_EQ(Translate("Store/Buy"), "Buy");
  EXPECT_EQ(TryTranslate("Store/Blank"), "");
  EXPECT_EQ(TryTranslate("Store/Probe"), std::nullopt);
  EXPECT_EQ(Translate("Store/Sell"), "Store/Sell");
  EXPECT_THAT(Translations::MissingTerms(), ElementsAre("Store/Sell"));
  EXPECT_THAT(Slot<ContentCheck>().Run(),
              ElementsAre(HasSubstr("b.json: \"Store/Buy\" has another text in texts/en/a.json"), HasSubstr("c.json")));
}

TEST_F(AssetsTest, TheManifestListsVariantsDependenciesAndAHashOfTheFiles) {
  folder.Write("AssetBundles/rooms.hd/bundle.json", R"({"dependencies": ["shared"]})");
  folder.Write("AssetBundles/rooms.sd/note.txt", "");
  folder.Write("AssetBundles/shared/bundle.json", R"({"dependencies": ["base", "rooms.hd", "lost"]})");
  folder.Write("AssetBundles/base/note.txt", "one");
  const auto bundle = Fetch(std::string(AssetBundleManifest::kBundleName))->Bundle();
  const auto manifest =
      Finish(bundle->LoadAssetAsync(AssetBundleManifest::kAssetName))->asset.As<AssetBundleManifest>();
  ASSERT_TRUE(manifest);
  EXPECT_THAT(manifest->GetAllAssetBundlesWithVariant(), ElementsAre("rooms.hd", "rooms.sd"));
  // Dependencies are followed through other bundles: rooms.hd needs shared, which needs base,
  // rooms.hd and lost. The circle back to rooms.hd is left out, and lost stays in the list
  // although it has no folder.
  EXPECT_THAT(manifest->GetAllDependencies("rooms.hd"), ElementsAre("shared", "base", "lost"));
  EXPECT_THAT(Slot<ContentCheck>().Run(), testing::Contains(HasSubstr("no bundle \"lost\"")));
  EXPECT_EQ(Finish(WebRequest::Head(AssetBundle::BaseUrl() + "base"))->ResponseHeader("content-length"), "3");

  const std::string hash = manifest->GetAssetBundleHash("base");
  // The new text is as long as the old one, so the hash has to depend on the bytes and not just on
  // sizes. A fresh manifest is asked, since the loaded one was made before the change.
  folder.Write("AssetBundles/base/note.txt", "two");
  EXPECT_NE(AssetBundleManifest().GetAssetBundleHash("base"), hash);
}

TEST_F(AssetsTest, ABundleGivesAssetsByNameAndTypeAndFallsBackToTheResources) {
  folder.Write("AssetBundles/main/tables/Rooms/a.json", R"({"rows": [1]})");
  folder.Write("AssetBundles/main/tables/Rooms/b.json", R"({"rows": [2]})");
  folder.Write("AssetBundles/main/RoomsExtra.json", R"({"rows": [3]})");
  folder.Write("AssetBundles/main/Logo.svg", kSquare);
  folder.Write("AssetBundles/main/Ward.xml", "<Template><Object/></Template>");
  folder.Write("art/shared/close.svg", kSquare);
  const auto bundle = Fetch("main")->Bundle();
  // The name matches the folder Rooms whatever its case, and the rows of its files are joined in
  // file order. RoomsExtra.json merely begins with the same letters, so its 3 is absent.
  EXPECT_EQ(bundle->LoadAsset("rooms").As<TableAsset>()->Merged().Dump(), R"({"rows":[1,2]})");
  EXPECT_TRUE(bundle->LoadAsset("Logo").As<Picture>());
  // The bundle has no such picture; it comes from art/shared among the resources.
  EXPECT_TRUE(bundle->LoadAsset("shared/close", AssetType::Picture));
  // Ward.xml lies at the top of the bundle, yet it is found under a name with a folder before it.
  EXPECT_EQ(bundle->LoadAsset("Rooms/Ward").As<Template>()->name, "Ward");
  EXPECT_FALSE(bundle->LoadAsset("Logo", AssetType::Sound));
  for (const char* absent : {"Room", "", "../main", "shared/open"}) EXPECT_FALSE(bundle->LoadAsset(absent)) << absent;
  // The fallback goes one way: resources do not look into bundles.
  EXPECT_FALSE(Resources::Load("Logo"));
  bundle->Unload(true);
  EXPECT_FALSE(bundle->LoadAsset("Logo"));
}

TEST_F(AssetsTest, OnlyACachedVersionOpensWhileTransfersFail) {
  folder.Write("AssetBundles/main/note.txt", "");
  folder.Write("AssetBundles/junk", "not a bundle");
  EXPECT_TRUE(Fetch("absent")->IsHttpError());
  EXPECT_TRUE(Fetch("..")->IsHttpError());
  // The transfer of a plain file succeeds, so there is no error, but no bundle comes of it.
  const auto junk = Fetch("junk");
  EXPECT_TRUE(!junk->Bundle() && junk->Error().empty());

  // This fetch puts v1 into the cache. Once transfers fail, v1 still opens from there, v2 does
  // not, and clearing the versions of main takes v1 away as well.
  EXPECT_TRUE(Fetch("main", "v1")->Bundle());
  LocalWeb::SetCondition(AssetBundle::BaseUrl(), LocalWeb::Condition::Fail);
  EXPECT_TRUE(Fetch("main", "v1")->Bundle());
  EXPECT_TRUE(Fetch("main", "v2")->IsNetworkError());
  BundleCache::ClearAllCachedVersions("main");
  EXPECT_TRUE(Fetch("main", "v1")->IsNetworkError());
}

TEST_F(AssetsTest, ALocalServerAnswersFromInsideItsFolderOnly) {
  folder.Write("public/a b.txt", "hello");
  folder.Write("secret.txt", "secret");
  const std::string site = "https://content.invalid/";
  LocalWeb::ServeFolder(site, folder.Path() + "/public");
  // The escaped space is decoded and the query is not part of the file name.
  EXPECT_EQ(Finish(WebRequest::Get(site + "a%20b.txt?p=1"))->Body(), "hello");
  EXPECT_THAT(Finish(WebRequest::Get(site + "missing"))->Error(), HasSubstr("404"));
  // The first two climb out of the served folder, one of them with escaped dots in both cases of
  // letters; the others give the full path of the file.
  for (const std::string& url : {site + "../secret.txt", site + "x/%2e%2e/%2E%2E/secret.txt",
                                 site + folder.Path() + "/secret.txt", "file://" + folder.Path() + "/secret.txt"}) {
    const auto request = Finish(WebRequest::Get(url));
    EXPECT_TRUE(request->HasError() && request->Body().empty()) << url;
  }

  // A silent server leaves the request pending, and Abort then finishes it at once, without
  // another frame.
  LocalWeb::SetCondition(site, LocalWeb::Condition::Silent);
  const auto waiting = WebRequest::Get(site + "a%20b.txt");
  Frame();
  EXPECT_FALSE(waiting->IsDone());
  waiting->Abort();
  EXPECT_TRUE(waiting->IsDone() && waiting->IsNetworkError());
}

TEST_F(AssetsTest, OtherAddressesGoToTheNetwork) {
  // Keeps a proxy set in the environment from taking the loopback requests.
  setenv("no_proxy", "127.0.0.1", 1);
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  // The port stays zero, so the system picks a free one, which getsockname then tells.
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t size = sizeof address;
  // An ASSERT may leave the test here because the thread does not exist yet. Further down the
  // checks are EXPECTs, since leaving with an unjoined thread would end the program.
  ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  listen(listener, 1);
  std::thread server([listener] {
    for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client)) {
      std::string request(4096, '\0');
      recv(client, request.data(), request.size(), 0);
      std::string answer = "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
      if (request.starts_with("HEAD /hello")) answer = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n";
      if (request.starts_with("GET /hello")) answer = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
      // This answer has no Content-Length, so the client learns its size of 65 MiB only while
      // reading.
      if (request.starts_with("GET /huge")) answer = "HTTP/1.1 200 OK\r\n\r\n" + std::string(65 << 20, 'x');
      // The client may hang up in the middle of the huge answer; without the flag, SIGPIPE would
      // then end the process.
      send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
  });
  const std::string site = fmt::format("http://127.0.0.1:{}/", ntohs(address.sin_port));

  EXPECT_EQ(Finish(WebRequest::Get(site + "hello"))->Body(), "hello");
  const auto head = Finish(WebRequest::Head(site + "hello"));
  EXPECT_FALSE(head->HasError());
  EXPECT_EQ(head->ResponseHeader("content-length"), "5");
  EXPECT_EQ(Finish(WebRequest::Get(site + "other"))->Error(), "HTTP 404");
  const auto huge = Finish(WebRequest::Get(site + "huge"));
  EXPECT_EQ(huge->Error(), "The answer is too large");
  // What had arrived before the limit was passed is dropped.
  EXPECT_EQ(huge->DownloadedBytes(), 0u);

  // Shutting down wakes the blocked accept with an error, which ends the server's loop. The
  // descriptor is closed after the join, so the thread cannot meet a reused number.
  shutdown(listener, SHUT_RDWR);
  server.join();
  close(listener);
  EXPECT_TRUE(Finish(WebRequest::Get(site + "hello"))->IsNetworkError());
}

}  // namespace
}  // namespace engine
