/*
 * Treats each folder below AssetBundles as a bundle and opens it in place, while keeping up the
 * look of a download. A BundleRequest is polled once a frame until its address has been resolved
 * to an AssetBundle, an error or a plain file. The bundle then matches asset names against its
 * file list and hands the paths to LoadContentFile. Fetched hashes are kept in the storage section
 * that BundleCache reads.
 */
#include "engine/assets/asset_bundle.h"

#include "engine/assets/loading.h"
#include "engine/base/content.h"
#include "engine/base/digest.h"
#include "engine/base/text.h"
#include "engine/storage/storage.h"

namespace engine {
namespace {

constexpr std::string_view kFolder = "AssetBundles/";
constexpr std::string_view kCacheSection = "bundle-cache";

std::string FolderOf(std::string_view bundle) { return std::string(kFolder).append(bundle); }

// A name that is not a plain file name is never found.
std::filesystem::file_type KindOfEntry(std::string_view bundle) {
  // An empty name would otherwise lead to the AssetBundles folder itself and pass for a bundle.
  if (bundle.empty() || bundle.starts_with('.') || Contains(bundle, '/')) return std::filesystem::file_type::not_found;
  std::error_code ignored;
  return std::filesystem::status(Slot<Content>().PathOf(FolderOf(bundle)), ignored).type();
}

bool IsBundle(std::string_view name) {
  return name == AssetBundleManifest::kBundleName || KindOfEntry(name) == std::filesystem::file_type::directory;
}

std::string BundleAt(std::string_view url) {
  const std::string base = AssetBundle::BaseUrl();
  // For the base followed by "shop?v=2" this gives "shop". Without a "?" the count is far too
  // large, and substr cuts it to the end. A foreign address gives an empty name, which KindOfEntry
  // never finds.
  return url.starts_with(base) ? std::string(url.substr(base.size(), url.find('?') - base.size())) : "";
}

// The paths, without endings, of the files and folders of a bundle that go by a name.
std::vector<std::string> PathsNamed(const std::vector<std::string>& files, size_t folderLength, std::string_view name) {
  const std::string wanted = "/" + ToLower(name);
  std::vector<std::string> paths;
  for (const std::string& file : files) {
    const std::string lower = ToLower(file);
    // The search starts at the slash behind the bundle's folder, so the folder's own name cannot
    // match. In "AssetBundles/shop/icons/Coin.png" the name "icons/coin" matches from 17 to 28,
    // where the ending starts, and "icons" matches up to the next slash, as a table's folder. The
    // path is cut from the original text, since files are opened in their true letter case. A
    // folder turns up once for each file in it.
    for (size_t at = lower.find(wanted, folderLength); at != std::string::npos; at = lower.find(wanted, at + 1)) {
      const size_t end = at + wanted.size();
      if (end == lower.rfind('.') || lower[end] == '/') paths.push_back(file.substr(0, end));
    }
  }
  return paths;
}

}  // namespace

AssetBundleManifest::AssetBundleManifest() {
  const Content& content = Slot<Content>();
  // Directory entries come in no fixed order; the set sorts them. If the folder is missing, the
  // error code makes the loop empty instead of throwing.
  std::set<std::string> names;
  std::error_code missing;
  for (const auto& entry : std::filesystem::directory_iterator(content.PathOf(kFolder), missing)) {
    if (entry.is_directory()) names.insert(entry.path().filename());
  }
  for (const std::string& name : names) {
    const std::string settings = FolderOf(name) + "/bundle.json";
    // The entry is made before the settings are looked for, so that a bundle without a
    // "bundle.json" is listed too.
    std::vector<std::string>& dependencies = _dependencies.GetOrAdd(name);
    if (content.Exists(settings)) ReadJson(content.ReadJson(settings)["dependencies"], dependencies);
  }
}

std::vector<std::string> AssetBundleManifest::GetAllAssetBundles() const { return _dependencies.Keys(); }

std::vector<std::string> AssetBundleManifest::GetAllAssetBundlesWithVariant() const {
  std::vector<std::string> names = GetAllAssetBundles();
  std::erase_if(names, [](const std::string& name) { return !Contains(name, '.'); });
  return names;
}

std::string AssetBundleManifest::GetAssetBundleHash(std::string_view bundle) const {
  if (!_dependencies.Contains(bundle)) return "";
  const Content& content = Slot<Content>();
  std::string digests;
  for (const std::string& file : content.List(FolderOf(bundle))) {
    // The path goes in with the content's digest, so renaming a file changes the hash as well.
    digests += file + Sha1(content.Read(file).value_or(""));
  }
  return Sha1(digests);
}

std::vector<std::string> AssetBundleManifest::GetAllDependencies(std::string_view bundle) const {
  // The list is also the work queue: it grows while the index walks it, and the search for
  // duplicates ends cycles. If a needs b, and b needs c and a, it becomes a, b, c, and the answer
  // is b, c.
  std::vector<std::string> found{std::string(bundle)};
  for (size_t i = 0; i < found.size(); ++i) {
    for (const std::string& next : _dependencies.Get(found[i])) {
      if (std::ranges::find(found, next) == found.end()) found.push_back(next);
    }
  }
  return {found.begin() + 1, found.end()};
}

AssetBundle::AssetBundle(std::string name) : _name(std::move(name)), _files(Slot<Content>().List(FolderOf(_name))) {}

std::string AssetBundle::BaseUrl() { return fmt::format("{}/{}", LocalWeb::kContentUrl, kFolder); }

Asset AssetBundle::LoadAsset(std::string_view name, AssetType type) const {
  if (!_loaded) return {};
  const auto wants = [type](AssetType kind) { return type == AssetType::Any || type == kind; };
  if (_name == AssetBundleManifest::kBundleName && name == AssetBundleManifest::kAssetName) {
    // Asked for as another type, the manifest gives an empty Asset, with no search elsewhere.
    return {std::string(name), wants(AssetType::Manifest) ? std::make_shared<AssetBundleManifest>() : nullptr};
  }
  // The path counts before the kind: a later path is tried only when no wanted kind loads from the
  // earlier one.
  for (const std::string& path : PathsNamed(_files, FolderOf(_name).size(), name)) {
    for (AssetType kind : EnumValues<AssetType>()) {
      if (Asset asset = wants(kind) ? LoadContentFile(name, path, kind) : Asset()) return asset;
    }
  }
  // Templates and materials come from here even when asked of a bundle, as LoadContentFile has no
  // branch for them.
  return Resources::Load(name, type);
}

std::shared_ptr<AssetRequest> AssetBundle::LoadAssetAsync(std::string_view name, AssetType type) const {
  auto request = std::make_shared<AssetRequest>();
  // The asset is loaded right here, and the poll only hands it over, so an Unload() in between
  // does not affect it. The poll holds the request, which therefore finishes even if the caller
  // drops it.
  PollUntilDone([request, asset = LoadAsset(name, type)] {
    request->asset = asset;
    request->Finish();
    return true;
  });
  return request;
}

std::shared_ptr<BundleRequest> BundleRequest::Send(std::string url, std::string hash) {
  auto request = std::make_shared<BundleRequest>();
  request->_url = std::move(url);
  request->_hash = std::move(hash);
  // The weak pointer lets a dropped request die; the next poll then finds nothing and ends.
  PollUntilDone([weak = std::weak_ptr(request)] {
    const auto pending = weak.lock();
    return !pending || (pending->_done = pending->Poll());
  });
  return request;
}

bool BundleRequest::Poll() {
  const std::string name = BundleAt(_url);
  const auto condition =
      BundleCache::IsVersionCached(_url, _hash) ? LocalWeb::Condition::Ok : LocalWeb::ConditionOf(_url);
  // Asked again in each frame, so the request goes on once the condition changes.
  if (condition == LocalWeb::Condition::Silent) return false;
  if (condition == LocalWeb::Condition::Fail) {
    _error = "The transfer failed";
  } else if (IsBundle(name)) {
    _bundle = std::make_shared<AssetBundle>(name);
    if (!_hash.empty()) Slot<Storage>().Data().Set(kCacheSection, name, _hash);
  } else if (KindOfEntry(name) != std::filesystem::file_type::regular) {
    // Only a missing entry is an error. A plain file ends the request with neither an error nor a
    // bundle.
    _httpError = true;
    _error = "HTTP 404";
  }
  return true;
}

bool BundleCache::IsVersionCached(std::string_view url, std::string_view hash) {
  // One hash is kept for each bundle, so fetching another version replaces the one before.
  return Slot<Storage>().Data().Get(kCacheSection, BundleAt(url)) == hash;
}

void BundleCache::ClearAllCachedVersions(std::string_view bundle) {
  Slot<Storage>().Data().Erase(kCacheSection, bundle);
}

void BundleCache::Clear() { Slot<Storage>().Data().Clear(kCacheSection); }

WebResponse DescribeBundle(const std::string& name) {
  const Content& content = Slot<Content>();
  if (!IsBundle(name)) return LocalWeb::FileResponse(content.PathOf(kFolder), name);
  uintmax_t size = 0;
  for (const std::string& file : content.List(FolderOf(name))) size += std::filesystem::file_size(content.PathOf(file));
  // The body stays empty. WebRequest keeps a "Content-Length" that is already there, so the caller
  // sees the bundle's full size.
  return {.headers = {{"Content-Length", std::to_string(size)}}};
}

}  // namespace engine
