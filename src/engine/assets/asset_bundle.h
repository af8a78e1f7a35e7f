#pragma once

#include "engine/assets/asset.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/world.h"

namespace engine {

// Lists the bundles: the folders of content/AssetBundles. One named "base.variant" is a variant, and a "bundle.json"
// in one may hold {"dependencies": ["other"]}.
class AssetBundleManifest {
 public:
  // The manifest is the asset kAssetName of the bundle kBundleName, which needs no folder.
  static constexpr std::string_view kBundleName = "Linux";
  static constexpr std::string_view kAssetName = "AssetBundleManifest";

  // Reads the content folder. Throws FormatError.
  AssetBundleManifest();

  std::vector<std::string> GetAllAssetBundles() const;
  std::vector<std::string> GetAllAssetBundlesWithVariant() const;
  // A digest of the bundle's files; empty for an unknown bundle.
  std::string GetAssetBundleHash(std::string_view bundle) const;
  // Direct and indirect ones, each once.
  std::vector<std::string> GetAllDependencies(std::string_view bundle) const;

 private:
  OrderedMap<std::string, std::vector<std::string>> _dependencies;
};

// The load of one asset, done in the next frame.
struct AssetRequest : AsyncOperation {
  Asset asset;
};

// An opened bundle. An asset is looked for by its path or file name among the bundle's files, in any letter case, and
// then among the built-in resources.
class AssetBundle {
 public:
  explicit AssetBundle(std::string name);

  // What a bundle's name is appended to for its address. A HEAD request there tells its "Content-Length".
  static std::string BaseUrl();

  const std::string& Name() const { return _name; }
  Asset LoadAsset(std::string_view name, AssetType type = AssetType::Any) const;
  std::shared_ptr<AssetRequest> LoadAssetAsync(std::string_view name, AssetType type = AssetType::Any) const;

  // After this the bundle gives nothing. Assets are shared pointers, so those that are in use stay valid either way.
  void Unload(bool /*unloadAssets*/) { _loaded = false; }

 private:
  std::string _name;
  std::vector<std::string> _files;
  bool _loaded = true;
};

// Fetches and opens a bundle, in a later frame. Dropping the request cancels it.
class BundleRequest {
 public:
  // With a hash, a cached version is opened without a transfer, and a fetched one is cached.
  static std::shared_ptr<BundleRequest> Send(std::string url, std::string hash = "");

  const std::string& Url() const { return _url; }
  bool IsDone() const { return _done; }
  float DownloadProgress() const { return _done ? 1.0f : 0.0f; }
  bool IsNetworkError() const { return !_error.empty() && !_httpError; }
  bool IsHttpError() const { return _httpError; }
  const std::string& Error() const { return _error; }
  // Null after an error, and when the address holds something that is not a bundle.
  const std::shared_ptr<AssetBundle>& Bundle() const { return _bundle; }

 private:
  // Answers whether the request is over.
  bool Poll();

  std::string _url;
  std::string _hash;
  bool _done = false;
  bool _httpError = false;
  std::string _error;
  std::shared_ptr<AssetBundle> _bundle;
};

// Remembers, between runs, which versions of the bundles have been fetched.
class BundleCache {
 public:
  // The cache is part of the storage, which is open before the first frame.
  static bool IsReady() { return true; }
  static bool IsVersionCached(std::string_view url, std::string_view hash);
  static void ClearAllCachedVersions(std::string_view bundle);
  static void Clear();
};

}  // namespace engine
